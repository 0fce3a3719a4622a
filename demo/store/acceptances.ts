import { money, sum, times } from '../../src/services/decimals.ts'
import { byId, type World } from '../api.ts'
import { daysAgo, pastTime, stamp, timeOf } from '../days.ts'
import { declarationsOf, type Declaration, type DeclarationLine } from './declarations.ts'
import { materialOf, materialsOf, priceOf } from './materials.ts'
import { nameOf } from './staff.ts'
import { allStalls } from './stalls.ts'
import { suppliersFor } from './suppliers.ts'

/** One material of an acceptance. */
export interface AcceptanceItem {
  id: number
  rawMaterialId: number
  /** What was declared; empty without a declaration. */
  oldNumber: string
  oldSpecs: string
  oldSupplierId: number | null
  oldSupplierName: string
  /** What came. */
  supplierId: number | null
  supplierName: string
  number: string
  specs: string
  price: string
  /** What was wrong with it. */
  exceptionalReason: string
  exceptionalPicture: string
  /** 0 waiting, 1 accepted, 2 accepted with something wrong. */
  status: number
  createTime: string
  createBy: string
  /** Empty until it is accepted. */
  updateTime: string
  updateBy: string
}

export interface Acceptance {
  id: number
  shopId: number
  acceptanceNo: string
  /** "YYYY-MM-DD" */
  acceptanceDate: string
  /** "0" in progress, "1" accepted, "2" under review. */
  status: string
  /** 1 of the canteen, 2 of a stall. */
  acceptanceType: number
  /** The declaration that it started from. */
  declarationId?: number
  stallId?: number
  createTime: string
  createBy: string
  updateTime: string
  updateBy: string
  items: AcceptanceItem[]
  /** The files of each group, which is what one supplier delivers of one category. */
  files: Record<string, GroupFiles>
}

/** Object keys, joined by commas. */
interface GroupFiles {
  acceptancePictures: string
  requestTiticks: string
}

export const isWaiting = ({ status }: AcceptanceItem) => status === 0

/** An item of a declared line, or of a material that nobody declared. It waits to be accepted. */
export const newItem = (id: number, source: DeclarationLine | number, time: string, person: string) => {
  const line = typeof source === 'number' ? undefined : source
  return {
    id,
    rawMaterialId: line?.rawMaterialId ?? (source as number),
    oldNumber: line?.number ?? '',
    oldSpecs: line?.specs ?? '',
    oldSupplierId: line?.supplierId ?? null,
    oldSupplierName: line?.supplierName ?? '',
    supplierId: null,
    supplierName: '',
    number: '',
    specs: '',
    price: '',
    exceptionalReason: '',
    exceptionalPicture: '',
    status: 0,
    createTime: time,
    createBy: person,
    updateTime: '',
    updateBy: '',
  } as AcceptanceItem
}

export const groupKey = (rawType: unknown, supplierId: unknown) => `${rawType} ${supplierId}`

/** Until an item is accepted, it belongs to the supplier who was to deliver it. */
export const delivererOf = (item: AcceptanceItem) =>
  item.supplierId ?? (isWaiting(item) ? item.oldSupplierId : null)

export const groupOf = (world: World, item: AcceptanceItem) =>
  groupKey(materialOf(world, item.rawMaterialId)?.rawType, delivererOf(item))

/** What rows cost together, in yuan. */
export const amountOf = (rows: { price?: string | number | null; number?: string | number | null }[]) =>
  money(sum(rows.map(({ price, number }) => money(times(price, number)))))!

const troubles = [
  '外包装破损，箱内有渗水',
  '约三斤发黄变软，已当场退回',
  '中心温度高于0℃，不符合冷冻要求',
  '数量与配送单不符',
]

/** Accepts a waiting item as the demo's people do: as declared, now and then with something wrong. */
function accept(world: World, item: AcceptanceItem, time: string, person: string) {
  const material = materialOf(world, item.rawMaterialId)!
  const [supplier] = suppliersFor(world, material.id)
  const trouble = item.id % 17 === 5 ? troubles[item.id % troubles.length] : ''
  Object.assign(item, {
    supplierId: item.oldSupplierId ?? supplier?.supplierId,
    supplierName: item.oldSupplierName || supplier?.supplierName,
    number: item.oldNumber || String(2 + (item.id % 7)),
    specs: item.oldSpecs || material.unit.split('、')[0],
    // Some prices aren't known yet.
    price: item.id % 19 ? priceOf(material.id) : '',
    exceptionalReason: trouble,
    exceptionalPicture: trouble && `/demo/goods/${material.rawName}.svg,/demo/paper/配送单.svg`,
    status: trouble ? 2 : 1,
    updateTime: time,
    updateBy: person,
  })
}

