import type { Choice } from '@/ui/choices'
import type { Tone } from '@/ui/StatusTag.vue'

/** The states of what lies in stock. */
export const stockStates: (Choice<string> & { tone: Tone })[] = [
  { value: '1', text: '正常', tone: 'fine' },
  { value: '2', text: '过期', tone: 'serious' },
  { value: '3', text: '临期', tone: 'warning' },
  { value: '4', text: '缺失', tone: 'neutral' },
]

/** All states in which somebody has to look after it, as filters send them. */
export const ABNORMAL = ['2', '3', '4']
