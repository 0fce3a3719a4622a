import { sum, times } from '../../src/services/decimals.ts'
import { byId } from '../api.ts'
import { dayOf, daysAgo } from '../days.ts'

/** One quantity of one material in one warehouse. */
export interface StockLine {
  id: number
  shopId: number
  /** The accepted item that it came from; undefined if it was registered without an acceptance. */
  acceptanceDetailId?: number
  rawId: number
  supplierId?: number
  /** The quantity that is left, its unit, and the price of a unit, which may be empty. */
  number: string
  specs: string
  price: string
  warehouseId: number
  /** "YYYY-MM-DD", or empty. */
  prodTime: string
  shelfLifeTime: string
  storageTime: string
  remark: string
  createTime: string
  /** 2: accepted with something wrong. */
  status: number
  isSplit: number
  /** It was taken out of stock by hand. Issues that it went into still show it. */
  deleted?: boolean
}

export interface IssueLine {
  id: number
  inventoryId: number
  number: string
  price: string
  specs: string
}

/** What a stall gets out of stock on a day. */
export interface Issue {
  id: number
  shopId: number
  pickingNo: string
  stallId?: number
  pickingUser: string
  /** 0 not yet issued, 1 issued: only then its lines are gone from stock. */
  status: number
  createTime: string
  updateTime: string
  /** Object keys; those of the photos joined by commas. */
  pickingSignPicture: string
  pickingPicture: string
  lines: IssueLine[]
}

/** The last day that a line can be used, if anybody wrote it down. */
export const endOf = ({ shelfLifeTime, storageTime }: StockLine) =>
  [shelfLifeTime, storageTime].filter(Boolean).sort()[0]

/** 1 normal, 2 expired, 3 expiring within three days, 4 without a known end. */
export function stateOf(line: StockLine) {
  const end = endOf(line)
  if (!end) return 4
  if (end < dayOf(new Date())) return 2
  return end <= dayOf(daysAgo(-3)) ? 3 : 1
}

export const pickingNo = (time: string, id: number) => `CK${time.slice(0, 10).replaceAll('-', '')}${id}`

/** Takes the lines of an issue out of stock. */
export function takeOut(stock: StockLine[], { lines }: Issue) {
  for (const { inventoryId, number } of lines) {
    const line = byId(stock, 'id', inventoryId)!
    line.number = sum([line.number, times(number, -1)])
  }
}
