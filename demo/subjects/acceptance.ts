/*
 * Takes deliveries from a new acceptance to its submission. An acceptance begins from a
 * declaration, from chosen materials or from a supplier's group of items; then its items get their
 * values, its groups get their files, and it is submitted. Handlers change the stored objects in
 * place, and `refuse` ends a request, so checks come before changes that must not be left half
 * done. The status runs from "0", open, to "1", submitted, with "2" in between while a stall
 * picker's acceptance is in review. Category and supplier together form the group key that links
 * items to files.
 */
import { byId, done, fits, isAmong, nextId, paged, refuse, type Api, type Call, type World } from '../api.ts'
import { dayOf, isBetween, stamp, plainDay } from '../days.ts'
import {
  acceptancesOf,
  amountOf,
  delivererOf,
  describeAcceptance,
  describeItem,
  groupKey,
  groupOf,
  isWaiting,
  itemOf,
  newItem,
  type Acceptance,
  type AcceptanceItem,
} from '../store/acceptances.ts'
import { declarationsOf, type DeclarationLine } from '../store/declarations.ts'
import { categoriesOf, describeMaterial, materialOf, materialsOf } from '../store/materials.ts'
import { ownStall } from '../store/stalls.ts'
import { knownSupplier, supplierOf, suppliersOf, testsOf } from '../store/suppliers.ts'

const find = (world: World, id: unknown) => byId(acceptancesOf(world), 'id', id) ?? refuse('该验收记录不存在')

/** An acceptance whose items may still change. */
function findOpen(world: World, id: unknown) {
  const acceptance = find(world, id)
  // An acceptance in review, status "2", is closed to item changes just like a submitted one.
  if (acceptance.status !== '0') refuse('该验收单已提交，不能修改')
  return acceptance
}

const findItem = (world: World, id: unknown) => itemOf(world, id) ?? refuse('该原料已被删除')

const typeOf = (world: World, item: AcceptanceItem) => materialOf(world, item.rawMaterialId)?.rawType
const update = ({ account }: Call) => ({ updateTime: stamp(new Date()), updateBy: account.nickName })

/** A new acceptance of today. */
function create(call: Call, details: Partial<Acceptance> = {}) {
  const { world, account } = call
  const all = acceptancesOf(world)
  const id = nextId(world, all)
  const now = stamp(new Date())
  // Only a stall picker's acceptance gets a stall here, and with it type 2; otherwise it is type 1
  // without a stall.
  const stall = account.roleKey === 'shop_picking' ? ownStall(world) : undefined
  // The details are spread last, so that a declaration's type and stall replace those worked out
  // from the account. The number joins day and id: id 812 on 2027-01-04 gives YS20270104812.
  const acceptance: Acceptance = {
    id,
    shopId: world.shopId,
    acceptanceNo: `YS${now.slice(0, 10).replaceAll('-', '')}${id}`,
    acceptanceDate: now.slice(0, 10),
    status: '0',
    acceptanceType: stall ? 2 : 1,
    stallId: stall?.stallId,
    createTime: now,
    createBy: account.nickName,
    ...update(call),
    items: [],
    files: {},
    ...details,
  }
  all.push(acceptance)
  return acceptance
}

/**
 * The source is either a line of a declaration or, for a direct acceptance, the id of a material.
 */
function add(call: Call, { items }: Acceptance, source: DeclarationLine | number) {
  const { world, account } = call
  // Draws the id from the items of all acceptances, because findItem looks an item up by its id
  // alone. The acceptance must therefore be in the store before items are added, and each item
  // must be pushed before the next id is drawn.
  const id = nextId(
    world,
    acceptancesOf(world).flatMap((acceptance) => acceptance.items),
  )
  const item = newItem(id, source, stamp(new Date()), account.nickName)
  items.push(item)
  return item
}

