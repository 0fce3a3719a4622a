/*
 * Answers the calls about a store's warehouses, the stock lines in them, and the registration of
 * accepted deliveries into stock. Single and batch saves both end in `write`, which checks the
 * entries first and stores them afterwards, with `newStock` building the lines that don't exist
 * yet. A registration stays open until `closeRegistration` marks it as submitted; after that
 * `findOpen` and `newStock` refuse. `wantedStock` selects stock lines and `wantedLines` the rows
 * of a registration, and both also feed the counts by type.
 */
import { sum } from '../../src/services/decimals.ts'
import {
  byId,
  done,
  isAmong,
  nextId,
  overwrite,
  paged,
  refuse,
  type Api,
  type Call,
  type World,
} from '../api.ts'
import { isBetween, stamp, plainDay } from '../days.ts'
import {
  acceptancesOf,
  asDecimals,
  itemOf,
  type Acceptance,
  type AcceptanceItem,
} from '../store/acceptances.ts'
import { materialOf, materialsOf } from '../store/materials.ts'
import {
  allStock,
  countTypes,
  describeGoods,
  describeStock,
  issuesOf,
  partsOf,
  registrationOf,
  registrationsOf,
  stockOf,
} from '../store/stock.ts'
import { stateOf, type StockLine } from '../store/stockLines.ts'
import { supplierOf } from '../store/suppliers.ts'
import { warehousesFor, warehousesOf, type Warehouse } from '../store/warehouses.ts'

/**
 * State 1 is the normal one; the other states count as exceptional in the statistics.
 */
const isAbnormal = (line: StockLine) => stateOf(line) !== 1

/**
 * Adds figures to a copy of the warehouse. `rawTypeName` is a list joined by commas, so "a,b"
 * counts as 2 types; an empty text would count as 1, but `saveWarehouse` doesn't accept one.
 * `rawNum` counts stock lines, not different materials.
 */
function describeWarehouse(world: World, warehouse: Warehouse) {
  const lines = stockOf(world).filter(({ warehouseId }) => warehouseId === warehouse.id)
  return {
    ...warehouse,
    rawTypeNum: warehouse.rawTypeName.split(',').length,
    rawNum: lines.length,
    exceptionalNum: lines.filter(isAbnormal).length,
  }
}

/**
 * Serves both adding and updating: a sent `id` decides which it is, and an unknown one is refused
 * rather than added.
 */
function saveWarehouse({ world, body }: Call) {
  const { id, warehouseName = '', warehouseNo = '', rawTypeName = '', status } = body
  const all = warehousesOf(world)
  const own = id ? (byId(all, 'id', id) ?? refuse('该仓库不存在')) : undefined
  if (!/^[\u4e00-\u9fa5A-Za-z0-9]{1,10}$/.test(warehouseName)) refuse('仓库名称格式不正确')
  if (!/^[A-Za-z0-9]{1,2}$/.test(warehouseNo)) refuse('仓库编号格式不正确')
  if (!rawTypeName) refuse('请选择原料类别')
  // Without an `id`, `own` is undefined and nothing is left out, so a new warehouse is compared
  // with all of them.
  const others = all.filter((one) => one !== own)
  if (others.some((one) => one.warehouseName === warehouseName)) refuse('仓库名称已存在')
  if (others.some((one) => one.warehouseNo === warehouseNo)) refuse('仓库编号已存在')
  const values = { warehouseName, warehouseNo, rawTypeName, status: Number(status) }
  if (own) Object.assign(own, values)
  else all.push({ id: nextId(world, all), shopId: world.shopId, ...values })
  return done('保存成功')
}

/** The lines that a list, or the form of an issue, asks for; the latest come first. */
function wantedStock(world: World, query: Record<string, string>, anyType = false) {
  const { inventoryId, pickingId, warehouseId, rawStatus, rawType, rawName, keyword } = query
  // Asking for a single line skips the other filters and looks through `allStock` instead of
  // `stockOf`; only deleted lines are left out.
  if (inventoryId) return allStock(world).filter(({ id, deleted }) => !deleted && String(id) === inventoryId)
  // For an issue that is being edited, also lines that have been used up since.
  const held = byId(issuesOf(world), 'id', pickingId)?.lines.map((line) => line.inventoryId) ?? []
  const stock = stockOf(world)
  // A line qualifies if it is in current stock or belongs to the issue being edited. Filtering the
  // full list, rather than joining the two, keeps a line that is in both from showing twice.
  return allStock(world)
    .filter((line) => stock.includes(line) || held.includes(line.id))
    .filter((line) => {
      // The search text may match the material's name, type number or number. `rawName` is
      // preferred to `keyword`, and without either the empty text matches everything. With
      // `anyType` the chosen type is ignored, so that the counts by type cover the other types
      // too.
      const material = materialOf(world, line.rawId)
      return (
        isAmong(warehouseId, line.warehouseId) &&
        isAmong(rawStatus, stateOf(line)) &&
        (anyType || isAmong(rawType, material?.rawType)) &&
        `${material?.rawName}${material?.rawTypeNo}${material?.rawNo}`.includes(rawName ?? keyword ?? '')
      )
    })
    .sort((a, b) => b.createTime.localeCompare(a.createTime) || b.id - a.id)
}

