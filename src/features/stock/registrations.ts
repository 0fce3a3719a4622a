import type { Choice } from '@/ui/choices'
import type { Tone } from '@/ui/StatusTag.vue'

/** How far the registration of a delivery is. */
export const registrationStates: (Choice<string> & { tone: Tone })[] = [
  { value: '0', text: '待入库', tone: 'warning' },
  { value: '1', text: '进行中', tone: 'deep' },
  { value: '2', text: '已入库', tone: 'neutral' },
]

/** The states in which somebody still has to register goods, as filters send them. */
export const UNFINISHED = '0,1'
