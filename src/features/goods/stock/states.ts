import type { Choice } from '@/ui/forms/choices'

/** The states of what lies in stock. */
export const stockStates: Choice<string>[] = [
  { value: '1', text: '正常' },
  { value: '2', text: '过期' },
  { value: '3', text: '临期' },
  { value: '4', text: '缺失' },
]

/** All states in which somebody has to look after it, as filters send them. */
export const ABNORMAL = ['2', '3', '4']
