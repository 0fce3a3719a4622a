/*
 * Pins the rules for staff data by example: ages and identity card numbers, age warnings, the
 * first fault of a form and the text for a certificate's remaining days. The clock is fixed at 5
 * March 2027, and the expected ages hold for that day only. The form's cases start from one valid
 * person and replace a few fields.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { StaffBasics } from './api'
import { ageTip, basicFaults, expiryOf, getAgeByIdCard, isIdCard } from './rules'

// Months count from 0, so 2 is March.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 2, 5, 9) }))
afterEach(() => void vi.useRealTimers())

const settings = { recruitmentSet: '0', manAgeMin: 55, manAgeMax: '60', womanAgeMin: 50, womanAgeMax: 55 }
/**
 * Six digits, eight for the day and four more make 18; a day of seven digits gives a number that
 * is too short.
 */
const born = (day: string) => `330108${day}0012`
const posts = [
  { postId: 1, postName: '普通员工', postCode: 'shop_staff' },
  { postId: 3, postName: '档口领料员', postCode: 'shop_picking' },
]
const person: StaffBasics = {
  staffName: '陈慧',
  staffGender: '女',
  staffNo: '12',
  staffPhone: '',
  staffIdCard: '',
  postId: '1',
  postName: '普通员工',
  postCode: '',
  deptId: 1,
  deptName: '厨务部',
  stallId: '',
  stallName: '',
  morningCheck: '1',
  attendance: '1',
  shopId: 1,
}

// The birthday itself counts: born on 5 March 1984 is 43, born a day later still 42.
test.each([
  ['19840305', 43],
  ['19840306', 42],
  ['19840401', 42],
  ['19840228', 43],
  ['1984AB05', undefined],
])('who was born on %s is %s', (day, age) => {
  expect(getAgeByIdCard(born(day))).toBe(age)
})

// A woman's limits here are 50 and 55: 51 and 55 get the milder warning, 56 is over age. The
// over-age text ends in 不可录用 with recruitmentSet '0' but not with '1', and '' gives no text.
test.each([
  ['女', '19760101', settings, '大龄提醒：员工年龄“51”，阈值设定50'],
  ['女', '19720305', settings, '大龄提醒：员工年龄“55”，阈值设定50'],
  ['女', '19710305', settings, '超龄提醒：员工年龄“56”，阈值设定55;不可录用'],
  ['女', '19710305', { ...settings, recruitmentSet: '1' }, '超龄提醒：员工年龄“56”，阈值设定55'],
  ['女', '19710305', { ...settings, recruitmentSet: '' }, ''],
  ['女', '19710305', undefined, ''],
  ['男', '19760101', settings, ''],
  ['', '19600101', settings, ''],
  ['男', '1960010', settings, ''],
  ['男', '1960AB01', settings, ''],
])('%s, born on %s, reads %#', (staffGender, day, settings, tip) => {
  expect(ageTip({ staffGender, staffIdCard: born(day) }, settings)).toBe(tip)
})

const overAge = born('19600101')
// The second text is for an edited person and defaults to the first. They part when both age and
// department are wrong: a new person's age is named first, an edited one's department. Letters in
// the birth date raise no fault here, though isIdCard refuses impossible dates.
test.each<[Partial<StaffBasics>, string?, string?]>([
  [{}],
  [{ staffName: '' }, '请输入员工姓名'],
  [{ staffName: 'A' }, '员工姓名仅支持中文'],
  [{ staffName: '陈' }, '员工姓名最少2位，最长6位'],
  [{ staffIdCard: born('1984030') }, '身份证号位数仅支持18位'],
  [{ staffIdCard: '330108840305001' }, '身份证号位数仅支持18位'],
  [{ staffIdCard: born('19840305').slice(0, 17) + '-' }, '身份证号仅支持输入数字或字母'],
  [{ staffIdCard: born('1984AB05') }],
  [{ staffNo: '' }, '请输入员工编号'],
  [{ staffNo: 'S1' }, '员工编号仅支持数字'],
  [{ staffNo: '12345' }, '员工编号不可超过4位'],
  [{ deptId: '', postId: '' }, '请选择部门'],
  [{ postId: '' }, '请选择岗位'],
  [{ staffPhone: '1370000100' }, '请输入正确的手机号'],
  [{ postId: 3 }, '请输入手机号'],
  [{ postId: 3, staffPhone: '13700001001' }, '请选择所属档口'],
  [{ postId: 3, staffPhone: '13700001001', stallId: 2 }],
  // An unknown post needs no further fields.
  [{ postId: 99 }],
  [{ staffIdCard: overAge, deptId: '' }, '超龄员工不可录用', '请选择部门'],
  [{ staffIdCard: overAge }, '超龄员工不可录用'],
])('the first fault of %o', (values, ofNew = '', ofEdited = ofNew) => {
  const first = (isNew: boolean) => {
    // Entries may be falsy where a rule is met, so the first real fault is searched for.
    const fault = basicFaults({ ...person, ...values }, posts, settings, isNew).find((one) => one)
    return fault ? fault[1] : ''
  }
  expect([first(true), first(false)]).toEqual([ofNew, ofEdited])
})

// The day must exist: 2000 had a 29 February, 1900 had none. In the short form with two digits for
// the year, 00 admits that day and 01 doesn't.
test.each([
  [born('20000229'), true],
  [born('19000229'), false],
  [born('20270431'), false],
  [born('18991231'), false],
  [born('19840305').slice(0, 17) + 'x', true],
  ['330108840305001', true],
  ['33010800022900X', true],
  ['330108010229001', false],
  [born('1984030'), false],
  ['-', false],
])('%s is an identity card’s number: %s', (number, right) => {
  expect(isIdCard(number)).toBe(right)
})

// With 0 days left the certificate ends tomorrow. The warning tone begins at 30 days, so 31 has
// none.
test.each([
  [31, '31天后到期', undefined],
  ['30', '30天后到期', 'warning'],
  [0, '明天到期', 'warning'],
  [-3, '已过期3天', 'serious'],
  [undefined, '', undefined],
  ['', '', undefined],
])('a certificate with %s days left reads %s', (day, text, tone) => {
  expect(expiryOf(day)).toEqual({ text, tone })
})
