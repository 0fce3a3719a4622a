import { sum, times } from '../../src/services/decimals.ts'
import { byId, type World } from '../api.ts'
import { dayOf, daysAgo, stamp, timeOf } from '../days.ts'
import { acceptancesOf, amountOf, type Acceptance, type AcceptanceItem } from './acceptances.ts'
import { categoriesOf, materialOf, priceOf } from './materials.ts'
import { shopsOf } from './shops.ts'
import { describeStall, stallsOf } from './stalls.ts'
import { supplierOf } from './suppliers.ts'

export interface Warehouse {
  id: number
  shopId: number
  warehouseName: string
  warehouseNo: string
  /** The names of its categories, joined by commas. */
  rawTypeName: string
  /** 1 in use, 0 switched off. */
  status: number
}

/** One quantity of one material in one warehouse. */
export interface StockLine {
  id: number
  shopId: number
  /** The accepted item that it came from; none where it was registered directly. */
  acceptanceDetailId?: number
  rawId: number
  supplierId?: number
  /** What is left, its unit, and the price of a unit; empty if nobody knows it. */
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

/** How far the registration of an acceptance is, besides its lines. */
interface Registration {
  submitted: boolean
  /** The day that it comes into stock, once it was chosen. */
  tempInventoryTime?: string
  updateTime?: string
  inventoryBy?: string
}

export const warehousesOf = (world: World) =>
  world.store.keep('warehouses', (): Warehouse[] =>
    [
      ['蔬菜冷藏间', '01', '蔬菜类,豆制品类,蛋奶类'],
      ['肉类冷冻库', '02', '肉禽类,水产类'],
      ['干货仓库', '03', '粮油类,调味品类'],
      ['周转仓库', 'A4', '蔬菜类,肉禽类,粮油类,调味品类,蛋奶类,豆制品类'],
      ['旧调料间', '05', '调味品类'],
    ].map(([warehouseName, warehouseNo, rawTypeName], i, all) => ({
      id: 401 + i,
      shopId: 1,
      warehouseName,
      warehouseNo,
      rawTypeName,
      status: i === all.length - 1 ? 0 : 1,
    })),
  )

/** The warehouses in use that can take a category. */
export const warehousesFor = (world: World, typeName?: string) =>
  warehousesOf(world).filter(
    ({ status, rawTypeName }) => status === 1 && rawTypeName.split(',').includes(typeName ?? ''),
  )

/** So many days goods of a category keep; nobody writes it down for the others. */
const shelfLives: Record<number, number> = { 1: 9, 2: 12, 3: 4, 4: 360, 5: 540, 6: 30, 7: 6 }

const dayAfter = (time: string, days: number) => {
  const day = timeOf(`${time.slice(0, 10)} 00:00:00`)
  day.setDate(day.getDate() + days)
  return dayOf(day)
}

/** An accepted item as the demo's people register it. */
function register(world: World, id: number, item: AcceptanceItem, time: string): StockLine {
  const material = materialOf(world, item.rawMaterialId)!
  const life = item.id % 29 === 7 ? 0 : shelfLives[material.rawType]
  return {
    id,
    shopId: 1,
    acceptanceDetailId: item.id,
    rawId: item.rawMaterialId,
    supplierId: item.supplierId ?? undefined,
    number: item.number,
    specs: item.specs,
    price: item.price,
    warehouseId: warehousesFor(world, material.rawTypeName)[0].id,
    prodTime: life ? dayAfter(time, -1) : '',
    shelfLifeTime: life ? dayAfter(time, life) : '',
    storageTime: life > 100 ? dayAfter(time, life - 30) : '',
    remark: id % 6 ? '' : '先进先出，靠里侧货架',
    createTime: time,
    status: item.status,
    isSplit: 0,
  }
}

/** What somebody fetched from the market yesterday: it went into stock without an acceptance. */
const bought = (id: number) =>
  [
    { rawId: 1009, supplierId: 301, number: '10.5', specs: '斤', warehouseId: 401 },
    { rawId: 1020, supplierId: 305, number: '3', specs: '袋', warehouseId: 403 },
  ].map((line, i) => ({
    ...line,
    id: id + i,
    shopId: 1,
    price: priceOf(line.rawId),
    prodTime: '',
    shelfLifeTime: dayOf(daysAgo(-60)),
    storageTime: '',
    remark: '',
    createTime: stamp(daysAgo(1, 17, i)),
    status: 1,
    isSplit: 0,
  }))

export const pickingNo = (time: string, id: number) => `CK${time.slice(0, 10).replaceAll('-', '')}${id}`

const daysSince = (day: string) =>
  Math.round((daysAgo(0).getTime() - timeOf(`${day} 00:00:00`).getTime()) / 86_400_000)

interface Stock {
  lines: StockLine[]
  issues: Issue[]
  registrations: Map<number, Registration>
}

/**
 * The stock as it grew out of the acceptances: the latest ones wait to be registered, or are half-way. What had come
 * before was issued to the stalls, but for a few things that somebody forgot.
 */
const seed = (world: World): Stock => {
  const stock: Stock = { lines: [], issues: [], registrations: new Map() }
  const accepted = acceptancesOf(world).filter(({ status }) => status === '1')
  accepted.forEach((acceptance, i) => {
    const fromEnd = accepted.length - i
    if (fromEnd <= 2) return
    const { id, acceptanceDate, items, stallId = 1 + (i % 3) } = acceptance
    const time = `${acceptanceDate} 09:${10 + (i % 40)}:00`
    const registered = fromEnd === 3 ? items.slice(0, Math.ceil(items.length / 2)) : items
    const lines = registered.map((item, k) => register(world, 2001 + stock.lines.length + k, item, time))
    stock.lines.push(...lines)
    stock.registrations.set(id, {
      submitted: fromEnd > 3,
      tempInventoryTime: acceptanceDate,
      updateTime: time,
      inventoryBy: i % 4 ? '周敏' : '陈慧',
    })
    const ago = daysSince(acceptanceDate)
    const gone = acceptance.stallId || ago > 7
    const used = lines.filter(({ id }) => fromEnd > 3 && (gone ? id % 41 !== 4 : id % 3 === 1))
    if (used.length) issue(world, stock, stallId, time, used, gone ? 1 : 2)
  })
  stock.lines.push(...bought(2001 + stock.lines.length))
  // One is being put together this morning.
  const rest = stock.lines.filter((line) => Number(line.number) >= 2 && stateOf(line) === 1).slice(0, 2)
  issue(world, stock, 1, stamp(daysAgo(0, 6, 50)), rest, 2, 0)
  return stock
}

/** Issues lines to a stall: all of each, or a share. */
function issue(
  world: World,
  stock: Stock,
  stallId: number,
  time: string,
  used: StockLine[],
  share: number,
  status = 1,
) {
  const id = 3001 + stock.issues.length
  const stall = byId(stallsOf(world), 'stallId', stallId)!
  const made: Issue = {
    id,
    shopId: 1,
    pickingNo: id % 9 === 5 ? '' : pickingNo(time, id),
    stallId,
    pickingUser: describeStall(world, stall).pickingUserName ?? '',
    status,
    createTime: time,
    updateTime: time,
    pickingSignPicture: status ? '/demo/paper/领料签名.svg' : '',
    pickingPicture: status && id % 4 ? `/demo/goods/${id}-出库原料.svg,/demo/room/${id}-仓库.svg` : '',
    lines: used.map(({ id: inventoryId, number, price, specs }, i) => ({
      id: id * 100 + i,
      inventoryId,
      number: String(Math.ceil(Number(number) / share)),
      price,
      specs,
    })),
  }
  stock.issues.push(made)
  if (status) takeOut(stock.lines, made)
}

/** Takes what an issue holds out of stock. */
export function takeOut(stock: StockLine[], { lines }: Issue) {
  for (const { inventoryId, number } of lines) {
    const line = byId(stock, 'id', inventoryId)!
    line.number = sum([line.number, times(number, -1)])
  }
}

const ledger = (world: World) => world.store.keep('stock', () => seed(world))

/** Every stock line that there ever was, with what is used up or deleted. */
export const allStock = (world: World) => ledger(world).lines
/** What lies in the warehouses. */
export const stockOf = (world: World) =>
  allStock(world).filter(({ number, deleted }) => !deleted && Number(number) > 0)
export const issuesOf = (world: World) => ledger(world).issues

export function registrationOf(world: World, acceptanceId: number) {
  const { registrations } = ledger(world)
  if (!registrations.has(acceptanceId)) registrations.set(acceptanceId, { submitted: false })
  return registrations.get(acceptanceId)!
}

/** The lines that an item was registered into. */
export const partsOf = (world: World, item: AcceptanceItem) =>
  allStock(world).filter(({ acceptanceDetailId }) => acceptanceDetailId === item.id)

/** The last day that a line can be used, if anybody wrote it down. */
export const endOf = ({ shelfLifeTime, storageTime }: StockLine) =>
  [shelfLifeTime, storageTime].filter(Boolean).sort()[0]

/** 1 normal, 2 expired, 3 expiring within three days, 4: nobody knows how long it keeps. */
export function stateOf(line: StockLine) {
  const end = endOf(line)
  if (!end) return 4
  if (end < dayOf(new Date())) return 2
  return end <= dayOf(daysAgo(-3)) ? 3 : 1
}

/** The material, the supplier and the warehouse of a quantity, as every list names them. */
export function describeGoods(world: World, rawId: number, supplierId: unknown, warehouseId?: number) {
  const material = materialOf(world, rawId)!
  return {
    ...material,
    rawRemark: material.remark,
    rawSpecs: material.unit,
    supplierName: supplierOf(world, supplierId)?.supplierName,
    warehouseName: byId(warehousesOf(world), 'id', warehouseId)?.warehouseName,
  }
}

export const describeStock = (world: World, line: StockLine) => ({
  ...describeGoods(world, line.rawId, line.supplierId, line.warehouseId),
  ...line,
  // Some figures come as text, others as numbers.
  number: line.id % 4 ? line.number : Number(line.number),
  rawStatus: line.id % 5 ? stateOf(line) : String(stateOf(line)),
  shopName: shopsOf(world)[0]?.shopName,
})

/** An acceptance's registration as lists show it. */
function describeRegistration(world: World, acceptance: Acceptance) {
  const { id, acceptanceNo, acceptanceDate, items } = acceptance
  const { submitted, ...registration } = registrationOf(world, id)
  const registerNum = items.filter((item) => partsOf(world, item).length).length
  return {
    id,
    acceptanceNo,
    acceptanceTime: acceptanceDate,
    inventoryStatus: submitted ? 2 : registerNum ? 1 : 0,
    ...registration,
    rawTypeNum: new Set(items.map(({ rawMaterialId }) => materialOf(world, rawMaterialId)?.rawType)).size,
    rawNum: items.length,
    registerNum,
    amountTotal: amountOf(items),
  }
}

/** The registrations of all that was accepted. */
export const registrationsOf = (world: World) =>
  acceptancesOf(world)
    .filter(({ status }) => status === '1')
    .map((acceptance) => describeRegistration(world, acceptance))

/** The categories of rows, with the number of rows and what they cost. */
export const countTypes = (
  world: World,
  rows: { rawType?: number; price?: string | number; number?: string | number }[],
) =>
  categoriesOf(world)
    .map(({ id, typeName }) => ({ id, typeName, own: rows.filter(({ rawType }) => rawType === id) }))
    .filter(({ own }) => own.length)
    .map(({ own, ...type }) => ({ ...type, rawMaterialTotal: own.length, amountTotal: amountOf(own) }))
