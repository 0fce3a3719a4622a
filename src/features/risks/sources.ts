/*
 * Asks the back end for a store's risks and turns the answers into changes to the list of risks.
 * Each request takes the store's id; together bundles requests whose answers must arrive before
 * the list changes. A bundle yields a function from the old list to the new one, so the caller
 * decides when and to which list it is applied. The first bundle covers the scenes and licences,
 * the further ones everything else.
 */
import { aboutShop } from '@/features/shops/api'
import { uRequest, type Reply } from '@/services/http'
import {
  acceptanceRisks,
  expiringSoon,
  healthArchiveRisks,
  licenceRisks,
  overAgeRisks,
  sampleRisks,
  sceneRisks,
  stockRisks,
  supplierContractRisks,
  supplierRisks,
  warehousingRisks,
  withCounts,
  withRisks,
  type Read,
  type RiskItem,
  type SampleRisk,
  type SceneEvents,
} from './risks'

/**
 * Of a paged reply only the total is typed here, and it may be a number or text.
 */
interface Total {
  total?: number | string
}

/**
 * Each of these is a function of the store's id, so nothing is requested until a source runs.
 */
export const spaceList = aboutShop<SceneEvents[]>('/home/page/iot/device/event/message')
export const businessRisk = aboutShop('/home/page/business/risk')
export const complaintNum = aboutShop('/home/page/shop/complaint')
export const adviceNum = aboutShop('/home/page/shop/advice')
export const healthRiskNum = aboutShop('/home/page/health/risk')
export const healthUpdateNum = aboutShop('/home/page/health/update/risk')
export const staffhUpdateNum = aboutShop('/home/page/health/face/update/message')
export const highWarnNum = aboutShop('/home/page/high/temperature/warn/message')
export const highWarnNoPeopleNum = aboutShop('/home/page/high/temperature/no/people/message')
export const accessNum = aboutShop('/home/page/access/temp/high/message')
export const antiNum = aboutShop('/home/page/anti/temp/high/message')
export const aiNum = aboutShop('/home/page/ai/action/check/message')
/**
 * The count sits inside an object here, so furtherRisks takes it out before it goes to withCounts.
 */
export const strangerRisk = aboutShop<{ stranger?: number | string }>('/home/page/stranger/risk')
export const sampleRisk = aboutShop<SampleRisk[]>('/home/page/pin/sample/risk')
/**
 * Without an answer, or without this field, furtherRisks counts 0 licences.
 */
export const shopLicense = aboutShop<{ hiatus?: number | string }>('/home/page/license/risk')
/**
 * A list, unlike the answer for expired suppliers: it goes through expiringSoon before
 * supplierRisks gets it.
 */
export const supplierAdvent = aboutShop<(number | string)[]>('/home/page/supplier/advent/risk')
export const supplierExpire = aboutShop('/home/page/supplier/expire/hiatus/risk')
export const supplierAdventLicense = aboutShop<(number | string)[]>('/home/page/supplier/license/advent/risk')
export const supplierExpireLicense = aboutShop('/home/page/supplier/license/expire/hiatus/risk')
/**
 * Its promise can be handed to furtherRisks, which then doesn't ask again. The store's id isn't
 * used in that case, so the promise must belong to the same store, and if it rejects, that source
 * rejects too.
 */
export const shopRectify = aboutShop('/home/page/un/handle/rectify/record')
export const selfCheck = aboutShop('/home/page/self/check/table/risk')
/**
 * Takes the event first and the store later, so that rkCheck(1) and rkCheck(2) fit among the
 * requests of together, which passes only the store's id. The first answer feeds the acceptance
 * risks, the second the warehousing risks.
 */
export const rkCheck = (event: 1 | 2) => (shopId: number) =>
  uRequest.get<Total | null>('/acceptance/rawInventoryEvent', { shopId, event })
/**
 * Asks for three raw statuses in one request, as text joined by commas.
 */
export const getInventoryList = (shopId: number) =>
  uRequest.get<Total | null>('/inventory/inventoryList', { shopId, rawStatus: '2,3,4' })
export const staffOverageRiskPage = aboutShop<Total>('/staff/health/archives/staffOverageRiskPage')
export const staffArchivesNoUpdatePage = aboutShop<Total>('/staff/health/archives/staffArchivesNoUpdatePage')
/**
 * Asks for a single page of up to 10000 suppliers, limited by the contract risk flag.
 */
