import { isSame, type Value } from '@/services/codes'
import { shopDetail, type ShopProfile } from './api'

/** The periods of a day that a store sets, with their names in the profile. */
export const businessHours = {
  breakfastBusinessHours: '早餐',
  lunchBusinessHours: '午餐',
  dinnerBusinessMinutes: '晚餐',
  nightBusinessHours: '夜宵',
} as const
export const sampleHours = {
  breakfastMealHours: '早餐',
  lunchMealHours: '午餐',
  dinnerMealHours: '晚餐',
  nightMealHours: '夜宵',
} as const

export const checkKinds = [
  { text: '晨检', value: '1' },
  { text: '午检', value: '2' },
  { text: '夜检', value: '3' },
]
export const certificateStates = [
  { text: '正常', value: '2' },
  { text: '临期', value: '1' },
  { text: '过期', value: '0' },
  { text: '缺失', value: '3' },
]

/** A lone blank stands for a picture that was taken away. */
export const pictureKey = (key?: string | null) => key?.trim() ?? ''

/** A single code may come as a number, and 0 is one, too. */
export const codesOf = (codes: Value | null | undefined, sign: string) =>
  (codes ?? '') === '' ? [] : String(codes).split(sign)

/** What codes mean, in their order. */
export const namesOf = (choices: typeof checkKinds, codes: string[]) =>
  codes.map((code) => choices.find(({ value }) => isSame(value, code))?.text ?? '未知')

/** Fills in the settings that hold until a store has chosen its own. */
function withDefaults(profile: ShopProfile): ShopProfile {
  return {
    ...profile,
    setItemWeight: profile.setItemWeight ?? 70,
    standardItemWeight: profile.standardItemWeight ?? 125,
    sampleTime: profile.sampleTime || '48',
    autoPinSample: Number(profile.autoPinSample) ? profile.autoPinSample : 0,
  }
}

/** The profile with the rules for samples filled in. */
export async function shopRules(shopId: number) {
  const reply = await shopDetail(shopId)
  return { ...reply, data: reply.data && withDefaults(reply.data) }
}
