import { onPhone, platform } from './device'
import { download } from './http'

/** Without its ending, no app knows what to do with a file. */
const withEnding = (name: string, other: string) =>
  /\.\w+$/.test(name) ? name : name + (/\.\w+$/.exec(other)?.[0] ?? '')

/**
 * Downloads a document. Rejects when that fails; else returns a function that opens it in the system's viewer (a
 * browser saves it), which rejects when no viewer can.
 */
export async function fetchDocument(url: string, ownName?: string): Promise<() => Promise<void>> {
  const stored = decodeURIComponent(url.split('/').pop()!)
  const name = withEnding(ownName || stored, stored)
  if (onPhone) return fetchToPhone(url, name)
  const file = await download(url)
  return async () => saveBlob(file, name)
}

/** The HTTP status with which a download was refused, if there was an answer at all. */
export const refusedWith = (error: { status?: number; data?: { httpStatus?: number } }) =>
  error.status ?? error.data?.httpStatus

async function fetchToPhone(url: string, name: string) {
  const [{ Directory, Filesystem }, { FileTransfer }, { FileViewer }] = await Promise.all([
    import('@capacitor/filesystem'),
    import('@capacitor/file-transfer'),
    import('@capacitor/file-viewer'),
  ])
  // Android finds no viewer for a file with a Chinese name. Each download has a new name: the last one may still be open.
  const ending = name.slice(name.lastIndexOf('.')).toLowerCase()
  const path = platform === 'android' ? `document-${Date.now()}${ending}` : name.replaceAll('/', '_')
  const { uri } = await Filesystem.getUri({ path, directory: Directory.Cache })
  // Straight to the disk: a scanned document may be too large for the web view's memory.
  await FileTransfer.downloadFile({ url, path: uri })
  return () => FileViewer.openDocumentFromLocalPath({ path: uri })
}

export function saveBlob(blob: Blob, name: string) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(blob)
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}
