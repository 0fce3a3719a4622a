/*
 * Adds to the shared risks those that this list alone collects. Each entry of `ownReads` joins a
 * request to a function that makes counts of its reply. Overdue feedback comes in one reply and is
 * split by grade into three risks, while unanswered feedback is a request of its own.
 */
import { feedbackRiskList, shopPersonnelLegacy, tableList } from '@/features/watch/risks/api'
import { added, counted } from '@/features/watch/risks/reads'
import {
  baseRisks,
  PREVENTION,
  risk,
  SERIOUS,
  waiting,
  WARNING,
  type RiskItem,
} from '@/features/watch/risks/risks'

// What the list tells besides the risks that the home tab counts: people who stayed behind, and diners' feedback.

export const allKinds = () =>
  baseRisks().flatMap((item) =>
    item.dataType === 'stranger'
      ? [item, risk(WARNING, 'personnel_legacy', '人员遗留风险', '有0条人员遗留风险记录待查看', '查看详情')]
      : [item],
  )

type Feedback = Awaited<ReturnType<typeof feedbackRiskList>>['data']
/**
 * Counts the records of one grade: grades 1, '2' and 2 give a total of 2 for grade 2. A reply
 * without records gives undefined, not 0.
 */
function overdueRisks(feedback: Feedback, grade: number, type: RiskItem['type']) {
  const overdue = feedback?.records?.filter(({ eventGrade }) => Number(eventGrade) === grade)
  const tip = '0条客户反馈已超时，请尽快处理'
  return waiting(type, 'fkwcl', '客户反馈超时风险', tip, '去处理')({ total: overdue?.length })
}
const unansweredRisks = waiting(
  PREVENTION,
  'fkwhf',
  '客户反馈即时处理',
  '0条客户反馈未回复，请尽快处理',
  '去处理',
)

/**
 * Counts are taken from the records in the reply, not from a total that it may name.
 */
export const ownReads = [
  counted('personnel_legacy', shopPersonnelLegacy, (events) => events?.records?.length),
  added(feedbackRiskList, (feedback) => [
    ...overdueRisks(feedback, 1, PREVENTION),
    ...overdueRisks(feedback, 2, WARNING),
    ...overdueRisks(feedback, 3, SERIOUS),
  ]),
  added(tableList, (feedback) => unansweredRisks({ total: feedback?.records?.length })),
]
