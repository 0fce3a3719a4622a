/*
 * Checks when a ready-made text still fits, which records count as unanswered, and how each view
 * words a record's facts.
 */
import { expect, test } from 'vitest'
import { isUnanswered, withTemplate } from './rules'
import { adviceView, complaintView, factsOf, praiseView } from './views'

// 490 characters, the comma and 9 more make exactly 500, which still fits; the 13 of the longer
// text make 504, so the result is undefined.
test.each([
  ['', '好的，我们马上核实', '好的，我们马上核实'],
  ['您好', '好的，我们马上核实', '您好,好的，我们马上核实'],
  ['字'.repeat(490), '好的，我们马上核实', '字'.repeat(490) + ',好的，我们马上核实'],
  ['字'.repeat(490), '感谢您的反馈，我们尽快处理', undefined],
])('a ready-made text joins the reply while there is room', (reply, template, joined) => {
  expect(withTemplate(reply, template)).toBe(joined)
})

// An examineStatus of null counts as empty, like ''; with '0' or '2' a reply has already been
// sent, so handleStatus 0 alone isn't enough.
test.each([
  [{ handleStatus: 0, examineStatus: '' }, true],
  [{ handleStatus: '0', examineStatus: null }, true],
  [{ handleStatus: 0, examineStatus: '0' }, false],
  [{ handleStatus: 0, examineStatus: '2' }, false],
  [{ handleStatus: 1 }, false],
])('%j is unanswered: %s', (state, unanswered) => {
  expect(isUnanswered({ logId: 1, complaintCategory: 1, ...state })).toBe(unanswered)
})

const log = {
  logId: 1,
  complaintCategory: 1,
  complaintSource: '1',
  complaintPhone: '138',
  complaintUserName: '王同学',
  feedbackStallName: '其他',
  complaintTarget: '二楼',
}
const described = (changes: object, view = complaintView) =>
  factsOf({ ...log, ...changes }, view).map(({ label, value }) => `${label} ${value}`)

test('each page names the facts in its own words and order', () => {
  expect(described({})).toEqual([
    '反馈对象 其他-二楼',
    '联系方式 138',
    '反馈人 王同学',
    '反馈方式 线上反馈',
    '反馈时间 -',
  ])
  // Feedback on site comes without a phone number.
  expect(described({ complaintCategory: 3, complaintSource: 2, feedbackStallName: '' })).toEqual([
    '反馈对象 二楼',
    '建议人 王同学',
    '反馈方式 现场反馈',
    '建议时间 -',
  ])
  // The record is still a complaint here, so this label comes from the view; complaintView says
  // 反馈人 for the same record.
  expect(described({}, adviceView)[2]).toBe('建议人 王同学')
  expect(described({ complaintCategory: 3 }, praiseView).slice(0, 3)).toEqual([
    '好评对象： 其他-二楼',
    '好评人： 王同学',
    '联系方式： 138',
  ])
})
