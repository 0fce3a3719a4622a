import dayjs from 'dayjs'
import { isSame } from '@/services/codes'
import { rounded } from '@/services/decimals'
import { keysOf } from '@/services/files'
import type { GradeRecord, GradeTopic } from './api'

/** The cards that a topic can carry, as filters offer them. */
export const cards = [
  { type: '3', text: '红', colour: 'var(--serious)', ink: '#fff' },
  { type: '2', text: '黄', colour: '#ffc95e', ink: 'var(--ink)' },
  { type: '4', text: '蓝', colour: 'var(--deep)', ink: '#fff' },
  { type: '1', text: '普', colour: '#cccccc', ink: 'var(--ink)' },
]

type Patrol = Pick<GradeRecord, 'checkWay' | 'checkType'>

const kinds = {
  onSite: ['督导巡店', '门店自检', '任务巡店'],
  video: ['视频巡检', '视频自检'],
}
export const isOnSite = ({ checkWay }: Patrol) => isSame(checkWay, 10)
export const patrolKind = (patrol: Patrol) =>
  kinds[isOnSite(patrol) ? 'onSite' : 'video'][Number(patrol.checkType) - 1] ?? ''

/** "3/5"; "-" stands for a number that the back end didn't send. */
export const outOf = (part: number | undefined, all: number | undefined) => `${part ?? '-'}/${all ?? '-'}`

export const scoreText = (score: number | undefined) => (Number(score) ? rounded(score, 1) : '0')

/** "HH:mm:ss" as minutes and seconds; a patrol can take more than an hour. */
export function durationText(time: string | number | undefined | null) {
  const text = String(time ?? '')
  const [hours, minutes, seconds] = text.split(':')
  return seconds ? `${Number(hours) * 60 + Number(minutes)}:${seconds}`.padStart(5, '0') : text || '-'
}

/** Whether the user has patrolled on site himself: then he sees whether the remarks are complete. */
export const isOwnPatrol = (record: GradeRecord, logType: unknown) =>
  isOnSite(record) && isSame(record.checkType, 1) && Number(logType) === 1
export const remarksOpen = ({ remarkModify }: GradeRecord) => isSame(remarkModify, 0)
/** Remarks may be changed for a day after the patrol. */
export const remarksExpired = ({ gradeEndTime }: GradeRecord) =>
  !dayjs(gradeEndTime).isAfter(dayjs().subtract(1, 'day'))

/** A penalty stands on the item. */
export const isPunished = ({ isExaminePunish }: Pick<GradeTopic, 'isExaminePunish'>) =>
  isSame(isExaminePunish, 1)

/** Photos and videos of a remark, as they are stored; some records have nothing but thumbnails. */
export const remarkFiles = (topic: Pick<GradeTopic, 'remarksImgs' | 'remarksThumbs'>) =>
  keysOf(topic.remarksImgs || topic.remarksThumbs)

/** The small picture of an uploaded photo, where the back end has made one. */
export function smallPicture(key: string, thumbs: string[] | string | null | undefined) {
  const thumb = key.replace(/(\.[^.]*)$/, '_thumb$1')
  return thumbs?.includes(thumb) ? thumb : key
}