function addStock(api: Api) {
  api.post('/warehouse/list', ({ world, body }) => {
    const rows = body.rawTypeName ? warehousesFor(world, body.rawTypeName) : warehousesOf(world)
    // Without warehouses, the back end sends null.
    return rows.length ? rows.map((warehouse) => describeWarehouse(world, warehouse)) : null
  })
  api.post('/warehouse/add', saveWarehouse)
  api.post('/warehouse/update', saveWarehouse)

  api.get('/inventory/rawStatistics', ({ world }) => {
    // Types are counted once however many lines they have. A count of zero exceptional lines
    // becomes undefined, so it is absent from JSON.
    const lines = stockOf(world)
    return {
      rawTypeNum: new Set(lines.map(({ rawId }) => materialOf(world, rawId)?.rawType)).size,
      rawNum: lines.length,
      exceptionAcceptance: lines.filter(isAbnormal).length || undefined,
    }
  })
  api.get('/inventory/inventoryList', ({ world, query }) =>
    paged(
      wantedStock(world, query).map((line) => describeStock(world, line)),
      query,
    ),
  )
  api.post('/inventory/inventory/rawType/list', ({ world, body }) =>
    countTypes(
      world,
      wantedStock(world, body, true).map((line) => describeStock(world, line)),
    ),
  )
  api.post('/inventory/addOrUpdate', (call) => {
    write(call, [call.body])
    return done('保存成功')
  })
  api.get('/inventory/inventory/delete', ({ world, query }) => {
    // Here the line is only flagged and stays in `allStock`; `/inventory/delete` below takes it
    // out of the list altogether.
    const line = byId(stockOf(world), 'id', query.inventoryId) ?? refuse('该库存已被删除')
    if (!query.remark) refuse('请输入删除原因')
    line.deleted = true
    return done('删除成功')
  })
}

type Entry = Partial<StockLine> & { rawNo?: string }

/**
 * The order matters: `write` unpacks the three days by position, once to check them and once to
 * store them.
 */
const daysOf = (entry: Entry) =>
  [entry.prodTime, entry.shelfLifeTime, entry.storageTime].map((day) => plainDay(day))

/** Stores stock lines as the app sends them: all of them, or none if one can't be stored. */
function write(call: Call, entries: Entry[]) {
  const { world, account } = call
  const all = allStock(world)
  // This first pass only checks and collects. Known lines are returned untouched and new ones
  // aren't in the list yet, so a refusal at the last entry still leaves the stock unchanged.
  const lines = entries.map((entry) => {
    const known = entry.id ? (byId(all, 'id', entry.id) ?? refuse('该库存已被删除')) : newStock(world, entry)
    const warehouse = byId(warehousesOf(world), 'id', entry.warehouseId) ?? refuse('请选择存储仓库')
    // A line may stay in a warehouse that has been closed, but none can be moved or added there; a
    // new line has no warehouse yet and so always differs.
    if (!warehouse.status && known.warehouseId !== warehouse.id) refuse('该仓库已停用')
    // The pattern wants plain digits with an optional decimal part: "0.5" passes, while "-1", ".5"
    // and "1e3" don't. "0.0" fits the pattern but fails the second test.
    if (!/^\d+(\.\d+)?$/.test(String(entry.number)) || !(Number(entry.number) > 0))
      refuse('数量请输入>0的数字')
    if (!entry.specs) refuse('请输入单位')
    const [prodTime, shelfLifeTime, storageTime] = daysOf(entry)
    // The days are compared as text. Equal days are allowed, and a missing day skips the check.
    if (prodTime && shelfLifeTime && shelfLifeTime < prodTime) refuse('保质期不能早于生产日期')
    if (storageTime && shelfLifeTime && storageTime > shelfLifeTime) refuse('存储期限不能晚于保质期')
    return known
  })
  // The second pass can rely on the checks above, and `lines` has the same order as `entries`, so
  // the index pairs them.
  lines.forEach((line, i) => {
    overwrite(line, entries[i], 'specs', 'remark')
    ;[line.prodTime, line.shelfLifeTime, line.storageTime] = daysOf(entries[i])
    // Quantities and prices are kept as text; a missing price becomes an empty one.
    line.number = String(entries[i].number)
    line.price = String(entries[i].price ?? '')
    line.warehouseId = Number(entries[i].warehouseId)
    // Only lines from `newStock` still have the id 0; the others are in the list already and must
    // not be added again.
    if (line.id) return
    line.id = nextId(world, all)
    all.push(line)
  })
  // Only the first line is looked up, so the entries of one call are taken to belong to the same
  // acceptance. Lines without an acceptance have no registration to update.
  const found = itemOf(world, lines[0]?.acceptanceDetailId)
  if (found)
    Object.assign(registrationOf(world, found.acceptance.id), {
      updateTime: stamp(new Date()),
      inventoryBy: account.nickName,
    })
}

