import dayjs from 'dayjs'
import { isSame } from '@/services/codes'
import { timeformat } from '@/services/dates'
import { parseJson } from '@/services/json'
import { storageItem } from '@/services/storage'
import type { JournalRecord } from './api'

/** The filter of the lists of journals, which has a page of its own. Empty fields don't filter. */
export interface JournalFilter {
  templateId?: number | string
  beginTime?: string
  endTime?: string
}
export const journalFilter = storageItem<JournalFilter>('params')

/** The user goes from one review to the next: the list then shows the journals that are left to review. */
export const reviewing = storageItem<boolean>('check-flag')

const isToday = (time: string) => dayjs(time).isSame(dayjs(), 'day')

/** Today's times without their day, others as they came. */
export function momentOf(time: string | undefined) {
  if (!time) return '--'
  return isToday(time) ? dayjs(time).format('今天 HH:mm:ss') : time
}

/** In words, without seconds; the year stands there when it isn't this one. */
export const dayAndTime = (time: string | undefined) =>
  timeformat(time, `${dayjs(time).isSame(dayjs(), 'year') ? '' : 'YYYY年'}M月D日 HH:mm`)

/** The same, but with "今天" for today. */
export const spokenMoment = (time: string | undefined) =>
  time && isToday(time) ? dayjs(time).format('今天HH:mm') : dayAndTime(time)

export const needsReview = ({ needVerify }: JournalRecord) => isSame(needVerify, 1)
export const isReviewed = (journal: JournalRecord) =>
  needsReview(journal) && [1, 2].includes(Number(journal.verifyStatus))

type Id = JournalRecord['logRecordId']

/** The ids of a list's journals, for the page of one of them. */
export const joinIds = (journals: JournalRecord[]) =>
  JSON.stringify(journals.map(({ logRecordId }) => logRecordId))

export function readIds(text: string | undefined) {
  const ids = parseJson<Id[] | undefined>(text, undefined)
  return Array.isArray(ids) ? ids : []
}

/** The journal after this one, or the first if this one isn't among them. */
export const idAfter = (ids: Id[], id: Id): Id | undefined => ids[ids.map(String).lastIndexOf(String(id)) + 1]
