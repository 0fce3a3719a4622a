/*
 * Runs the phone's way of sending in Node, with a map as the disk and a mocked native upload.
 * `sendFile` encodes the form and writes it to the map in pieces; the mocked `uploadFile` reads it
 * back and parses it as multipart data. So the assertions compare what a server would receive with
 * what went in. They also cover the progress and the tidying up afterwards.
 */
import { FileTransfer, type UploadFileOptions } from '@capacitor/file-transfer'
import { expect, test, vi } from 'vitest'
import { sendFile } from './sendFile'

const disk = new Map<string, Buffer>()
interface Piece {
  path: string
  data: string
}
vi.mock('./device', () => ({ onPhone: true }))
// Node has no file reader.
vi.mock('./base64', () => ({
  fileToBase64: async (file: Blob) => Buffer.from(await file.arrayBuffer()).toString('base64'),
}))
vi.mock('@capacitor/filesystem', () => ({
  Directory: {},
  Filesystem: {
    writeFile: async ({ path, data }: Piece) => disk.set(path, Buffer.from(data, 'base64')),
    // Needs an entry that `writeFile` made before: without one, `Buffer.concat` throws.
    appendFile: async ({ path, data }: Piece) =>
      disk.set(path, Buffer.concat([disk.get(path)!, Buffer.from(data, 'base64')])),
    // The path serves as its own address, so `uploadFile` finds the entry in the map by it.
    getUri: async ({ path }: Piece) => ({ uri: path }),
    deleteFile: async ({ path }: Piece) => disk.delete(path),
  },
}))
vi.mock('@capacitor/file-transfer', () => ({ FileTransfer: { addListener: vi.fn(), uploadFile: vi.fn() } }))

test('a phone sends a large file from its disk, with its fields in the form', async () => {
  const remove = vi.fn()
  vi.mocked(FileTransfer.addListener).mockResolvedValue({ remove })
  let form!: FormData
  vi.mocked(FileTransfer.uploadFile).mockImplementation(
    async ({ path, headers, params }: UploadFileOptions) => {
      const sent = disk.get(path)!
      const tell = vi.mocked(FileTransfer.addListener).mock.calls[0][1] as (event: object) => void
      // Another upload's event: 7 isn't the size of this body, so it must not reach `onProgress`.
      // The next one is half of the body, hence 50.
      tell({ bytes: 1, contentLength: 7 })
      tell({ bytes: sent.length / 2, contentLength: sent.length })
      expect([headers!.Authorization, params]).toEqual(['Bearer abc', undefined])
      form = await new Response(new Uint8Array(sent), { headers }).formData()
      return { responseCode: '200', response: '{"code":200}', bytesSent: sent.length }
    },
  )

  // 7 MiB take three pieces of at most 3 MiB. A piece isn't a multiple of 251 bytes long, so
  // swapped or repeated pieces would break the pattern.
  const bytes = new Uint8Array(7 * 1024 * 1024).map((_, i) => i % 251)
  const file = new File([bytes], '送货单 1.pdf', { type: 'application/pdf' })
  const fields = { shopName: '滨江 & 学校' }
  const request = { url: 'https://api.example/pictures', headers: { Authorization: 'Bearer abc' } }
  const onProgress = vi.fn()
  const reply = await sendFile({ ...request, field: 'picturefile', file, fields }, onProgress)

  expect(reply).toEqual({ status: 200, body: { code: 200 } })
  expect(onProgress).toHaveBeenCalledExactlyOnceWith(50)
  expect(form.get('shopName')).toBe(fields.shopName)
  const arrived = form.get('picturefile') as File
  expect([arrived.name, arrived.type]).toEqual([file.name, file.type])
  expect(Buffer.compare(Buffer.from(await arrived.arrayBuffer()), Buffer.from(bytes))).toBe(0)
  expect(remove).toHaveBeenCalled()
  // `sendFile` doesn't wait for the deletion, so the file may outlive the reply for a moment.
  await vi.waitFor(() => expect(disk.size).toBe(0))
})