/** A line that isn't stored yet: of an accepted item, or of a material that came without an acceptance. */
function newStock(world: World, entry: Entry) {
  const found = entry.acceptanceDetailId ? itemOf(world, entry.acceptanceDetailId) : undefined
  if (entry.acceptanceDetailId && !found) refuse('该原料已被删除')
  // Once a registration is submitted, no further lines can be added to its items.
  if (found && registrationOf(world, found.acceptance.id).submitted) refuse('该验收单已入库，不能修改')
  // An accepted item decides the material itself; otherwise it is found by the number sent. Both
  // numbers are compared as numbers, so "007" finds 7.
  const material = found
    ? materialOf(world, found.item.rawMaterialId)
    : materialsOf(world).find(({ rawNo }) => Number(rawNo) === Number(entry.rawNo))
  // The supplier of an accepted item wins over the one in the entry. Only without an item must the
  // sent supplier be one that the store knows.
  const supplierId = found?.item.supplierId ?? entry.supplierId
  if (!material) refuse('该原料已被删除')
  if (!found && !supplierOf(world, supplierId)) refuse('请选择供货商')
  // If a stock day was chosen for the registration, it replaces the day in `createTime`, while the
  // time of day stays that of now: `slice(10)` drops the ten characters of the date.
  const day = found && registrationOf(world, found.acceptance.id).tempInventoryTime
  const now = stamp(new Date())
  // The id 0 tells `write` that this line still has to be numbered and added. Quantity, price,
  // warehouse and days are filled in there.
  return {
    id: 0,
    shopId: world.shopId,
    acceptanceDetailId: found?.item.id,
    rawId: material.id,
    supplierId: supplierId ? Number(supplierId) : undefined,
    createTime: day ? day + now.slice(10) : now,
    status: found?.item.status ?? 1,
    isSplit: Number(entry.isSplit ?? 0),
  } as StockLine
}

/**
 * Acceptances with another status than "1" are treated as if they didn't exist. Ids are compared
 * as text because a query sends text.
 */
const find = (world: World, id: unknown) =>
  acceptancesOf(world).find((one) => String(one.id) === String(id) && one.status === '1') ??
  refuse('该验收记录不存在')

/**
 * Also called just for its refusal, before something in a registration is changed.
 */
function findOpen(world: World, id: unknown) {
  const acceptance = find(world, id)
  if (registrationOf(world, acceptance.id).submitted) refuse('该验收单已入库，请勿重复提交')
  return acceptance
}

/** The quantity that was registered, not the one that is left. */
function registeredOf(world: World, { id, number }: StockLine) {
  // Adds what issues have taken to what is left: with 7 left and issues of 2 and 1, 10 were
  // registered. Issues whose status isn't 1 don't count.
  const issued = issuesOf(world)
    .filter(({ status }) => status === 1)
    .flatMap(({ lines }) => lines.filter(({ inventoryId }) => inventoryId === id))
  return sum([number, ...issued.map((line) => line.number)])
}

/**
 * An item's lines in its registration: one for each part, or one that waits. While it is open they can be edited, so they
 * tell what is left; after that, what came into stock.
 */
function describeLines(world: World, item: AcceptanceItem, isOver?: boolean) {
  // An item can be split over several stock lines. One without any gets an undefined part, so that
  // it still shows as a row, with `inventoryId` null.
  const parts: (StockLine | undefined)[] = partsOf(world, item)
  if (!parts.length) parts.push(undefined)
  const { supplierId, number, specs, price, status } = item
  // Later spreads win: the stock line's own values replace those of the item. The line's `id` is
  // then replaced by the item's, and moves to `inventoryId`, so rows of the same item share an
  // `id` and differ in `inventoryId`.
  return parts.map((part) => ({
    ...describeGoods(world, item.rawMaterialId, supplierId, part?.warehouseId),
    ...{ supplierId, specs, price, status, remark: '' },
    ...part,
    id: item.id,
    acceptanceDetailId: item.id,
    inventoryId: part?.id ?? null,
    rawMaterialId: item.rawMaterialId,
    ...asDecimals({
      number: part ? (isOver ? registeredOf(world, part) : part.number) : number,
      price: part?.price ?? price,
    }),
  }))
}

