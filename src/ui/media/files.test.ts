/*
 * Checks which files get through `useFiles` to the upload, with the picker, the messages and the
 * upload service mocked. One field is given two picks and one photo that is queued directly.
 */
import { expect, test, vi } from 'vitest'
import { pickFiles } from '@/platform/photos'
import { showToast } from '@/services/feedback'
import { useFiles } from './files'

vi.mock('@/services/feedback')
vi.mock('@/platform/photos')
vi.mock('@/services/upload', () => ({
  canBeShown: async () => true,
  storedKeys: ({ data }: { data: object }) => data,
  uploadFile: async (_: object, file: File) => ({ code: 200, data: { key: `/day/1-${file.name}` } }),
}))

test('files that are too large or of another kind stay out, the others are sent', async () => {
  const target = vi.fn(() => ({ path: '/files' }))
  const files = useFiles({ target, megabytes: 1 })
  const pdf = { type: 'application/pdf' }
  const good = [new File(['a'], '送货单.PDF', pdf), new File(['b'], 'b.png', { type: 'image/png' })]
  // One byte more than 1 × 1024 × 1024: its extension passes, the size check in `queue` refuses
  // it.
  vi.mocked(pickFiles).mockResolvedValueOnce([...good, new File([new Uint8Array(1_048_577)], 'c.pdf', pdf)])
  await files.pick()
  expect(showToast).toHaveBeenLastCalledWith('文件不能超过1MB')
  vi.mocked(pickFiles).mockResolvedValueOnce([new File(['d'], 'd.docx')])
  await files.pick()
  expect(showToast).toHaveBeenLastCalledWith('仅支持JPG、JPEG、PNG、PDF格式文件')
  await files.idle()
  expect(files.keys).toEqual(['/day/1-送货单.PDF', '/day/1-b.png'])
  const photo = new File(['e'], 'e.png')
  files.queue([photo])
  await files.idle()
  // Only `pick` notes its files as documents, so `target` gets true for those and false for the
  // photo that went straight to `queue`.
  expect(target.mock.calls).toEqual([...good.map((file) => [file, true]), [photo, false]])
})
