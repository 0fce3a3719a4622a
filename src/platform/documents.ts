import { onPhone } from './device'

/** Downloads a document and opens it in the system's viewer; a browser downloads it. */
export async function openDocument(url: string, name = decodeURIComponent(url.split('/').pop() ?? '')) {
  if (onPhone) {
    const { FileViewer } = await import('@capacitor/file-viewer')
    return FileViewer.openDocumentFromUrl({ url })
  }
  const reply = await fetch(url)
  if (!reply.ok) throw new Error(`No document: ${reply.status}`)
  saveBlob(await reply.blob(), name)
}

export function saveBlob(blob: Blob, name: string) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(blob)
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}
