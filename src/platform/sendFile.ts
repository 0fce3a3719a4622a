import { fileToBase64 } from './base64'
import { onPhone } from './device'
import { parsed, type HttpReply } from './http'
import { getUuid } from './uuid'

export interface FileForm {
  url: string
  headers: Record<string, string>
  /** Name of the file's field. */
  field: string
  file: File
  fields: Record<string, string>
}

/** An upload may take as long as it needs, but is given up after so many ms without progress. */
const STANDSTILL = 120_000
const PIECE = 3 * 1024 * 1024

type Progress = (percent: number) => void

/**
 * Sends a file with its form fields. `onProgress` gets 0 to 100. Rejects when there is no reply, and at once when
 * `signal` ends it.
 */
export const sendFile = (
  form: FileForm,
  onProgress: Progress,
  signal = new AbortController().signal,
): Promise<HttpReply> => (onPhone ? sendFromDisk : sendFromBrowser)(form, onProgress, signal)

// `XMLHttpRequest`, since `fetch` doesn't tell the progress of an upload.
function sendFromBrowser(
  { url, headers, field, file, fields }: FileForm,
  onProgress: Progress,
  signal: AbortSignal,
) {
  return new Promise<HttpReply>((resolve, reject) => {
    const form = new FormData()
    for (const [name, value] of Object.entries(fields)) form.append(name, value)
    form.append(field, file, file.name)
    const exchange = new XMLHttpRequest()
    let silence: ReturnType<typeof setTimeout>
    const wait = () => {
      clearTimeout(silence)
      silence = setTimeout(() => exchange.abort(), STANDSTILL)
    }
    exchange.open('POST', url)
    for (const [name, value] of Object.entries(headers)) exchange.setRequestHeader(name, value)
    exchange.upload.onprogress = ({ loaded, total }) => {
      wait()
      onProgress(Math.round((loaded / total) * 100))
    }
    exchange.onload = () => resolve({ status: exchange.status, body: parsed(exchange.responseText) })
    exchange.onerror = exchange.onabort = () => reject(new Error('No reply'))
    exchange.onloadend = () => clearTimeout(silence)
    signal.onabort = () => exchange.abort()
    wait()
    exchange.send(form)
  })
}

/** The encoded form. A blob points to the file instead of holding it in memory. */
function encode({ field, file, fields }: FileForm) {
  const boundary = getUuid()
  const part = (name: string) => `--${boundary}\r\nContent-Disposition: form-data; name="${name}"`
  const texts = Object.entries(fields).map(([name, value]) => `${part(name)}\r\n\r\n${value}\r\n`)
  const fileName = file.name.replace(/["\r\n]/g, encodeURIComponent)
  const head = `${part(field)}; filename="${fileName}"\r\nContent-Type: ${file.type}\r\n\r\n`
  return {
    body: new Blob([...texts, head, file, `\r\n--${boundary}--\r\n`]),
    type: `multipart/form-data; boundary=${boundary}`,
  }
}

// Past the web view, whose memory a large file would fill. The phone would put form fields into the address; a file
// with a content type of its own is sent unchanged.
async function sendFromDisk(form: FileForm, onProgress: Progress, signal: AbortSignal): Promise<HttpReply> {
  const [{ Directory, Filesystem }, { FileTransfer }] = await Promise.all([
    import('@capacitor/filesystem'),
    import('@capacitor/file-transfer'),
  ])
  const { body, type } = encode(form)
  const place = { directory: Directory.Cache, path: `upload-${getUuid()}` }
  // The events don't name their upload, so it is recognised by its size.
  const progress = await FileTransfer.addListener('progress', ({ bytes, contentLength }) => {
    if (contentLength === body.size) onProgress(Math.round((bytes / contentLength) * 100))
  })
  try {
    for (let start = 0; start < body.size; start += PIECE) {
      const data = await fileToBase64(body.slice(start, start + PIECE))
      await (start ? Filesystem.appendFile({ ...place, data }) : Filesystem.writeFile({ ...place, data }))
    }
    const { uri } = await Filesystem.getUri(place)
    signal.throwIfAborted()
    const reply = FileTransfer.uploadFile({
      url: form.url,
      path: uri,
      headers: { ...form.headers, 'Content-Type': type },
      progress: true,
      connectTimeout: STANDSTILL,
      readTimeout: STANDSTILL,
    })
    // The phone can't stop the upload, so only the waiting for it ends.
    const end = new Promise<never>((_, reject) => (signal.onabort = () => reject(signal.reason)))
    const { responseCode, response } = await Promise.race([reply, end])
    return { status: Number(responseCode), body: parsed(response) }
  } finally {
    progress.remove()
    Filesystem.deleteFile(place).catch(() => {})
  }
}
