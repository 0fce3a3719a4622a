/*
 * Pins down how progress such as "3/5" is read and how a template's badge and hours are written,
 * with the edge cases of missing text and of nothing needed.
 */
import { expect, test } from 'vitest'
import { badgeOf, isDone, submitTime, todo } from './templates'

test.each([
  ['3/5', { text: '3/5', finished: false, open: true }],
  ['5/5', { text: '5/5', finished: true, open: false }],
  ['0/0', { text: '-', finished: false, open: false }],
  [undefined, { text: '-', finished: false, open: false }],
])('of %s ledgers', (text, shown) => {
  expect(todo(text)).toMatchObject(shown)
})

test('a ledger is done once nothing is lacking, also where nothing is needed', () => {
  // An empty text splits into one part, so 0 is compared with undefined and isn't done.
  expect(['2/2', '0/0', '1/2', '', undefined].map(isDone)).toEqual([true, true, false, false, false])
})

test('a template’s badge and time', () => {
  expect([badgeOf('晨检表'), badgeOf('餐具消毒记录')]).toEqual(['晨检表', '餐具\n消毒'])
  expect(submitTime({ submitBeginTime: '10:30:00', submitEndTime: '13:00:00' })).toBe('10:30~13:00 提交')
  expect(submitTime({ timeLimit: 1 })).toBe('')
  expect([badgeOf(null), submitTime({ submitBeginTime: null })]).toEqual([null, ''])
})
