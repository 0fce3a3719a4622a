/*
 * Asks the back end for the figures from which one store's risks are made. `reads` hands each call
 * to `counted`, which sets a number on a kind already in the list, or to `added`, which turns the
 * answer into further risks. The answers differ in shape: a bare count, an object with one figure,
 * a page's total or a list, so each needs the matching conversion there.
 */
import { aboutShop } from '@/features/store/shops/api'
import { uRequest } from '@/services/http'
import type { SampleRisk, SceneEvents } from './risks'

// What the home tab counts: its risks, and the list that they lead to.

interface Total {
  /**
   * May come as text; `waiting` turns it into a number and makes no risk of a missing or zero
   * total.
   */
  total?: number | string
}

export const spaceList = aboutShop<SceneEvents[]>('/home/page/iot/device/event/message')
/**
 * Answers with the days that the licence has left. An answer without data is passed on as null,
 * which counts as a missing licence and so as a serious risk.
 */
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
export const strangerRisk = aboutShop<{ stranger?: number | string }>('/home/page/stranger/risk')
export const sampleRisk = aboutShop<SampleRisk[]>('/home/page/pin/sample/risk')
/**
 * The tip of this kind holds no figure, so the count changes only its `num`.
 */
export const shopLicense = aboutShop<{ hiatus?: number | string }>('/home/page/license/risk')
/**
 * One entry for each licence, its days left: of 120, 30 and "5" the two below 90 are counted, and
 * they make one risk.
 */
export const supplierAdvent = aboutShop<(number | string)[]>('/home/page/supplier/advent/risk')
export const supplierExpire = aboutShop('/home/page/supplier/expire/hiatus/risk')
export const supplierAdventLicense = aboutShop<(number | string)[]>('/home/page/supplier/license/advent/risk')
export const supplierExpireLicense = aboutShop('/home/page/supplier/license/expire/hiatus/risk')
export const shopRectify = aboutShop('/home/page/un/handle/rectify/record')
export const selfCheck = aboutShop('/home/page/self/check/table/risk')
/**
 * Takes the event first, so that what it returns needs only the shop, as `added` expects: 1 feeds
 * the acceptance risk, 2 the warehousing one.
 */
export const rkCheck = (event: 1 | 2) => (shopId: number) =>
  uRequest.get<Total | null>('/acceptance/rawInventoryEvent', { shopId, event })
export const getInventoryList = (shopId: number) =>
  uRequest.get<Total | null>('/inventory/inventoryList', { shopId, rawStatus: '2,3,4' })
export const staffOverageRiskPage = aboutShop<Total>('/staff/health/archives/staffOverageRiskPage')
export const staffArchivesNoUpdatePage = aboutShop<Total>('/staff/health/archives/staffArchivesNoUpdatePage')
export const supplierList = (shopId: number) =>
  uRequest.get<Total | null>('/shop/supplier/page', {
    shopId,
    current: 1,
    size: 10000,
    supplierContractRisk: 1,
  })