/** An acceptance of a day whose first items were accepted, with the files of their groups. */
function seed(world: World, id: number, ago: number, declaration: Declaration | undefined, status: string) {
  const time = stamp(pastTime(ago, 7, 20 + (id % 30)))
  const person = declaration?.stallId ? declaration.createBy : nameOf(world, '周敏')
  const materials = materialsOf(world).filter(({ unit }, i) => unit && (i + id) % 9 === 0)
  const sources = declaration?.lines ?? materials.map((material) => material.id)
  const items = sources.map((source, i) => newItem(world.id(id * 100 + i), source, time, person))
  const accepted = status === '0' ? items.slice(0, Math.floor(items.length / 3)) : items
  for (const item of accepted) accept(world, item, time, person)
  const files = accepted.map((item) => [
    groupOf(world, item),
    {
      acceptancePictures: '/demo/room/验收台.svg',
      requestTiticks: '/demo/paper/配送单.svg,/demo/paper/检测报告.pdf',
    },
  ])
  const acceptance: Acceptance = {
    id: world.id(id),
    shopId: world.shopId,
    acceptanceNo: id % 8 === 3 ? '' : `YS${time.slice(0, 10).replaceAll('-', '')}${id}`,
    acceptanceDate: time.slice(0, 10),
    status,
    acceptanceType: declaration?.declarationType ?? 1,
    declarationId: declaration?.id,
    stallId: declaration?.stallId,
    createTime: time,
    createBy: person,
    updateTime: time,
    updateBy: person,
    items,
    files: Object.fromEntries(files),
  }
  return acceptance
}

/** What the store accepted in the last weeks, the oldest first. The stock grows out of it. */
export const acceptancesOf = (world: World) =>
  world.store.keep('acceptances', () => {
    const days = (declaration: Declaration) =>
      Math.round((daysAgo(0).getTime() - timeOf(declaration.declarationDate).getTime()) / 86_400_000)
    const declared = declarationsOf(world)
      .filter(({ status }) => status === 1 || status === 5)
      .map((declaration) => ({
        declaration,
        ago: days(declaration),
        // A stall's acceptance of these days waits for the canteen's review.
        status: declaration.status === 5 ? (declaration.stallId ? '2' : '0') : '1',
      }))
    const direct = [16, 9, 2, 0].map((ago) => ({ declaration: undefined, ago, status: ago ? '1' : '0' }))
    return [...declared, ...direct]
      .sort((a, b) => b.ago - a.ago)
      .map(({ declaration, ago, status }, i) => seed(world, 6001 + i, ago, declaration, status))
  })

/** An item with its acceptance. */
export function itemOf(world: World, id: unknown) {
  for (const acceptance of acceptancesOf(world)) {
    const item = byId(acceptance.items, 'id', id)
    if (item) return { acceptance, item }
  }
}

/** An acceptance as lists show it. */
export function describeAcceptance(world: World, { items, files: _, ...acceptance }: Acceptance) {
  const [year, month, day] = acceptance.acceptanceDate.split('-')
  const stall = allStalls(world).find(({ stallId }) => stallId === acceptance.stallId)
  return {
    ...acceptance,
    // The back end writes dates in two ways.
    acceptanceDate: acceptance.id % 2 ? acceptance.acceptanceDate : `${year}年${month}月${day}日`,
    isDeclaration: acceptance.declarationId ? 1 : 0,
    stallName: stall?.stallName,
    amountTotal: amountOf(items),
    rawTypeNum: new Set(items.map((item) => materialOf(world, item.rawMaterialId)?.rawType)).size,
    noAcceptance: items.filter(isWaiting).length,
    onAcceptance: items.filter((item) => !isWaiting(item)).length,
    exceptionAcceptance: items.filter(({ status }) => status === 2).length,
  }
}

const asDecimal = (figure: string) => (figure ? Number(figure) : null)
/** Quantity and price as the back end answers with them, however they were written: 12.50 is 12.5. */
export const asDecimals = ({ number, price }: { number: string; price: string }) => ({
  number: asDecimal(number),
  price: asDecimal(price),
})

/** An item with its material and the files of its group. */
export function describeItem(world: World, acceptance: Acceptance, item: AcceptanceItem) {
  const files = acceptance.files[groupOf(world, item)]
  return {
    ...materialOf(world, item.rawMaterialId),
    ...item,
    ...asDecimals(item),
    acceptanceId: acceptance.id,
    acceptancePicture: files?.acceptancePictures,
    certificateTicket: files?.requestTiticks,
  }
}
