import { shallowReactive } from 'vue'
import { isSame, type Value } from '@/services/codes'
import { noAnswer, type Reply } from '@/services/http'
import { beginReading } from '@/services/page'
import { chosenShop } from '@/services/shop'
import * as counts from './countsApi'
import {
  acceptanceRisks,
  expiringSoon,
  healthArchiveRisks,
  licenceRisks,
  overAgeRisks,
  PREVENTION,
  sampleRisks,
  sceneRisks,
  SERIOUS,
  stockRisks,
  supplierContractRisks,
  supplierRisks,
  warehousingRisks,
  withCounts,
  withRisks,
  type RiskItem,
} from './risks'

// What may be a risk of a store, for the list of risks and for the home tab, which makes the score of it.

type Ask<Data> = (shopId: number) => Promise<Reply<Data | null>>
export type Change = (list: RiskItem[]) => RiskItem[]

/** The back end refused to count: a store may lack a module. */
class Refused extends Error {}
export const refused: Change = (list) => list

/** What a read found; nothing when it got no answer: then it stays open what there is. */
export const find = (read: (shopId: number) => Promise<Change>, shopId: number) =>
  read(shopId).catch((error) => (error instanceof Refused ? refused : noAnswer(error)))

async function answerTo<Data>(call: Promise<Reply<Data | null>>) {
  const { code, data } = await call
  if (code !== 200) throw new Refused()
  return data ?? null
}

/** Fills in how often a kind occurs. */
export const counted =
  <Data>(
    dataType: string,
    ask: Ask<Data>,
    countOf = (data: Data | null) => data as Value | null | undefined,
  ) =>
  async (shopId: number): Promise<Change> => {
    const count = countOf(await answerTo(ask(shopId)))
    return (list) => withCounts(list, { [dataType]: count })
  }

/** Adds risks, at the place of their weight or of another one. */
export const added =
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
const storeLicenceRisks = (daysLeft: Value | null | undefined) =>
  licenceRisks(daysLeft).map((item) => (item.type === SERIOUS ? { ...item, ...noLicence } : item))

/** Suppliers' operating licences, with words of their own for a single one. */
const permitRisks = (
  dataType: Parameters<typeof supplierRisks>[0],
  count: Value | null | undefined,
  one: string,
) => supplierRisks(dataType, count).map((item) => (Number(count) === 1 ? { ...item, tip: one } : item))

export const rectifyRead = counted('rectify', counts.shopRectify)

/**
 * Each is asked for on its own; whichever answers first, the risks stand in this order. Of the first two the home tab
 * wants to know before it asks for the others.
 */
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
  rectifyRead,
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
  added(counts.supplierList, supplierContractRisks),
]

/** What the reads found last, each at its own place, and when they were asked. */
export const latest = shallowReactive({ found: [] as (Change | undefined)[], reading: beginReading() })

/** Takes over what was found of a store, unless the user has gone on to another one. */
export function keepFound(shopId: number, found: (Change | undefined)[]) {
  if (isSame(shopId, chosenShop().shopId)) latest.found = found
}

export const withChanges = (found: (Change | undefined)[], kinds: RiskItem[]) =>
  found.reduce((list, change) => change?.(list) ?? list, kinds)
