import { byId, type World } from '../api.ts'
import { acceptancesOf, amountOf, asDecimals, type Acceptance, type AcceptanceItem } from './acceptances.ts'
import { firstStock } from './firstStock.ts'
import { categoriesOf, materialOf } from './materials.ts'
import { shopOf } from './shops.ts'
import { stateOf, type StockLine } from './stockLines.ts'
import { knownSupplier } from './suppliers.ts'
import { warehousesOf } from './warehouses.ts'

const ledger = (world: World) => world.store.keep('stock', () => firstStock(world))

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

/** The material, the supplier and the warehouse of a quantity, as every list names them. */
export function describeGoods(world: World, rawId: number, supplierId: unknown, warehouseId?: number) {
  const material = materialOf(world, rawId)!
  return {
    ...material,
    rawRemark: material.remark,
    rawSpecs: material.unit,
    supplierName: knownSupplier(world, supplierId)?.supplierName,
    warehouseName: byId(warehousesOf(world), 'id', warehouseId)?.warehouseName,
  }
}

export const describeStock = (world: World, line: StockLine) => ({
  ...describeGoods(world, line.rawId, line.supplierId, line.warehouseId),
  ...line,
  ...asDecimals(line),
  rawStatus: line.id % 5 ? stateOf(line) : String(stateOf(line)),
  shopName: shopOf(world).shopName,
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
  rows: { rawType?: number; price?: string | number | null; number?: string | number | null }[],
) =>
  categoriesOf(world)
    .map(({ id, typeName }) => ({ id, typeName, own: rows.filter(({ rawType }) => rawType === id) }))
    .filter(({ own }) => own.length)
    .map(({ own, ...type }) => ({ ...type, rawMaterialTotal: own.length, amountTotal: amountOf(own) }))
