import { feedbackRiskList, shopPersonnelLegacy, tableList } from '@/features/watch/risks/api'
import * as counts from '@/features/watch/risks/counts'
import {
  acceptanceRisks,
  baseRisks,
  expiringSoon,
  healthArchiveRisks,
  licenceRisks,
  overAgeRisks,
  PREVENTION,
  risk,
  sampleRisks,
  sceneRisks,
  SERIOUS,
  stockRisks,
  supplierContractRisks,
  supplierRisks,
  waiting,
  WARNING,
  warehousingRisks,
  withCounts,
  withRisks,
  type RiskItem,
} from '@/features/watch/risks/risks'
import type { Reply } from '@/services/http'

type Ask<Data> = (shopId: number) => Promise<Reply<Data | null>>
type Count = number | string | null | undefined
export type Change = (list: RiskItem[]) => RiskItem[]

/** The kinds that the list always holds: those of the home tab, and people who stayed behind. */
export const allKinds = () =>
  baseRisks().flatMap((item) =>
    item.dataType === 'stranger'
      ? [item, risk(WARNING, 'personnel_legacy', '人员遗留风险', '有0条人员遗留风险记录待查看', '查看详情')]
      : [item],
  )

async function answerTo<Data>(call: Promise<Reply<Data | null>>) {
  const { code, data } = await call
  if (code !== 200) throw new Error('The back end refused')
  return data ?? null
}

/** Fills in how often a kind occurs. */
const counted =
  <Data>(dataType: string, ask: Ask<Data>, countOf = (data: Data | null) => data as Count) =>
  async (shopId: number): Promise<Change> => {
    const count = countOf(await answerTo(ask(shopId)))
    return (list) => withCounts(list, { [dataType]: count })
  }

/** Adds risks, at the place of their weight or of another one. */
const added =
  <Data>(ask: Ask<Data>, risksOf: (data: Data | null) => RiskItem[], as?: RiskItem['type']) =>
  async (shopId: number): Promise<Change> => {
    const risks = risksOf(await answerTo(ask(shopId)))
    return (list) => withRisks(list, risks, as)
  }

/** The home tab counts these together; here each leads to a page of its own. */
const named =
  <Data>(dataType: string, risksOf: (data: Data) => RiskItem[]) =>
  (data: Data) =>
    risksOf(data).map((item) => ({ ...item, dataType, btnTip: '去处理' }))

const noLicence = {
  title: '门店经营许可证到期/缺失风险',
  tip: '门店经营许可证已到期或缺失，请尽快处理',
}
const storeLicenceRisks = (daysLeft: Count) =>
  licenceRisks(daysLeft).map((item) => (item.type === SERIOUS ? { ...item, ...noLicence } : item))

/** Suppliers' operating licences, with words of their own for a single one. */
const permitRisks = (dataType: Parameters<typeof supplierRisks>[0], count: Count, one: string) =>
  supplierRisks(dataType, count).map((item) => (Number(count) === 1 ? { ...item, tip: one } : item))

type Feedback = Awaited<ReturnType<typeof feedbackRiskList>>['data']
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

/** All that may be a risk, each asked for on its own. Whichever answers first, the list is made in this order. */
export const reads: ((shopId: number) => Promise<Change>)[] = [
  added(counts.spaceList, sceneRisks),
  added(counts.businessRisk, storeLicenceRisks),

  counted('complaint', counts.complaintNum),
  counted('suggestion', counts.adviceNum),
  counted('healthRisk', counts.healthRiskNum),
  counted('healthUpdate', counts.healthUpdateNum),
  counted('staffUpdate', counts.staffhUpdateNum),
  counted('high', counts.highWarnNum),
  counted('noPeople', counts.highWarnNoPeopleNum),
  counted('access', counts.accessNum),
  counted('anti', counts.antiNum),
  counted('ai', counts.aiNum),
  counted('stranger', counts.strangerRisk, (found) => found?.stranger),
  counted('rectify', counts.shopRectify),
  counted('personnel_legacy', shopPersonnelLegacy, (events) => events?.records?.length),
  counted('license', counts.shopLicense, (licence) => licence?.hiatus),
  counted('self_check', counts.selfCheck),

  added(counts.sampleRisk, sampleRisks),
  added(counts.supplierAdvent, (days) => supplierRisks('supplier-advent', expiringSoon(days))),
  added(counts.supplierExpire, (count) => supplierRisks('supplier-expire', count)),
  added(counts.supplierAdventLicense, (days) =>
    permitRisks(
      'supplier-advent-license',
      expiringSoon(days),
      '有1条门店供货商经营许可证临期记录，请尽快处理',
    ),
  ),
  added(counts.supplierExpireLicense, (count) =>
    permitRisks('supplier-expire-license', count, '门店供货商经营许可证缺失/过期，请尽快处理'),
  ),

  // Goods come first, whatever else there is.
  added(counts.rkCheck(1), named('ys_manage', acceptanceRisks), SERIOUS),
  added(counts.rkCheck(2), named('rk_manage', warehousingRisks), SERIOUS),
  added(counts.getInventoryList, named('cc_manage', stockRisks), SERIOUS),

  added(counts.staffOverageRiskPage, named('cl-check', overAgeRisks), PREVENTION),
  added(counts.staffArchivesNoUpdatePage, healthArchiveRisks),
  added(feedbackRiskList, (feedback) => [
    ...overdueRisks(feedback, 1, PREVENTION),
    ...overdueRisks(feedback, 2, WARNING),
    ...overdueRisks(feedback, 3, SERIOUS),
  ]),
  added(tableList, (feedback) => unansweredRisks({ total: feedback?.records?.length })),
  added(counts.supplierList, supplierContractRisks),
]