export const supplierList = (shopId: number) =>
  uRequest.get<Total | null>('/shop/supplier/page', {
    shopId,
    current: 1,
    size: 10000,
    supplierContractRisk: 1,
  })

/** Asks the back end and tells how the answers change the list of risks; rejects when one was lost on the way. */
export type RiskSource = (shopId: number) => Promise<(list: RiskItem[]) => RiskItem[]>

/**
 * Counters that change the list together, once all have been answered. One that the back end refuses, for a store
 * without that module, say, counts nothing.
 */
function together<Data extends unknown[]>(
  asks: { [Index in keyof Data]: (shopId: number) => Promise<Reply<Data[Index] | null>> },
  change: (list: RiskItem[], ...values: { [Index in keyof Data]: Read<Data[Index]> }) => RiskItem[],
): RiskSource {
  return async (shopId) => {
    // All requests start at once. If one rejects, the whole source rejects and the list gets no
    // change from it, not even from the answers that did arrive.
    const replies = await Promise.all(asks.map((ask) => ask(shopId)))
    // Keeps three cases apart: the data of a good answer, null for a good answer without data, and
    // undefined for a refused one. Codes 200 with 5, 200 with nothing and 500 give 5, null and
    // undefined.
    const values = replies.map(({ code, data }) => (code === 200 ? (data ?? null) : undefined))
    // The values stand in the order of the requests, whichever was answered first, so they match
    // the parameters of change. The cast is needed because map loses the type of each position.
    // The list comes in only now, so changes made by other sources meanwhile are kept if the
    // caller passes the current one.
    return (list) => change(list, ...(values as { [Index in keyof Data]: Read<Data[Index]> }))
  }
}

/** What the analysis starts with. */
export const firstRisks = together([spaceList, businessRisk], (list, scenes, daysLeft) =>
  withRisks(list, [...sceneRisks(scenes), ...licenceRisks(daysLeft)]),
)

/** All others. The records to rectify may have been asked for already. */
export const furtherRisks = (rectifyRecords?: ReturnType<typeof shopRectify>): RiskSource[] => [
  together([complaintNum, adviceNum], (list, complaint, suggestion) =>
    withCounts(list, { complaint, suggestion }),
  ),
  together([healthRiskNum, healthUpdateNum, staffhUpdateNum], (list, healthRisk, healthUpdate, staffUpdate) =>
    withCounts(list, { healthRisk, healthUpdate, staffUpdate }),
  ),
  together([highWarnNum, highWarnNoPeopleNum], (list, high, noPeople) =>
    withCounts(list, { high, noPeople }),
  ),
  together([accessNum, antiNum], (list, access, anti) => withCounts(list, { access, anti })),
  together([aiNum], (list, ai) => withCounts(list, { ai })),
  together([strangerRisk], (list, found) => withCounts(list, { stranger: found?.stranger })),
  together([(shopId) => rectifyRecords ?? shopRectify(shopId)], (list, rectify) =>
    withCounts(list, { rectify }),
  ),
  together([sampleRisk], (list, samples) => withRisks(list, sampleRisks(samples))),
  together(
    [shopLicense, supplierAdvent, supplierAdventLicense, supplierExpire, supplierExpireLicense],
    (list, licence, advent, adventLicense, expire, expireLicense) =>
      withRisks(withCounts(list, { license: licence?.hiatus ?? 0 }), [
        ...supplierRisks('supplier-advent', expiringSoon(advent)),
        ...supplierRisks('supplier-expire', expire),
        ...supplierRisks('supplier-advent-license', expiringSoon(adventLicense)),
        ...supplierRisks('supplier-expire-license', expireLicense),
      ]),
  ),
  together([selfCheck], (list, self_check) => withCounts(list, { self_check })),
  together([rkCheck(1), rkCheck(2), getInventoryList], (list, acceptance, warehousing, stock) =>
    withRisks(list, [...acceptanceRisks(acceptance), ...warehousingRisks(warehousing), ...stockRisks(stock)]),
  ),
  together([staffOverageRiskPage, staffArchivesNoUpdatePage], (list, overAge, archives) =>
    withRisks(list, [...overAgeRisks(overAge), ...healthArchiveRisks(archives)]),
  ),
  together([supplierList], (list, suppliers) => withRisks(list, supplierContractRisks(suppliers))),
]
