/*
 * Decodes the label's GBK bytes again to check that a missing weight prints as an empty field,
 * without the unit, and that a numeric sampler prints as text.
 */
import { expect, test } from 'vitest'
import { bingButtonSendExample } from './label'

test.each([
  [{ weight: 125, sampler: '陈慧' }, '125g', '陈慧'],
  // As old records hold them.
  [{ weight: null, sampler: 1001 as unknown as string }, '', '1001'],
])('a label of %o', (fields, weight, sampler) => {
  const bytes = bingButtonSendExample({ meal: '午餐', stall: '', dish: '', time: '', ...fields })
  const program = new TextDecoder('gbk').decode(bytes)
  expect(program).toContain(`TEXT 70,198,"0",0,1,1,"${weight}"\r\n`)
  expect(program).toContain(`TEXT 220,198,"0",0,1,1,"${sampler}"\r\n`)
})
