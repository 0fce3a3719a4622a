import { isSame, isSet } from '@/services/codes'
import { money, rounded } from '@/services/decimals'
import { keysOf } from '@/services/files'
import type { PenaltyItem, PenaltyTicket } from './api'

/** The states of the voucher that a ticket asks for, by `voucherStatus`. */
export const voucherStates = ['无需上传', '待上传', '已上传', '待审核', '需重新上传', '已通过'].map(
  (text, value) => ({ text, value }),
)
export const voucherState = (code: number | string | null | undefined) =>
  voucherStates.find(({ value }) => isSame(value, code))?.text

/** Yuan with two decimals, but a bare 0. */
export const priceFormat = (amount: number | string | null | undefined) =>
  (Number(amount) && money(amount)) || '0'

export const pointsText = (points: number | string | null | undefined) =>
  `${rounded(points || 0, 1) ?? '-'}分`

const DIGITS = '零一二三四五六七八九'
const UNITS = ['', '十', '百', '千']

/** A count up to 9999 in Chinese, digit by digit: 10 is "一十". Larger ones stay in figures. */
export function showPunishNum(count: number) {
  if (count > 9999) return String(count)
  return [...String(count)]
    .map((digit, i, all) => (digit === '0' ? '零' : DIGITS[Number(digit)] + UNITS[all.length - 1 - i]))
    .join('')
    .replace(/零+/g, '零')
    .replace(/零$/, '')
}

/** Whether a rule costs more every time, and which time this is; undefined where the item doesn't tell. */
export function timesText({ punishCumulative, punishNum }: PenaltyItem, { isHistory }: PenaltyTicket) {
  if (isSame(punishCumulative, 1)) return isSet(isHistory) ? '--' : '不累计'
  if (isSame(punishCumulative, 2)) return `第${showPunishNum(Number(punishNum) || 1)}次`
}

/** A camera's alarm has one picture, whatever else the item holds. */
export const picturesOf = (
  { punishPicture, shopDeviceAlarmPlatform }: PenaltyItem,
  { type }: PenaltyTicket,
) => keysOf(isSame(type, 2) ? shopDeviceAlarmPlatform?.capturePicture : punishPicture)
