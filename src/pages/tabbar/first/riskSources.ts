/*
 * Turns the answers of the counters into changes to the list of risks. A source works in two
 * stages: called with a store's id, it sends its requests side by side, and once all have answered
 * it resolves to a function that takes a list and returns the changed one. The caller so decides
 * when a change is applied, and to which list. The further sources are built anew at each call of
 * their factory, which lets records that were already asked for take the place of a second
 * request.
 */
import * as counts from '@/features/watch/risks/counts'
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
} from '@/features/watch/risks/risks'
import type { Reply } from '@/services/http'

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
  // The async wrapper makes each call of the source ask again; nothing is remembered between
  // calls.
  return async (shopId) => {
    // Promise.all keeps the order of the asks, so the replies match the parameters of change
    // whichever comes first. A single rejected call rejects the whole source, and no change is
    // made from half of the answers.
    const replies = await Promise.all(asks.map((ask) => ask(shopId)))
    // Keeps three cases apart: a refusal becomes undefined, a 200 without data null, and other
    // data passes as it is, 0 included. Replies of 200 with 3, 500, and 200 without data give 3,
    // undefined and null. A change that reads a field of its value must therefore allow for both
    // empty cases, as found?.stranger does.
    const values = replies.map(({ code, data }) => (code === 200 ? (data ?? null) : undefined))
    // The list comes in as a parameter and isn't held from the time of asking, so a change fits
    // the list as it is when applied. The cast is needed because map loses the type that belongs
    // to each place.
    return (list) => change(list, ...(values as { [Index in keyof Data]: Read<Data[Index]> }))
  }
}

/** What the analysis starts with. */
export const firstRisks = together([counts.spaceList, counts.businessRisk], (list, scenes, daysLeft) =>
  withRisks(list, [...sceneRisks(scenes), ...licenceRisks(daysLeft)]),
)

/** All others. The records to rectify may have been asked for already. */
export const furtherRisks = (rectifyRecords?: ReturnType<typeof counts.shopRectify>): RiskSource[] => [
  together([counts.complaintNum, counts.adviceNum], (list, complaint, suggestion) =>
    withCounts(list, { complaint, suggestion }),
  ),
  together(
    [counts.healthRiskNum, counts.healthUpdateNum, counts.staffhUpdateNum],
    (list, healthRisk, healthUpdate, staffUpdate) =>
      withCounts(list, { healthRisk, healthUpdate, staffUpdate }),
  ),
  together([counts.highWarnNum, counts.highWarnNoPeopleNum], (list, high, noPeople) =>
    withCounts(list, { high, noPeople }),
  ),
  together([counts.accessNum, counts.antiNum], (list, access, anti) => withCounts(list, { access, anti })),
  together([counts.aiNum], (list, ai) => withCounts(list, { ai })),
  together([counts.strangerRisk], (list, found) => withCounts(list, { stranger: found?.stranger })),
  together([(shopId) => rectifyRecords ?? counts.shopRectify(shopId)], (list, rectify) =>
    withCounts(list, { rectify }),
  ),
  together([counts.sampleRisk], (list, samples) => withRisks(list, sampleRisks(samples))),
  together(
    [
      counts.shopLicense,
      counts.supplierAdvent,
      counts.supplierAdventLicense,
      counts.supplierExpire,
      counts.supplierExpireLicense,
    ],
    (list, licence, advent, adventLicense, expire, expireLicense) =>
      withRisks(withCounts(list, { license: licence?.hiatus ?? 0 }), [
        ...supplierRisks('supplier-advent', expiringSoon(advent)),
        ...supplierRisks('supplier-expire', expire),
        ...supplierRisks('supplier-advent-license', expiringSoon(adventLicense)),
        ...supplierRisks('supplier-expire-license', expireLicense),
      ]),
  ),
  together([counts.selfCheck], (list, self_check) => withCounts(list, { self_check })),
  together(
    [counts.rkCheck(1), counts.rkCheck(2), counts.getInventoryList],
    (list, acceptance, warehousing, stock) =>
      withRisks(list, [
        ...acceptanceRisks(acceptance),
        ...warehousingRisks(warehousing),
        ...stockRisks(stock),
      ]),
  ),
  together([counts.staffOverageRiskPage, counts.staffArchivesNoUpdatePage], (list, overAge, archives) =>
    withRisks(list, [...overAgeRisks(overAge), ...healthArchiveRisks(archives)]),
  ),
  together([counts.supplierList], (list, suppliers) => withRisks(list, supplierContractRisks(suppliers))),
]