function start(call: Call) {
  const { world, query } = call
  // All checks come before `create`, so a refused declaration leaves no empty acceptance behind.
  const declaration =
    byId(declarationsOf(world), 'id', query.customsDeclarationId) ?? refuse('该报单已被删除')
  if (declaration.status !== 0) refuse('该报单不在待验收状态，请刷新后重试')
  if (!declaration.lines.length) refuse('请添加原料')
  const { id: declarationId, declarationType: acceptanceType, stallId } = declaration
  const acceptance = create(call, { declarationId, acceptanceType, stallId })
  for (const line of declaration.lines) add(call, acceptance, line)
  // Leaving status 0 keeps the same declaration from being started twice. It stays at 5 until
  // submit sets it to 1.
  declaration.status = 5
  return acceptance.id
}

/** The accepted values of an item, as the app sends them. Empty fields aren't sent. */
function read(call: Call, sent: Partial<AcceptanceItem>) {
  // Missing fields turn into empty values instead of being left out, so that assigning the result
  // to an item also clears what the user has emptied.
  const { specs = '', supplierId = null, supplierName = '' } = sent
  const { exceptionalReason = '', exceptionalPicture = '' } = sent
  // Brings numbers and strings to text for the patterns below, with a missing value as an empty
  // string, which passes both checks.
  const [number, price] = [sent.number, sent.price].map((value) => String(value ?? ''))
  // Accepts "12" and "0.25", but refuses "0", "-1", "1.234" and ".5".
  if (number && !(/^\d+(\.\d{1,2})?$/.test(number) && Number(number) > 0))
    refuse('数量只允许输入正数，最多两位小数')
  // Unlike the quantity, a price may be 0.
  if (price && !/^\d+(\.\d{1,2})?$/.test(price)) refuse('单价仅支持输入正数并且小数点后两位')
  if (supplierId && !supplierOf(call.world, supplierId)) refuse('该供货商已被删除')
  // A reason or a picture of a problem makes the item abnormal, status 2. The status is worked out
  // at each save, so saving without either brings the item back to 1.
  return {
    ...{ number, price, specs, supplierId, supplierName, exceptionalReason, exceptionalPicture },
    ...update(call),
    status: exceptionalReason || exceptionalPicture ? 2 : 1,
  }
}

/** Dates an acceptance, or submits it: a stall picker's goes to the canteen for review. */
function submit(call: Call) {
  const { world, body } = call
  // Uses find instead of findOpen, because an acceptance in review must still get through here to
  // be submitted for good.
  const acceptance = find(world, body.id)
  if (acceptance.status === '1') refuse('该验收单已提交')
  const day = plainDay(body.createTime)
  if (day > dayOf(new Date())) refuse('验收日期不能晚于今天')
  // An empty day leaves the earlier date in place.
  if (day) acceptance.acceptanceDate = day
  // Without a status, the call changes only the date and the update stamp.
  if (body.status) {
    // The length is checked separately, since `some` is false for an empty list and would let an
    // acceptance without items pass.
    if (!acceptance.items.length || acceptance.items.some(isWaiting)) refuse('还有原料未验收，不能提交')
    const forReview = body.roleCode === 'shop_picking'
    if (forReview && acceptance.status === '2') refuse('该验收单正在审核')
    // A picker's acceptance goes from "0" to "2", and a later submission by another role takes it
    // to "1". Other roles go from "0" straight to "1".
    acceptance.status = forReview ? '2' : '1'
    const declaration = byId(declarationsOf(world), 'id', acceptance.declarationId)
    // An acceptance made directly has no declaration to close. While one is in review, its
    // declaration keeps its status until the final submission.
    if (declaration && !forReview) {
      declaration.status = 1
      if (declaration.stallId) declaration.stallDeclarationStatus = '5'
    }
  }
  Object.assign(acceptance, update(call))
  return done('提交成功')
}

