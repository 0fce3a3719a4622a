/*
 * Holds the options of four register filters and checks a typed age range, giving back the message
 * for the first fault found, or undefined when the range will do.
 */
import type { NumberRange } from '@/ui/filters/NumberRangeFilter.vue'

/** The choices of the register's filters. */
export const staffStates = [
  { text: '启用', value: 1 },
  { text: '停用', value: 0 },
]
export const faceStates = [
  { text: '已上传', value: 1 },
  { text: '未上传', value: 0 },
]
export const certificateStates = [
  { text: '正常', value: 2 },
  { text: '缺失', value: 3 },
  { text: '临期', value: 1 },
  { text: '过期', value: 0 },
]
export const ageStates = [
  { text: '适龄', value: 0 },
  { text: '大龄', value: 1 },
  { text: '超龄', value: 2 },
]

/**
 * No sign, decimals or leading zeros: '0' and '18' pass, '018' doesn't.
 */
const isWhole = (age: string) => /^(0|[1-9]\d*)$/.test(age)
/** What is wrong with a range of ages. */
export function ageFaultOf({ least, most }: NumberRange) {
  if (!least) return '请输入年龄范围较小值'
  if (!isWhole(least)) return '年龄范围只能输入≥0的整数'
  if (!most) return '请输入年龄范围较大值'
  if (!isWhole(most)) return '年龄范围只能输入≥0的整数'
  // Compared as numbers, since as text '9' would come after '10'.
  if (Number(least) > Number(most)) return '小值不能大于大值'
}
