import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fileUrl, setFilename } from './files'
import { tellUser } from './feedback'

vi.mock('./feedback', () => ({ tellUser: vi.fn() }))
vi.mock('./user', () => ({ getStorageUserInfo: () => ({ customerName: 'Riduvuz, Ivovurid', userId: 88 }) }))

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2024, 2, 5, 9, 7, 2, 45) })
  vi.spyOn(Math, 'random').mockReturnValue(234 / 9000)
})
afterEach(() => vi.restoreAllMocks())

test.each([
  [17, 'North, Hall', '', '/Riduvuz Ivovurid/sample/North Hall/2024-3-5/090702451234'],
  [17, '', '', '/Riduvuz Ivovurid/sample/2024-3-5/090702451234'],
  [25, 'North Hall', 'report.pdf', '/Riduvuz Ivovurid/supplier_report/North Hall/report.pdf'],
  [28, '', 'report.pdf', '/Riduvuz Ivovurid/task/2024-3-5/090702451234'],
  [20, '', '', '/visitor_face/88_2024-3-5/090702451234'],
  [20, 'North Hall', '', '/Riduvuz Ivovurid/visitor_face/North Hall/2024-3-5/090702451234'],
])('kind %i in "%s" named "%s"', (kind, folder, name, key) => {
  expect(setFilename(kind, folder, name)).toBe(key)
})

test('an upload without a kind gets no key', () => {
  expect(setFilename(0)).toBeUndefined()
  expect(tellUser).toHaveBeenCalledWith('没有文件类型')
})

test.each([
  [undefined, ''],
  ['https://example.com/a.jpg', 'https://example.com/a.jpg'],
  ['/食堂 #1/50%.jpg', '/files/%E9%A3%9F%E5%A0%82%20%231/50%25.jpg'],
  ['avatar/1.jpg', '/files/avatar/1.jpg'],
])('%s is shown from %s', (key, url) => expect(fileUrl(key)).toBe(url))