function keepFiles({ files }: Acceptance, { body }: Call) {
  const { rawType, supplierId, acceptancePictures = '', requestTiticks = '' } = body
  // Replaces the whole entry of the group, so a kind of file that isn't sent is emptied.
  files[groupKey(rawType, supplierId)] = { acceptancePictures, requestTiticks }
}

/** Stores what one supplier delivered of one category, without a declaration: all its items, and their files. */
function saveGroup(call: Call) {
  const { world, body } = call
  const { rawType, supplierId } = body
  const sent: AcceptanceItem[] = body.acceptanceDetailList ?? []
  if (!sent.length) refuse('请添加原料')
  // Reads all items first, so that none is stored if one is refused.
  const came = sent.map((item) => ({ ...read(call, item), rawMaterialId: Number(item.rawMaterialId) }))
  const acceptance = body.acceptanceId ? findOpen(world, body.acceptanceId) : create(call)
  // Picks the group's present items before anything changes, because the updates below may give an
  // item another supplier and so another group.
  const group = acceptance.items.filter((item) => groupOf(world, item) === groupKey(rawType, supplierId))
  // Hides the outer `find` within this function and looks for a material, not for an acceptance.
  // The ids were made numbers above, so that strict equality works.
  const find = (items: { rawMaterialId: number }[], id: number) =>
    items.find((one) => one.rawMaterialId === id)
  // Drops the items of this group that were not sent again and leaves other groups alone. If the
  // group holds materials 3 and 7 and the app sends 7 and 9, then 3 goes, 7 is updated and 9 is
  // added.
  acceptance.items = acceptance.items.filter(
    (item) => !group.includes(item) || find(came, item.rawMaterialId),
  )
  // Runs after the list was replaced, because `add` pushes onto the array that the acceptance
  // holds at that moment.
  for (const item of came)
    Object.assign(find(group, item.rawMaterialId) ?? add(call, acceptance, item.rawMaterialId), item)
  keepFiles(acceptance, call)
  return acceptance.id
}

/** The items that a list asks for, each with its acceptance. */
function wantedItems({ world, query }: Call) {
  const { acceptanceId, status, rawType, rawName = '', supplierId } = query
  // An unknown acceptance gives an empty list here, not a refusal.
  const { items } = byId(acceptancesOf(world), 'id', acceptanceId) ?? { items: [] }
  return items.filter((item) => {
    const material = materialOf(world, item.rawMaterialId)
    return (
      isAmong(status, item.status) &&
      isAmong(rawType, material?.rawType) &&
      isAmong(supplierId, delivererOf(item)) &&
      `${material?.rawName}${material?.rawNo}`.includes(rawName)
    )
  })
}

/** The upload groups of an acceptance: `type` "1" those without files, "2" the others. */
function groupsOf(call: Call) {
  const { world, query } = call
  const acceptance = byId(acceptancesOf(world), 'id', query.acceptanceId)
  if (!acceptance) return []
  // Here the state is always 0 and means nothing.
  const items = wantedItems({ ...call, query: { ...query, status: '', rawType: query.rawTypeId ?? '' } })
  // Items without a deliverer belong to no group yet. The set leaves one key for each pair of
  // category and supplier.
  const keys = new Set(items.filter(delivererOf).map((item) => groupOf(world, item)))
  return [...keys]
    .map((key) => {
      // Never empty, as the key came from these same items. They share category and supplier, so
      // the first one can stand for the group.
      const own = items.filter((item) => groupOf(world, item) === key)
      const supplier = knownSupplier(world, delivererOf(own[0]))
      const rawType = typeOf(world, own[0])
      const category = byId(categoriesOf(world), 'id', rawType)
      const files = acceptance.files[key]
      return {
        rawType,
        supplierId: supplier?.supplierId,
        supplierName: supplier?.supplierName,
        amountTotal: amountOf(own),
        rawNames: own.map((item) => materialOf(world, item.rawMaterialId)?.rawName).join('、'),
        rawTypeName: category?.typeName,
        deliveryName: supplier?.deliveryName,
        deliveryPhone: supplier?.deliveryPhone,
        pictureRemark: category?.ticketRequire,
        submitAcceptancePrice: files?.acceptancePictures,
        submitRequestTiticks: files?.requestTiticks,
        requestTiticks: `/demo/paper/${supplier?.supplierId}-配送单.svg,/demo/paper/${supplier?.supplierId}-检测报告.pdf`,
      }
    })
    .filter(({ submitAcceptancePrice, submitRequestTiticks }) => {
      // One kind of file is enough to count as done. Type "2" keeps the done groups, "1" the
      // others, and without a type all stay.
      const isDone = !!(submitAcceptancePrice || submitRequestTiticks)
      return !query.type || (query.type === '2') === isDone
    })
}

