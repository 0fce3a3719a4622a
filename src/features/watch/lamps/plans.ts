import type { Plan } from './api'

/** How often a plan disinfects. */
export const repeats = [
  { value: 1, text: '每天' },
  { value: 2, text: '每周' },
  { value: 0, text: '不重复' },
]
export const WEEKLY = 2

export const weekdays = '一二三四五六日'
  .split('')
  .map((name, i) => ({ value: String(i + 1), text: '周' + name }))
const nameOf = (day: string) => weekdays.find(({ value }) => value === day)?.text ?? day

export const weekdaysOf = ({ period }: Pick<Plan, 'period'>) =>
  String(period ?? '')
    .split(',')
    .filter(Boolean)

/** "每周一、周三", say. */
export function repeatOf(plan: Pick<Plan, 'planType' | 'period'>) {
  const days = weekdaysOf(plan)
  if (Number(plan.planType) === WEEKLY && days.length < 7) return '每' + days.map(nameOf).join('、')
  return Number(plan.planType) ? '每天' : '不重复'
}

/** The minutes for which a lamp can burn. */
export const durations = Array.from({ length: 31 }, (_, i) => ({
  value: String(30 + i),
  text: `${30 + i}分`,
}))

/** The hours that a lamp can have left: a whole number, written plainly. */
export const isServiceLife = (text: string) => /^(0|[1-9]\d{0,2}|1000)$/.test(text)
