/*
 * Runs faultOf over tables of field definitions, values and expected messages, an empty string
 * meaning that nothing is wrong. The first table covers missing values, lengths and limits, the
 * second the numbered text formats, the third dates. Definitions carry some numbers as text, and a
 * few rows depend on that difference. Date rows run against a stopped clock, so relative limits
 * give the same answer on whatever day the tests run.
 */
import { expect, test, vi } from 'vitest'
import { faultOf } from './check'
import type { FieldDefinition } from './definition'

const needed = { isRequired: true }
/**
 * As a limit this means the day of the stopped clock: as a first day it refuses 2027-01-05 and
 * accepts 2027-01-06.
 */
const today = { type: '1', value: '1' }

// Rows that look alike mark distinctions to keep. An empty value passes a minimum for id 3 but not
// for id 4. A minimum of '0' refuses -1, while the number 0 sets no limit. A text of 11 characters
// against a limit of 10 gets a different message for id 1 than for id 2.
test.each<[what: string, definition: FieldDefinition, value: unknown, fault: string]>([
  ['a required text that is missing', { id: 1, ...needed }, undefined, '请填写默认值'],
  ['a required text 0', { id: 1, ...needed }, '0', ''],
  ['letters among digits', { id: 1, format: '1' }, 'abc', '默认值不符合规则'],
  ['an empty text with a format', { id: 1, format: '1' }, '', ''],
  ['an unknown format', { id: 1, format: '11' }, 'abc', ''],
  [
    'a text that is too long',
    { id: 1, format: '0', maxSize: 10 },
    '一二三四五六七八九十一',
    '默认值不符合规则',
  ],
  [
    'a long text that is too long',
    { id: '2', maxSize: '10' },
    '一二三四五六七八九十一',
    '默认值大于设定长度',
  ],
  ['a long text without a limit', { id: 2, maxSize: 0 }, '一二三四五六七八九十一', ''],
  ['too many decimals', { id: 3, decimals: true, decimalsCnt: 2 }, '3.145', '支持小数点后2位数字'],
  ['enough decimals', { id: 3, decimals: true, decimalsCnt: 2 }, '3.14', ''],
  ['a number over its limit', { id: 3, max: '10' }, '15', '默认值不在限定范围内'],
  ['a number with an empty limit', { id: 3, max: '' }, '15', ''],
  ['an empty number below its limit', { id: 3, min: '1' }, '', ''],
  ['an empty counter below its limit', { id: 4, min: '1' }, '', '默认值不在限定范围内'],
  ['a required counter at 0', { id: 4, ...needed }, 0, ''],
  ['a counter below the text 0', { id: 4, min: '0' }, '-1', '默认值不在限定范围内'],
  ['a counter below the number 0', { id: 4, min: 0 }, '-1', ''],
  ['a required range without dates', { id: 6, ...needed }, [], '请选择'],
  ['required choices without any', { id: 8, ...needed }, [], '请选择'],
  ['a title that is marked required', { id: 11, ...needed }, '', ''],
  ['required files', { id: 13, ...needed }, [], '请上传文件'],
  ['required photos', { id: 14, ...needed }, [], '请上传图片'],
  ['a required signature', { id: 15, ...needed }, '', '请上传签名'],
  ['a creator that is missing', { id: 16, ...needed }, '', ''],
  ['a field of another kind', { id: 20, ...needed }, '', ''],
])('%s', (_, definition, value, fault) => {
  expect(faultOf(definition, value)).toBe(fault)
})

// Each row holds a format, texts that fit and texts that don't. The refused ones can be close to
// the rule: format 9 takes 310000 but neither 010000 nor 3100000.
test.each([
  ['2', ['a1Z'], ['a-1', '中']],
  ['3', ['aZ'], ['a1']],
  ['4', ['留样'], ['留样a']],
  ['5', ['chen_hui@canteen.example.com'], ['chen.hui@example.com', 'chenhui@example']],
  ['6', ['0571-8', '02-123', 'a1319'], ['02-12', '1']],
  ['7', ['19912345678', '+8613812345678', '008613812345678'], ['12012345678', '1381234567']],
  ['8', ['0571', '+8613812345678'], ['a']],
  ['9', ['310000'], ['010000', '3100000']],
  ['10', ['33010219900101123x', '330102900101123'], ['3301021990010112']],
])('format %s', (format, right, wrong) => {
  const fits = (text: string) => !faultOf({ id: 1, format }, text)
  // Comparing the misjudged texts with two empty lists makes a failure show which text was wrong,
  // and on which side.
  expect([right.filter((text) => !fits(text)), wrong.filter(fits)]).toEqual([[], []])
})

/**
 * Rows override parts of this field, so one without a dateFormat of its own is read as YYYY-MM-DD.
 */
const day = { id: 5, dateType: '1', dateFormat: 'YYYY-MM-DD' }
test.each<[what: string, definition: Partial<FieldDefinition>, value: string, allowed: boolean]>([
  ['the day before the first', { isBegin: true, beginRange: today }, '2027-01-05', false],
  ['the first day', { isBegin: true, beginRange: today }, '2027-01-06', true],
  ['a day after the last', { isEnd: true, endRange: { type: '1', value: '5' } }, '2027-01-14', false],
  ['a fixed last day', { isEnd: true, endRange: { type: '2', value: '2027-01-03' } }, '2027-01-04', false],
  ['an end that doesn’t count', { isEnd: false, endRange: today }, '2027-01-07', true],
  ['a code without a meaning', { isBegin: true, beginRange: { type: '1', value: '9' } }, '1999-01-01', true],
  [
    'a day in a form without zeros',
    { dateFormat: 'YYYY年M月D日', isEnd: true, endRange: { type: '2', value: '2027-01-20' } },
    '2027-01-05',
    true,
  ],
  ['any day where no weekdays are named', { isShowWeek: true, weekList: [] }, '2027-01-09', true],
  [
    'a day that is saved without its year',
    { dateFormat: 'MM-DD', isBegin: true, beginRange: { type: '1', value: '4' } },
    '01-06',
    true,
  ],
  ['a Saturday', { isShowWeek: true, weekList: ['1', '2', '3', '4', '5'] }, '2027-01-09', false],
  ['a Sunday', { isShowWeek: true, weekList: ['7'] }, '2027-01-10', true],
  [
    'limits that leave nothing',
    { isBegin: true, beginRange: { type: '1', value: '3' }, isEnd: true, endRange: today },
    '2027-01-06',
    false,
  ],
  [
    'a month in another form',
    { dateType: '2', dateFormat: 'YYYY年MM月', isBegin: true, beginRange: { type: '1', value: '2' } },
    '2026年11月',
    false,
  ],
  [
    'the evening of the last day',
    {
      dateType: '4',
      dateFormat: 'YYYY-MM-DD HH:mm:ss',
      isEnd: true,
      endRange: { type: 2, value: '2027-01-06' },
    },
    '2027-01-06 20:00:00',
    true,
  ],
])('%s', (_, definition, value, allowed) => {
  // The clock stands at noon on a Wednesday. A bare 2027-01-06 begins at midnight and is thus
  // earlier, so the row for the first day passes only if whole days are compared; likewise 20:00
  // on a fixed last day has to be accepted.
  vi.useFakeTimers({ now: new Date(2027, 0, 6, 12) })
  expect(faultOf({ ...day, ...definition }, value)).toBe(allowed ? '' : '日期不在限定范围内')
  vi.useRealTimers()
})
