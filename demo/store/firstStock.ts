import { byId, numberOf, type World } from '../api.ts'
import { dayOf, daysAgo, pastTime, stamp, timeOf } from '../days.ts'
import { acceptancesOf, type AcceptanceItem } from './acceptances.ts'
import { materialOf, priceOf } from './materials.ts'
import { nameOf } from './staff.ts'
import { allStalls, describeStall } from './stalls.ts'
import { pickingNo, stateOf, takeOut, type Issue, type StockLine } from './stockLines.ts'
import { warehousesFor } from './warehouses.ts'

/** How far the registration of an acceptance is, besides its lines. */
interface Registration {
  submitted: boolean
  /** The day that it comes into stock, once it was chosen. */
  tempInventoryTime?: string
  updateTime?: string
  inventoryBy?: string
}

interface Stock {
  lines: StockLine[]
  issues: Issue[]
  registrations: Map<number, Registration>
}

/**
 * The stock as it grew out of the acceptances: the latest ones wait to be registered, or are half-way. Earlier
 * goods were issued to the stalls, except for a few that were forgotten.
 */
export const firstStock = (world: World): Stock => {
  const stock: Stock = { lines: [], issues: [], registrations: new Map() }
  const accepted = acceptancesOf(world).filter(({ status }) => status === '1')
  accepted.forEach((acceptance, i) => {
    const newerOnes = accepted.length - 1 - i
    if (newerOnes < 2) return
    const isHalfWay = newerOnes === 2
    const { id, acceptanceDate, items, stallId = world.id(1 + (i % 3)) } = acceptance
    const time = `${acceptanceDate} 09:${10 + (i % 40)}:00`
    const registered = isHalfWay ? items.slice(0, Math.ceil(items.length / 2)) : items
    const lines = registered.map((item, k) => register(world, 2001 + stock.lines.length + k, item, time))
    stock.lines.push(...lines)
    stock.registrations.set(id, {
      submitted: !isHalfWay,
      tempInventoryTime: acceptanceDate,
      updateTime: time,
      inventoryBy: nameOf(world, i % 4 ? '周敏' : '陈慧'),
    })
    if (isHalfWay) return
    const isGone = acceptance.stallId || daysSince(acceptanceDate) > 7
    const used = lines.filter(({ id }) => (isGone ? id % 41 !== 4 : id % 3 === 1))
    if (used.length) issue(world, stock, { stallId, time, used, share: isGone ? 1 : 2 })
  })
  stock.lines.push(...bought(world, 2001 + stock.lines.length))
  // One issue is still being prepared this morning.
  const rest = stock.lines.filter((line) => Number(line.number) >= 2 && stateOf(line) === 1).slice(0, 2)
  issue(world, stock, {
    stallId: world.id(1),
    time: stamp(pastTime(0, 6, 50)),
    used: rest,
    share: 2,
    status: 0,
  })
  return stock
}

/** How many days the goods of a category keep; for other categories that isn't recorded. */
const shelfLives: Record<number, number> = { 1: 9, 2: 12, 3: 4, 4: 360, 5: 540, 6: 30, 7: 6 }

const dayAfter = (time: string, days: number) => {
  const day = timeOf(time.slice(0, 10))
  day.setDate(day.getDate() + days)
  return dayOf(day)
}

/** An accepted item as the demo's people register it. */
function register(world: World, id: number, item: AcceptanceItem, time: string): StockLine {
  const material = materialOf(world, item.rawMaterialId)!
  const life = item.id % 29 === 7 ? 0 : shelfLives[numberOf(material.rawType)]
  return {
    id: world.id(id),
    shopId: world.shopId,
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
const bought = (world: World, id: number) =>
  [
    { rawId: 1009, supplierId: 301, number: '10.5', specs: '斤', warehouseId: 401 },
    { rawId: 1020, supplierId: 305, number: '3', specs: '袋', warehouseId: 403 },
  ].map((line, i) => ({
    ...line,
    rawId: world.id(line.rawId),
    supplierId: world.id(line.supplierId),
    warehouseId: world.id(line.warehouseId),
    id: world.id(id + i),
    shopId: world.shopId,
    price: priceOf(line.rawId),
    prodTime: '',
    shelfLifeTime: dayOf(daysAgo(-60)),
    storageTime: '',
    remark: '',
    createTime: stamp(daysAgo(1, 17, i)),
    status: 1,
    isSplit: 0,
  }))

const daysSince = (day: string) => Math.round((daysAgo(0).getTime() - timeOf(day).getTime()) / 86_400_000)

interface Issuing {
  stallId: number
  time: string
  used: StockLine[]
  /** 1 takes all of each line, 2 half of it. */
  share: number
  status?: number
}

/** Issues lines to a stall. */
function issue(world: World, stock: Stock, { stallId, time, used, share, status = 1 }: Issuing) {
  const id = 3001 + stock.issues.length
  const stall = byId(allStalls(world), 'stallId', stallId)!
  const made: Issue = {
    id: world.id(id),
    shopId: world.shopId,
    pickingNo: id % 9 === 5 ? '' : pickingNo(time, id),
    stallId,
    pickingUser: describeStall(world, stall).pickingUserName ?? '',
    status,
    createTime: time,
    updateTime: time,
    pickingSignPicture: status ? '/demo/paper/领料签名.svg' : '',
    pickingPicture: status && id % 4 ? `/demo/goods/${id}-出库原料.svg,/demo/room/${id}-仓库.svg` : '',
    lines: used.map(({ id: inventoryId, number, price, specs }, i) => ({
      id: world.id(id * 100 + i),
      inventoryId,
      number: String(Math.ceil(Number(number) / share)),
      price,
      specs,
    })),
  }
  stock.issues.push(made)
  if (status) takeOut(stock.lines, made)
}