/** The lines of a registration: `registerStatus` "1" those that are registered, "2" the others. */
function wantedLines(world: World, query: Record<string, string>, anyType = false) {
  const { acceptanceId, acceptanceDetailId, inventoryId, registerStatus, rawType, rawName = '' } = query
  const { id, items } = find(world, acceptanceId)
  // Rows are built before they are filtered, since one item can have several. `inventoryId` tells
  // registered rows from waiting ones, and without `registerStatus` both are kept.
  return items
    .flatMap((item) => describeLines(world, item, registrationOf(world, id).submitted))
    .filter(
      (line) =>
        isAmong(acceptanceDetailId, line.acceptanceDetailId) &&
        isAmong(inventoryId, line.inventoryId) &&
        (!registerStatus || (String(registerStatus) === '1') === !!line.inventoryId) &&
        (anyType || isAmong(rawType, line.rawType)) &&
        `${line.rawName}${line.rawNo}`.includes(rawName),
    )
}

/** Ends a registration once each of its items is in stock. */
export function closeRegistration({ world, account }: Call, acceptanceId: unknown): Acceptance {
  // `findOpen` refuses a second submission, so the time and the name of who submitted first aren't
  // overwritten.
  const acceptance = findOpen(world, acceptanceId)
  // One stock line per item is enough; the quantities aren't compared with the accepted ones.
  if (acceptance.items.some((item) => !partsOf(world, item).length)) refuse('还有原料未登记，不能入库')
  // From here on `describeLines` shows what came into stock instead of what is left.
  Object.assign(registrationOf(world, acceptance.id), {
    submitted: true,
    updateTime: stamp(new Date()),
    inventoryBy: account.nickName,
  })
  return acceptance
}

function addRegistration(api: Api) {
  api.get('/inventory/registerList', ({ world, query }) =>
    paged(
      registrationsOf(world)
        .filter(({ inventoryStatus }) => isAmong(query.inventoryStatus, inventoryStatus))
        .filter(({ acceptanceTime }) => isBetween(acceptanceTime, query.startTime, query.endTime))
        .sort((a, b) => b.acceptanceTime.localeCompare(a.acceptanceTime) || b.id - a.id),
      query,
    ),
  )
  // The type filter is off so that each type gets its count, and `amountTotal` is taken out of the
  // answer.
  api.post('/inventory/registerDetail/rawType/list', ({ world, body }) =>
    countTypes(world, wantedLines(world, body, true)).map(({ amountTotal: _, ...type }) => type),
  )
  api.get('/inventory/registerDetailList', ({ world, query }) => paged(wantedLines(world, query), query))
  api.post('/inventory/batchAddOrUpdate', (call) => {
    if (!call.body.inventoryList?.length) refuse('请填写入库信息')
    write(call, call.body.inventoryList)
    return done('保存成功')
  })
  api.post('/inventory/updateInventoryTime', ({ world, body }) => {
    const { id, items } = findOpen(world, body.acceptanceId)
    const day = plainDay(body.inventoryTime)
    // Kept for lines registered later, which read it in `newStock`; the loop below moves those
    // that exist already. Both keep the time of day and change only the day.
    registrationOf(world, id).tempInventoryTime = day
    for (const line of items.flatMap((item) => partsOf(world, item)))
      line.createTime = day + line.createTime.slice(10)
    return done('保存成功')
  })
  api.get('/inventory/delete', ({ world, query }) => {
    const all = allStock(world)
    const line = byId(all, 'id', query.inventoryId) ?? refuse('该库存已被删除')
    const found = itemOf(world, line.acceptanceDetailId)
    // The result isn't needed: the call is there to refuse if the registration has been submitted.
    // Lines without an acceptance skip it.
    if (found) findOpen(world, found.acceptance.id)
    // Any issue that names the line blocks this, whatever the status of the issue, since its
    // entries refer to the line by id.
    if (issuesOf(world).some(({ lines }) => byId(lines, 'inventoryId', line.id)))
      refuse('该原料已领用，不能删除')
    // Taken out for good, not flagged, so the item can be registered afresh while its registration
    // is open.
    all.splice(all.indexOf(line), 1)
    return done('删除成功')
  })
  api.get('/inventory/registerDetailSubmit', (call) => {
    closeRegistration(call, call.query.acceptanceId)
    return done('入库成功')
  })

  api.get('/acceptance/rawInventoryEvent', ({ world, query }) => {
    // Event "1" asks for acceptances with status "0"; any other value asks for registrations whose
    // `inventoryStatus` is below 2.
    const waiting: object[] =
      query.event === '1'
        ? acceptancesOf(world).filter(({ status }) => status === '0')
        : registrationsOf(world).filter(({ inventoryStatus }) => inventoryStatus < 2)
    return paged(waiting, query)
  })
}

/** The store's warehouses, what lies in them, and how deliveries get there. */
export default function stock(api: Api) {
  addStock(api)
  addRegistration(api)
}
