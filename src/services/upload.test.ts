/*
 * Checks which path and fields an upload is given, and when a refused one ends the session.
 * Sender, session and user are mocked, so nothing is really sent. Clock and random number are
 * fixed before each test, so that generated keys can be compared as plain text.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { sendFile } from '@/platform/sendFile'
import type { UploadKind } from './files'
import { endSession } from './session'
import { namedTarget, pictureTarget, uploadFile, type PictureOptions } from './upload'

vi.mock('@/platform/sendFile')
vi.mock('./session', () => ({ getToken: () => 'abc', endSession: vi.fn() }))
vi.mock('./user', () => ({ getStorageUserInfo: () => ({ customerName: 'Riduvuz, Ivovurid', userId: 88 }) }))
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2024, 2, 5, 9, 7, 2, 45) })
  vi.spyOn(Math, 'random').mockReturnValue(234 / 9000)
})
afterEach(() => vi.restoreAllMocks())

const shopName = 'North, Hall'
/**
 * Day, then 09:07:02, 45 ms and 1234, the digits that come from the mocked random number. The
 * month index 2 is March.
 */
const stamp = '2024-3-5/090702451234'
// Commas go from the key's folders only: `shopName` keeps its own. A fifth entry replaces the
// default path.
test.each<[string, UploadKind, PictureOptions, object, string?]>([
  ['opinion', 'opinion', {}, { objKey: `/Riduvuz Ivovurid/opinion/${stamp}.jpeg`, shopName: '' }],
  [
    'acceptance',
    'acceptance',
    { shopName },
    { objKey: `/Riduvuz Ivovurid/acceptance/North Hall/${stamp}.jpeg`, shopName },
  ],
  [
    'raw material',
    'supplier_license',
    { folder: 'library' },
    { objKey: `/Riduvuz Ivovurid/supplier_license/library/${stamp}.jpeg`, shopName: '' },
  ],
  [
    'signature',
    'check_in_picture',
    { shopName, module: 0, extension: '', path: '/common/picture/cos/new' },
    { objKey: `/Riduvuz Ivovurid/check_in_picture/North Hall/${stamp}`, shopName, module: 0 },
    '/common/picture/cos/new',
  ],
])('%s picture', (_, kind, options, fields, path = '/common/picture/cos') => {
  const target = pictureTarget(kind, options)
  const { imgPath } = target.fields!
  // Only the end of `imgPath` is checked, without an extension; below it is compared with itself.
  expect(imgPath).toMatch(new RegExp(`${stamp}$`))
  expect(target).toEqual({ path, fields: { imgPath, needWatermark: 0, ...fields } })
})

test('a file keeps its name, without commas, which would split the key', () => {
  // `Date.now()` gives the same number here as in the call, since the clock stands still.
  const key = `/dishes_picture/North Hall/2024-03-05/${Date.now()}-送货单1.pdf`
  expect(namedTarget(new File([], '送货单,1.pdf'), shopName, { module: 0 })).toEqual({
    path: '/common/picture/cos',
    fields: { imgPath: key, objKey: key, shopName, needWatermark: 0, module: 0 },
  })
})

test.each([
  ['ends the session', undefined, 1],
  ['of another host says nothing about the session', 'https://cameras.example.com', 0],
])('a refused sign-in of an upload %s', async (_, host, ends) => {
  vi.mocked(endSession).mockClear()
  // The refusal is in the body's code, while the HTTP status is 200.
  vi.mocked(sendFile).mockResolvedValueOnce({ status: 200, body: { code: 401 } })
  await uploadFile({ path: '/common/picture/cos', host }, new File([], 'photo.jpeg')).catch(() => {})
  expect(endSession).toHaveBeenCalledTimes(ends)
})
