/*
 * Checks the object keys built for uploads and the addresses made from stored keys. Clock and
 * random number are fixed, so the time part of a key is the same text in each run.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fileUrl, isPdf, setFilename, type UploadKind } from './files'

const user = vi.hoisted(() => ({ customerName: 'Riduvuz, Ivovurid' as string | null, userId: 88 }))
vi.mock('./user', () => ({ getStorageUserInfo: () => user }))

beforeEach(() => {
  // Month 2 is March. 09:07:02 and 45 ms give "09070245", as the milliseconds aren't padded.
  vi.useFakeTimers({ now: new Date(2024, 2, 5, 9, 7, 2, 45) })
  // 1000 + 234 / 9000 * 9000 is 1234, the last four digits of the stamps below.
  vi.spyOn(Math, 'random').mockReturnValue(234 / 9000)
})
afterEach(() => vi.restoreAllMocks())

test.each<[UploadKind, string, string, string]>([
  ['sample', 'North, Hall', '', '/Riduvuz Ivovurid/sample/North Hall/2024-3-5/090702451234'],
  ['sample', '', '', '/Riduvuz Ivovurid/sample/2024-3-5/090702451234'],
  ['acceptance', 'North Hall', 'report.pdf', '/Riduvuz Ivovurid/acceptance/North Hall/report.pdf'],
  ['task', '', 'report.pdf', '/Riduvuz Ivovurid/task/2024-3-5/090702451234'],
  ['visitor_face', '', '', '/visitor_face/88_2024-3-5/090702451234'],
  ['visitor_face', 'North Hall', '', '/Riduvuz Ivovurid/visitor_face/North Hall/2024-3-5/090702451234'],
])('kind %s in "%s" named "%s"', (kind, folder, name, key) => {
  expect(setFilename(kind, folder, name)).toBe(key)
})

test('somebody without a customer can upload, too', () => {
  // The mocked record is shared and not reset, so this stands after the table that needs the name.
  // The empty customer leaves the double slash.
  user.customerName = null
  expect(setFilename('opinion')).toBe('//opinion/2024-3-5/090702451234')
})

test.each([
  [undefined, ''],
  ['https://example.com/a.jpg', 'https://example.com/a.jpg'],
  ['/食堂 #1/50%.jpg', '/files/%E9%A3%9F%E5%A0%82%20%231/50%25.jpg'],
  ['avatar/1.jpg', '/files/avatar/1.jpg'],
])('%s is shown from %s', (key, url) => expect(fileUrl(key)).toBe(url))

test('a scanner may write the ending in capitals', () =>
  expect(['SCAN.PDF', 'scan.pdf', 'pdf.jpg'].map(isPdf)).toEqual([true, true, false]))
