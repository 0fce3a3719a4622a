/*
 * Runs `fetchDocument` as on a phone, with the device and the Capacitor plugins mocked. It checks
 * the name under which a document is kept, that the viewer gets the path that was downloaded to,
 * and that a failed download rejects.
 */
import { expect, test, vi } from 'vitest'
import { fetchDocument } from './documents'

/**
 * Hoisted because `vi.mock` is moved above the imports; one shared object, so that each case can
 * set its own platform.
 */
const device = vi.hoisted(() => ({ onPhone: true, platform: '' }))

const downloadFile = vi.fn(async ({ url }: { url: string }) => {
  if (url.includes('gone')) throw new Error(url)
})
const openDocumentFromLocalPath = vi.fn()
vi.mock('./device', () => device)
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

test.each([
  ['ios', '报表.xlsx', undefined, '报表.xlsx'],
  ['ios', '1430.pdf', '食品安全手册.pdf', '食品安全手册.pdf'],
  ['ios', '1430.pdf', '合同', '合同.pdf'],
  ['ios', '1430', 'SCAN 3-1.PDF', 'SCAN 3-1.PDF'],
  ['android', '1430.PDF', '合同', 'document-1798900000000.pdf'],
])('on %s, %s, which is called %s, is kept as %s', async (platform, key, name, kept) => {
  // Android's file name contains the time, which has to stand still to be compared.
  vi.spyOn(Date, 'now').mockReturnValue(1798900000000)
  device.platform = platform
  // Encoded, as `fetchDocument` decodes the last part of the address to get the stored name.
  const url = `https://files.example/export/${encodeURIComponent(key)}`
  const path = `file:///cache/${kept}`
  const open = await fetchDocument(url, name)
  expect(downloadFile).toHaveBeenLastCalledWith({ url, path })
  await open()
  expect(openDocumentFromLocalPath).toHaveBeenLastCalledWith({ path })
})

test('a document that can’t be had is none', async () => {
  await expect(fetchDocument('https://files.example/export/gone.xlsx')).rejects.toThrow('gone.xlsx')
})
