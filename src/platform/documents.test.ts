import { expect, test, vi } from 'vitest'
import { fetchDocument } from './documents'

const downloadFile = vi.fn(async ({ url }: { url: string }) => {
  if (url.includes('gone')) throw new Error(url)
})
const openDocumentFromLocalPath = vi.fn()
vi.mock('./device', () => ({ onPhone: true }))
vi.mock('@capacitor/filesystem', () => ({
  Directory: {},
  Filesystem: { getUri: async ({ path }: { path: string }) => ({ uri: `file:///cache/${path}` }) },
}))
vi.mock('@capacitor/file-transfer', () => ({
  FileTransfer: { downloadFile: (to: never) => downloadFile(to) },
}))
vi.mock('@capacitor/file-viewer', () => ({
  FileViewer: { openDocumentFromLocalPath: (file: never) => openDocumentFromLocalPath(file) },
}))

test('a phone keeps a downloaded document under a plain name and opens it from there', async () => {
  const url = `https://files.example/export/${encodeURIComponent('报表')}.xlsx`
  const open = await fetchDocument(url)
  expect(downloadFile).toHaveBeenCalledWith({ url, path: 'file:///cache/document.xlsx' })
  await open()
  expect(openDocumentFromLocalPath).toHaveBeenCalledWith({ path: 'file:///cache/document.xlsx' })

  await expect(fetchDocument('https://files.example/export/gone.xlsx')).rejects.toThrow('gone.xlsx')
})