function addRecords(api: Api) {
  api.get('/acceptance/list', (call) => {
    const { world, query } = call
    const { acceptanceId, createBy = '', createTimeStart, createTimeEnd } = query
    // An id brings exactly that acceptance, whatever the other filters say.
    if (acceptanceId) return paged([describeAcceptance(world, find(world, acceptanceId))], query)
    const own = call.account.roleKey === 'shop_picking' && ownStall(world)
    // The filters make a new array, so sorting doesn't reorder the store. On the same date the
    // higher id comes first.
    const rows = acceptancesOf(world)
      .filter(({ stallId }) => !own || stallId === own.stallId)
      .filter((one) => isBetween(one.acceptanceDate, createTimeStart, createTimeEnd))
      .filter((one) => (one.updateBy || one.createBy).includes(createBy))
      .filter((one) => fits(one, query, 'status', 'acceptanceType'))
      .sort((a, b) => b.acceptanceDate.localeCompare(a.acceptanceDate) || b.id - a.id)
    return paged(
      rows.map((one) => describeAcceptance(world, one)),
      query,
    )
  })
  api.get('/acceptance/detail/declaration/acceptance', start)
  api.post('/acceptance/update', submit)

  api.get('/acceptance/detail/rawType/list', (call) => {
    const { world, query } = call
    // With a type, the numbers count upload groups, and without one they count items. Two
    // suppliers of one category with five items give supplierNum 2 in the first case and
    // rawMaterialTotal 5 in the second.
    const groups = query.type ? groupsOf(call) : []
    const types = query.type
      ? groups.map(({ rawType }) => rawType)
      : wantedItems(call).map((item) => typeOf(world, item))
    return categoriesOf(world)
      .map(({ id, typeName }) => {
        const count = types.filter((type) => type === id).length
        return query.type ? { id, typeName, supplierNum: count } : { id, typeName, rawMaterialTotal: count }
      })
      .filter(({ id }) => types.includes(id))
  })
  api.get('/acceptance/detail/list', (call) => {
    // This may be missing, but then wantedItems is empty and the callback that reads `acceptance!`
    // doesn't run.
    const acceptance = byId(acceptancesOf(call.world), 'id', call.query.acceptanceId)
    return paged(
      wantedItems(call).map((item) => describeItem(call.world, acceptance!, item)),
      call.query,
    )
  })
  api.get('/acceptance/detail/getById', ({ world, query }) => {
    const { acceptance, item } = findItem(world, query.acceptanceDetailId)
    return describeItem(world, acceptance, item)
  })
  api.post('/acceptance/detail/update', (call) => {
    const { acceptance, item } = findItem(call.world, call.body.id)
    // Called only for its check: the item was found by its own id, which says nothing about
    // whether its acceptance is open.
    findOpen(call.world, acceptance.id)
    Object.assign(item, read(call, call.body))
    return done('保存成功')
  })
  api.get('/acceptance/detail/delete', ({ world, query }) => {
    const { acceptance, item } = findItem(world, query.acceptanceDetailIds)
    findOpen(world, acceptance.id)
    if (!isWaiting(item)) refuse('已验收的原料不能删除')
    acceptance.items = acceptance.items.filter((one) => one !== item)
    return done('删除成功')
  })
}

