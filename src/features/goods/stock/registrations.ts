import type { Choice } from '@/ui/forms/choices'

/** How far the registration of a delivery is. */
export const registrationStates: Choice<string>[] = [
  { value: '0', text: '待入库' },
  { value: '1', text: '进行中' },
  { value: '2', text: '已入库' },
]

/** The states in which somebody still has to register goods, as filters send them. */
export const UNFINISHED = '0,1'
