import type { ShopProfile } from '@/features/store/shops/api'
import { isSame } from '@/services/codes'
import { isPhone } from '@/services/phones'
import type { Faults } from '@/ui/forms/form'
import type { Post, StaffBasics } from './api'

/** From which ages on a store's staff count as older and as over age, and whether it hires those over age. */
export type AgeSettings = Pick<
  ShopProfile,
  'recruitmentSet' | 'manAgeMin' | 'manAgeMax' | 'womanAgeMin' | 'womanAgeMax'
>

/** The whole years since the birthday in an identity card's number, if it holds one. */
export function getAgeByIdCard(idCard: string, today = new Date()) {
  const birthday = idCard.match(/^.{6}(\d{4})(\d{2})(\d{2})/)
  if (!birthday) return undefined
  const [year, month, day] = birthday.slice(1).map(Number)
  const isAhead = month * 100 + day > (today.getMonth() + 1) * 100 + today.getDate()
  return today.getFullYear() - year - Number(isAhead)
}

const limitOf = (value: number | string | undefined | null) =>
  (value ?? '') === '' ? Infinity : Number(value)

/** Whether somebody of this age is older ("大龄") or over age ("超龄") by the store's settings, and by which limit. */
export function ageBand(settings: AgeSettings | undefined, gender: string, age: number | undefined) {
  if (!settings || isSame(settings.recruitmentSet, '') || age === undefined) return undefined
  const limits = {
    男: [settings.manAgeMin, settings.manAgeMax],
    女: [settings.womanAgeMin, settings.womanAgeMax],
  }[gender]
  if (!limits) return undefined
  const [least, most] = limits.map(limitOf)
  if (age > most) return { name: '超龄', limit: most }
  return age >= least ? { name: '大龄', limit: least } : undefined
}

const hiresNobodyOverAge = (settings?: AgeSettings) => isSame(settings?.recruitmentSet, '0')

type Aged = Pick<StaffBasics, 'staffIdCard' | 'staffGender'>

/** The note under an identity card's number. The form can be saved all the same. */
export function ageTip({ staffIdCard, staffGender }: Aged, settings?: AgeSettings) {
  const age = getAgeByIdCard(staffIdCard)
  const band = /^.{17}[\da-z]$/i.test(staffIdCard) && ageBand(settings, staffGender, age)
  if (!band) return ''
  const refused = band.name === '超龄' && hiresNobodyOverAge(settings)
  return `${band.name}提醒：员工年龄“${age}”，阈值设定${band.limit}${refused ? ';不可录用' : ''}`
}

/** The faults of a person's basic data. For a new person the age is checked before the post, else after all others. */
export function basicFaults(
  person: StaffBasics,
  posts: Post[],
  settings: AgeSettings | undefined,
  isNew: boolean,
): Faults<StaffBasics> {
  const { staffName, staffIdCard, staffNo, staffPhone } = person
  const post = posts.find(({ postId }) => isSame(postId, person.postId))
  const isOverAge =
    hiresNobodyOverAge(settings) &&
    ageBand(settings, person.staffGender, getAgeByIdCard(staffIdCard))?.name === '超龄'
  const age: Faults<StaffBasics> = [isOverAge && ['staffIdCard', '超龄员工不可录用']]
  return [
    !staffName && ['staffName', '请输入员工姓名'],
    /[^\u4e00-\u9fa5]/.test(staffName) && ['staffName', '员工姓名仅支持中文'],
    !/^.{2,6}$/.test(staffName) && ['staffName', '员工姓名最少2位，最长6位'],
    staffIdCard && staffIdCard.length !== 18 && ['staffIdCard', '身份证号位数仅支持18位'],
    staffIdCard && !/[\da-z]$/i.test(staffIdCard) && ['staffIdCard', '身份证号仅支持输入数字或字母'],
    !staffNo && ['staffNo', '请输入员工编号'],
    /\D/.test(staffNo) && ['staffNo', '员工编号仅支持数字'],
    String(staffNo).length > 4 && ['staffNo', '员工编号不可超过4位'],
    ...(isNew ? age : []),
    !person.deptId && ['deptId', '请选择部门'],
    !person.postId && ['postId', '请选择岗位'],
    !staffPhone && post && post.postCode !== 'shop_staff' && ['staffPhone', '请输入手机号'],
    staffPhone && !isPhone(staffPhone) && ['staffPhone', '请输入正确的手机号'],
    post?.postCode === 'shop_picking' && !person.stallId && ['stallId', '请选择所属档口'],
    ...(isNew ? [] : age),
  ]
}

/** Whether a number has the form of an identity card's, of 18 characters or, on old cards, of 15. */
export function isIdCard(number: string) {
  const [, long, short] = number.match(/^\d{6}(?:((?:19|20)\d{6})\d{3}|(\d{6})\d{2})[\dx]$/i) ?? []
  const date = long ?? (short && `20${short}`)
  if (!date) return false
  const [year, month, day] = [date.slice(0, 4), date.slice(4, 6), date.slice(6)].map(Number)
  return month > 0 && month < 13 && day > 0 && day <= new Date(year, month, 0).getDate()
}

/** What a list says of a certificate that is good for so many days; one that has expired counts below 0. */
export function expiryOf(day: number | string | undefined | null) {
  const days = day === '' ? NaN : Number(day ?? NaN)
  if (Number.isNaN(days)) return { text: '' }
  if (days < 0) return { text: `已过期${-days}天`, tone: 'serious' }
  const text = days ? `${days}天后到期` : '明天到期'
  return days > 30 ? { text } : { text, tone: 'warning' }
}
