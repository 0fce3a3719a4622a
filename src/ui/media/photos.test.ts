import { expect, test, vi } from 'vitest'
import { pickPhotos } from '@/platform/photos'
import { CallFailed } from '@/services/http'
import { uploadFile } from '@/services/upload'
import { cropPhoto } from './cropPhoto'
import { usePhotos } from './photos'

vi.mock('@/services/feedback')
vi.mock('@/platform/photos', () => ({ pickPhotos: vi.fn(async () => [new File(['whole'], 'whole.png')]) }))
vi.mock('./cropPhoto', () => ({ cropPhoto: vi.fn(async () => new File(['part'], 'part.jpeg')) }))
vi.mock('@/services/upload', async (original) => ({
  ...(await original<object>()),
  uploadFile: vi.fn(async (_, file: File) => ({ code: 200, data: { objKey: `new ${file.name}` } })),
}))

const single = (crop?: number) =>
  usePhotos({ limit: 1, maxWidth: 0, crop, target: () => ({ path: '/pictures' }) })

test('a photo takes the place of another only once it is stored', async () => {
  const photos = single()
  photos.set(['old'])
  vi.mocked(uploadFile).mockRejectedValueOnce(new CallFailed())
  await photos.add('album', photos.photos[0])
  expect([photos.uploading, photos.keys]).toEqual([true, []])
  await photos.idle()
  expect([photos.photos.length, photos.keys]).toEqual([1, ['old']])

  await photos.add('album', photos.photos[0])
  await photos.idle()
  expect([photos.photos.length, photos.keys]).toEqual([1, ['new whole.png']])
})

test('of a photo with a frame, the chosen part is sent, if there is one', async () => {
  const photos = single(588 / 730)
  vi.mocked(cropPhoto).mockResolvedValueOnce(undefined)
  expect(await photos.add('album')).toBe(false)
  vi.mocked(cropPhoto).mockResolvedValueOnce('another')
  expect(await photos.add('album')).toBe('another')
  expect(photos.photos).toHaveLength(0)

  expect(await photos.add('album')).toBe(true)
  await photos.idle()
  expect(photos.keys).toEqual(['new part.jpeg'])
  expect(pickPhotos).toHaveBeenCalledWith('album', 1, undefined)
})