function addDirect(api: Api) {
  api.get('/acceptance/detail/appRawIdSave/acceptanceDetail', (call) => {
    const { world, query } = call
    // Drops ids without a material. Missing rawIds split into one empty string, which is dropped
    // as well, so the request is refused before an acceptance is created.
    const ids = (query.rawIds ?? '').split(',').filter((id) => byId(materialsOf(world), 'id', id))
    if (!ids.length) refuse('请选择原料')
    const acceptance = query.acceptanceId ? findOpen(world, query.acceptanceId) : create(call)
    for (const id of ids) add(call, acceptance, Number(id))
    return acceptance.id
  })

  // Query values are strings, so the numeric category is turned into one before comparing.
  const supplied = (world: World, rawIds: number[], rawType: string) =>
    materialsOf(world).filter((one) => String(one.rawType) === rawType && rawIds.includes(one.id))

  api.get('/acceptance/detail/no/type/supplier/list', ({ world, query }) => {
    // Works without an acceptance, too: the suppliers are then listed without files.
    const { files = {} } = byId(acceptancesOf(world), 'id', query.acceptanceId) ?? {}
    return suppliersOf(world)
      .filter(
        ({ supplierStatus, rawIds }) => supplierStatus && supplied(world, rawIds, query.rawTypeId).length,
      )
      .map(({ supplierId, supplierName }) => {
        const { acceptancePictures, requestTiticks } = files[groupKey(query.rawTypeId, supplierId)] ?? {}
        return {
          supplierId,
          supplierName,
          submitAcceptancePrice: acceptancePictures,
          submitRequestTiticks: requestTiticks,
        }
      })
  })
  api.get('/acceptance/detail/selectRawBySupplier', ({ world, query }) =>
    supplied(world, supplierOf(world, query.supplierId)?.rawIds ?? [], query.rawTypeId).map((material) =>
      describeMaterial(world, material),
    ),
  )
  // Some materials come with a test report.
  api.get('/acceptance/detail/getTestingInfo', ({ world, query }) => {
    const supplier = supplierOf(world, query.supplierId)
    const tests = supplier ? testsOf(world, supplier) : []
    const found = tests.filter(({ rawId, reportFile }) => reportFile && String(rawId) === query.rawId)
    // Answers null, not an empty list, when the supplier is unknown or has no report for this
    // material.
    return found.length ? found.map(({ reportFile }) => ({ reportFile })) : null
  })
  api.post('/acceptance/detail/appSave/acceptanceDetail', saveGroup)
}

function addUploads(api: Api) {
  api.get('/acceptance/detail/type/supplier/list', groupsOf)
  api.get('/acceptance/detail/rawType/list/num', (call) => {
    // Counts with the same function that builds the list, so the totals agree with the lists of
    // type "1" and "2".
    const count = (type: string) => groupsOf({ ...call, query: { ...call.query, type } }).length
    const { status } = find(call.world, call.query.acceptanceId)
    return { totalCount1: count('1'), totalCount2: count('2'), status }
  })
  api.post('/acceptance/detail/batchUpdate', (call) => {
    // Listed ids that aren't on this acceptance are passed over: their update lands on a throwaway
    // object.
    const acceptance = findOpen(call.world, call.body.acceptanceId)
    keepFiles(acceptance, call)
    // Their files change the items, too, also those that still wait.
    for (const { id } of call.body.acceptanceDetailList ?? [])
      Object.assign(byId(acceptance.items, 'id', id) ?? {}, update(call))
    return done('保存成功')
  })
}

/** What the store accepts of its suppliers, declared or not. */
export default function acceptance(api: Api) {
  addRecords(api)
  addDirect(api)
  addUploads(api)
}
