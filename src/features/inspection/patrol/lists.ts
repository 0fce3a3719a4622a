import { timeformat } from '@/services/dates'

/** The differences between the lists of a store's patrols on site and by video. */
export interface PatrolListKind {
  checkWay: number
  tabs: { text: string; spotChecks?: boolean }[]
  size: number
  /** Another tab begins without the chosen days. */
  clearsDays: boolean
  /** The first of the days is sent in this field, too. */
  beginTime: boolean
  writeTime: (time: string | undefined) => string | undefined
  event: string
}

export const onSite: PatrolListKind = {
  checkWay: 10,
  tabs: [{ text: '督导巡店' }, { text: '门店自检' }, { text: '任务巡店' }],
  size: 20,
  clearsDays: false,
  beginTime: false,
  writeTime: (time) => time,
  event: 'tool_offline_log_list',
}

export const byVideo: PatrolListKind = {
  checkWay: 20,
  tabs: [{ text: '视频巡检' }, { text: '视频抽检', spotChecks: true }],
  size: 10,
  clearsDays: true,
  beginTime: true,
  writeTime: (time) => timeformat(time, 'YYYY-MM-DD HH:mm:ss'),
  event: 'tool_online_log_list',
}
