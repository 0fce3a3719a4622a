import { onPhone } from './device'

/** The document couldn't be fetched. */
export class NoDocument extends Error {}

/**
 * Downloads a document and opens it in the system's viewer; a browser downloads it. Rejects with `NoDocument` when
 * it can't be fetched, with another error when the viewer can't open it.
 */
export async function openDocument(url: string, name = decodeURIComponent(url.split('/').pop() ?? '')) {
  if (onPhone) {
    const { FileViewer } = await import('@capacitor/file-viewer')
    return FileViewer.openDocumentFromUrl({ url })
  }
  const reply = await fetch(url).catch(() => undefined)
  if (!reply?.ok) throw new NoDocument(url)
  saveBlob(await reply.blob(), name)
}

export function saveBlob(blob: Blob, name: string) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(blob)
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}
