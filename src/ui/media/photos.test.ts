/*
 * Follows single photos from picking through upload to their final tile, including refusals, a
 * lost session, removal on the way and cropping. Picker, cropper, session and `sendFile` are
 * mocked, while the queue in `usePhotos` runs for real. `add` returns once a photo is queued, so
 * the tests wait for `idle` before they look at the outcome.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { pickPhotos } from '@/platform/photos'
import { sendFile } from '@/platform/sendFile'
import { showToast } from '@/services/feedback'
import { signedIn } from '@/services/session'
import { canBeShown } from '@/services/upload'
import { cropPhoto } from './cropPhoto'
import { usePhotos } from './photos'

vi.mock('@/services/feedback')
vi.mock('@/services/session', () => ({ getToken: () => 'abc', endSession() {}, signedIn: vi.fn() }))
vi.mock('@/platform/photos', () => ({ pickPhotos: vi.fn(async () => [new File(['whole'], 'whole.png')]) }))
vi.mock('@/platform/sendFile', () => ({
  sendFile: vi.fn(async ({ file }) => ({
    status: 200,
    body: { code: 200, data: { objKey: `new ${file.name}` } },
  })),
}))
vi.mock('./cropPhoto', () => ({ cropPhoto: vi.fn(async () => new File(['part'], 'part.jpeg')) }))
// All but `canBeShown` stays real, so replies given by the mocked `sendFile` still pass through
// `uploadFile` and `storedKeys`.
vi.mock('@/services/upload', async (original) => ({
  ...(await original<object>()),
  canBeShown: vi.fn(async () => true),
}))
// Clears the recorded calls but keeps the default replies; the check that nothing was sent depends
// on it.
beforeEach(() => {
  vi.mocked(showToast).mockClear()
  vi.mocked(sendFile).mockClear()
})

/**
 * The empty `busy` text lets `remove` work during an upload; with words it would refuse.
 */
const single = (crop?: number) =>
  usePhotos({ limit: 1, maxWidth: 0, crop, target: () => ({ path: '/pictures' }), texts: { busy: '' } })

test('a photo takes the place of another only once it is stored', async () => {
  const photos = single()
  photos.set(['old'])
  vi.mocked(sendFile).mockRejectedValueOnce(new Error('No reply'))
  await photos.add('album', photos.photos[0])
  // The new photo already has the tile but no key yet; the old one is kept in its `before`.
  expect([photos.uploading, photos.keys]).toEqual([true, []])
  await photos.idle()
  expect([photos.photos.length, photos.keys]).toEqual([1, ['old']])

  await photos.add('album', photos.photos[0])
  await photos.idle()
  expect([photos.photos.length, photos.keys]).toEqual([1, ['new whole.png']])
})

test('a stored photo stays until the user has signed in again and the new one is there', async () => {
  const photos = single()
  photos.set(['old'])
  let signIn = () => {}
  // Signing in stays pending until the test calls `signIn`, which holds the queue between the lost
  // session and the next try.
  vi.mocked(signedIn).mockImplementation(() => new Promise((resolve) => (signIn = () => resolve(true))))
  const loseSession = async () => {
    vi.mocked(sendFile).mockResolvedValueOnce({ status: 200, body: { code: 401 } })
    vi.mocked(signedIn).mockClear()
    await photos.add('album', photos.photos[0])
    await vi.waitFor(() => expect(signedIn).toHaveBeenCalled())
  }
  await loseSession()
  // The new photo is waiting again, so removing it puts its `before` back in the tile.
  photos.remove(photos.photos[0])
  expect(photos.keys).toEqual(['old'])
  // The queue counts as running until this resolves; without it the next photo would never start.
  signIn()

  await loseSession()
  expect(photos.uploading).toBe(true)
  signIn()
  await photos.idle()
  expect(photos.keys).toEqual(['new whole.png'])
})

const unexplained = '图片上传失败，请稍后重试'
test.each([
  ['with words', 200, { code: 500, msg: '图片内容违规' }, '图片内容违规'],
  ['with words in the other field', 200, { code: 500, message: '图片内容违规' }, '图片内容违规'],
  ['without words', 200, { code: 500 }, unexplained],
  ['by a page of a proxy', 200, '<html></html>', unexplained],
  ['as too large', 413, '<html></html>', unexplained],
])(
  'a photo that is refused %s has failed, and leaves the stored one alone',
  async (_, status, body, told) => {
    const photos = single()
    vi.mocked(sendFile).mockResolvedValueOnce({ status, body })
    await photos.add('album')
    await photos.idle()
    expect(photos.failed).toHaveLength(1)
    expect(showToast).toHaveBeenLastCalledWith(told)

    // The same refusal, now with a stored photo to fall back on: the refused one leaves no failed
    // tile.
    photos.set(['old'])
    vi.mocked(sendFile).mockResolvedValueOnce({ status, body })
    await photos.add('album', photos.photos[0])
    await photos.idle()
    expect(photos.keys).toEqual(['old'])
  },
)

test('what is no picture is never sent, nor offered for another try', async () => {
  const photos = single()
  vi.mocked(canBeShown).mockResolvedValueOnce(false)
  await photos.add('album')
  await photos.idle()
  expect(photos.photos).toHaveLength(0)
  expect(showToast).toHaveBeenLastCalledWith('图片无法打开，请重新选择')
  expect(sendFile).not.toHaveBeenCalled()
})

test('whoever takes away a photo on its way can send the next one at once', async () => {
  const photos = single()
  // This request ends only by its abort signal. If `remove` didn't abort it, the queue would stay
  // busy and the second photo would never be sent.
  vi.mocked(sendFile).mockImplementationOnce(
    (_, __, signal) => new Promise((_, reject) => (signal!.onabort = () => reject(new Error('Ended')))),
  )
  await photos.add('album')
  await vi.waitFor(() => expect(sendFile).toHaveBeenCalled())
  photos.remove(photos.photos[0])
  await photos.add('album')
  await photos.idle()
  expect(photos.keys).toEqual(['new whole.png'])
})

test('of a photo with a frame, the chosen part is sent, if there is one', async () => {
  const photos = single(588 / 730)
  vi.mocked(cropPhoto).mockResolvedValueOnce(undefined)
  expect(await photos.add('album')).toBe(false)
  vi.mocked(cropPhoto).mockResolvedValueOnce('another')
  expect(await photos.add('album')).toBe('another')
  expect(photos.photos).toHaveLength(0)

  // The cropper's default reply applies again, so `part.jpeg` is sent instead of the whole photo.
  expect(await photos.add('album')).toBe(true)
  await photos.idle()
  expect(photos.keys).toEqual(['new part.jpeg'])
  // The limit of 1 is below the most that can be picked at once, so one photo is asked for.
  expect(pickPhotos).toHaveBeenCalledWith('album', 1, undefined)
})
