/*
 * Runs the real `useGroupFiles` with uploads and the file picker mocked, and compares the fields
 * sent for photos and for picked files.
 */
import { expect, test, vi } from 'vitest'
import { pickFiles } from '@/platform/photos'
import { uploadFile } from '@/services/upload'
import { useGroupFiles } from './groupFiles'

vi.mock('@/services/feedback')
vi.mock('@/platform/photos')
vi.mock('@/services/shop', () => ({ chosenShop: () => ({ shopName: '北门店' }) }))
// Only these three are replaced; `namedTarget` stays real, so the fields checked below are its
// own.
vi.mock('@/services/upload', async (original) => ({
  ...(await original<object>()),
  canBeShown: async () => true,
  shrinkPicture: async (file: File) => file,
  uploadFile: vi.fn(async () => ({ code: 200, data: { objKey: '/a.png' } })),
}))

test.each([
  ['delivery', ''],
  ['group', '北门店'],
] as const)('photos and picked files of a %s are sent with their own fields', async (kind, photoShop) => {
  // The mock is shared by both cases; without this the second would also count the first one's
  // three calls.
  vi.mocked(uploadFile).mockClear()
  const { pictures, tickets } = useGroupFiles(kind)
  const photo = new File(['a'], 'a.png', { type: 'image/png' })
  pictures.queue([photo])
  // Waiting for each upload before the next keeps the calls in the order expected below.
  await pictures.idle()
  tickets.queue([photo])
  vi.mocked(pickFiles).mockResolvedValueOnce([new File(['b'], 'b.png', { type: 'image/png' })])
  await tickets.pick()
  await tickets.idle()
  const sent = vi.mocked(uploadFile).mock.calls.map(([{ fields }]) => [fields!.shopName, fields!.module])
  expect(sent).toEqual([
    [photoShop, undefined],
    [photoShop, undefined],
    ['北门店', 0],
  ])
})
