import { isSame } from '@/services/codes'
import { writeDay } from '@/services/dates'
import { choiceOf, type Choice } from '@/ui/forms/choices'
import type { RectifyQuery, RectifyRecord } from './api'
import { isCurrent, type RectifyDraft } from './drafts'
import { finishedCount } from './topics'

/** Stands for the records that the store has begun to answer, which only their drafts know. */
export const IN_PROGRESS = '-1'

/** How far a record is while the store works on it. */
export const storeStates: Choice<string>[] = [
  { value: '00', text: '待整改' },
  { value: IN_PROGRESS, text: '整改中' },
  { value: '11', text: '重新整改' },
]
/** The states after the store has submitted its answers, or can't any more. */
export const reviewStates: Choice<string>[] = [
  { value: '10', text: '待审核' },
  { value: '30', text: '整改成功' },
  { value: '20', text: '次数超限' },
  { value: '21', text: '整改超时' },
]
const states = [...storeStates, ...reviewStates]

const isBegun = ({ rectifyList }: RectifyDraft) => rectifyList?.length > 0
/** The state of a record and how many of its problems are finished, with what the store has answered since. */
export function progressOf(record: RectifyRecord, drafts: RectifyDraft[]) {
  const draft = drafts.find((one) => isSame(one.id, record.rectifyRecordId) && isCurrent(one, record))
  return {
    state: choiceOf(states, draft && isBegun(draft) ? IN_PROGRESS : record.verifiedStatus) ?? states[0],
    // Also without new answers the number may differ: the store may have taken one back.
    finished: finishedCount(record, draft?.tableList ?? [], draft?.rectifyList),
  }
}

/** The records in progress that fit the filter, newest first. */
export function recordsBegun(
  drafts: RectifyDraft[],
  { checkType, beginTime, endTime }: Pick<RectifyQuery, 'checkType' | 'beginTime' | 'endTime'>,
) {
  const fits = (record: RectifyRecord) => {
    const day = writeDay(record.checkTime, 'YYYY.MM.DD')
    return (
      (!checkType || Number(record.checkWay) + Number(record.checkType) === checkType) &&
      (!beginTime || day >= beginTime) &&
      (!endTime || day <= endTime)
    )
  }
  return drafts
    .filter(isBegun)
    .map(({ info }) => info)
    .filter(fits)
    .sort((one, other) => (other.checkTime ?? '').localeCompare(one.checkTime ?? ''))
}
