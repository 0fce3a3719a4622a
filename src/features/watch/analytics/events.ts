import { chartColors } from '@/ui/charts/chartColors'
import type { AlarmDay } from './api'

interface AiEvent {
  name: string
  /** Its count in the figures of a day. */
  field: Exclude<keyof AlarmDay, 'date'>
  color: string
}

/** What cameras watch for, in the order of a day's figures. */
export const aiEvents: AiEvent[] = [
  { name: '未戴帽子', field: 'uncap', color: chartColors.azure },
  { name: '未戴口罩', field: 'unfacemask', color: chartColors.violet },
  { name: '玩手机', field: 'playPhone', color: chartColors.green },
  { name: '垃圾桶未加盖', field: 'uncover', color: chartColors.orange },
  { name: '未穿工服', field: 'ununiform', color: chartColors.yellow },
  { name: '有害生物', field: 'rats', color: chartColors.red },
  { name: '抽烟检测', field: 'smoke', color: chartColors.blue },
]

export const cameraEventColor = (event: string) => aiEvents.find(({ name }) => name === event)?.color

const keywords = ['帽子', '口罩', '工服', '玩手机', '垃圾桶', '有害生物']

/** The word by which statistics are asked for an event of the customer's own list. */
export const keywordOf = (event: string) => keywords.find((word) => event.includes(word)) ?? event
