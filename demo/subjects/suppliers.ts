/*
 * Answers the calls about a store's suppliers, their licences, the materials they supply and the
 * test reports on those. Adding and updating share `write`, which checks the name and copies only
 * the fields listed in `fields`. Calls that change a known supplier first go through `find`, which
 * refuses if it is gone, while the reading calls answer with nothing instead. Setting up the calls
 * also stores the picture shown behind a supplier's name.
 */
import {
  byId,
  done,
  fits,
  isAmong,
  nextId,
  overwrite,
  paged,
  refuse,
  type Api,
  type Call,
  type World,
} from '../api.ts'
import { pictures } from '../pictures.ts'
import { materialsOf } from '../store/materials.ts'
import {
  allSuppliers,
  describeSupplier,
  hasOldContract,
  licenceOf,
  permitOf,
  supplierOf,
  suppliersFor,
  suppliersOf,
  testsOf,
  type Supplier,
} from '../store/suppliers.ts'

/** What the app sends of a supplier; other fields aren't stored. */
const fields = [
  ...['supplierName', 'supplierPerson', 'supplierMobile', 'supplierAddress', 'supplierGrade'],
  ...['deliveryName', 'deliveryPhone', 'deliveryCard'],
  ...['businessLicenseImage', 'businessLicenseBeginTime', 'businessLicenseEndTime'],
  ...['foodLicenseImage', 'foodLicenseBeginTime', 'foodLicenseEndTime'],
  ...['supplierContract', 'supplierContractName', 'supplierContractStartTime', 'supplierContractEndTime'],
  ...['supplierFile', 'supplierFileName'],
] as (keyof Supplier)[]

/** The ids of the materials that were sent: a new supplier's come as `rawId`. */
const rawIdsIn = (inventories: { raws?: { id?: unknown; rawId?: unknown }[] }[] = []) =>
  inventories.flatMap(({ raws = [] }) => raws.map(({ id, rawId }) => Number(rawId ?? id)))

function write(world: World, supplier: Supplier, body: Call['body']) {
  if (!body.supplierName) refuse('请输入供货商名称')
  // The supplier's own id is left out, so that it can be saved again under its present name.
  const isTaken = (one: Supplier) =>
    one.supplierName === body.supplierName && one.supplierId !== supplier.supplierId
  if (suppliersOf(world).some(isTaken)) refuse('供货商名字重复')
  overwrite(supplier, body, ...fields)
  // The list is replaced as a whole: materials that aren't sent are no longer supplied, and a body
  // without `inventories` empties it. Where an entry has both ids, `rawId` wins, so `{ id: 9,
  // rawId: 4 }` gives 4.
  supplier.rawIds = rawIdsIn(body.inventories)
}

/** The supplier that a call is about; somebody else may have deleted it. */
const find = ({ world, query, body }: Call) =>
  supplierOf(world, query.supplierId ?? body.supplierId) ?? refuse('供货商已被删除', 201)

function listOf({ world, query }: Call) {
  // The names are the keys of the query as they arrive, so their spelling has to stay; the
  // supplier's own fields are spelled differently.
  const { keyword = '', suppilerGrade, suppilerStatus, licenseStatus, permitStatus } = query
  // The home tab counts whose contract has run out.
  const isAsked = (one: Supplier) =>
    !query.supplierContractRisk || (one.supplierStatus === 1 && hasOldContract(one))
  // The keyword is applied last because it is matched against the described supplier: its name
  // followed by its category, if it has one.
  return suppliersOf(world)
    .filter(
      (one) =>
        fits(one, query, 'supplierId') &&
        isAmong(suppilerGrade, one.supplierGrade) &&
        isAmong(suppilerStatus, one.supplierStatus) &&
        isAmong(licenseStatus, licenceOf(one).state) &&
        isAmong(permitStatus, permitOf(one).state) &&
        isAsked(one),
    )
    .map((one) => describeSupplier(world, one))
    .filter(({ supplierName, supplierCategory }) =>
      (supplierName + (supplierCategory ?? '')).includes(keyword),
    )
}

/** The picture behind a supplier's name. */
const headPicture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 375 200" preserveAspectRatio="none">
<rect width="375" height="200" fill="#1a54e1"/>
<path d="M0 150Q110 90 210 140T375 110V200H0z" fill="#fff" opacity=".07"/>
<circle cx="330" cy="40" r="90" fill="#fff" opacity=".06"/></svg>`

/** The store's suppliers with their licences, what they supply, and the test reports on that. */
export default function suppliers(api: Api) {
  pictures.save('/images/shop-back.png', {
    bytes: new TextEncoder().encode(headPicture),
    type: 'image/svg+xml',
  })

  api.get('/shop/supplier/page', (call) => paged(listOf(call), call.query))
  api.get('/shop/supplier/detail', ({ world, query }) => {
    // An unknown supplier isn't refused here, unlike in `find`; the answer is simply undefined.
    const supplier = supplierOf(world, query.supplierId)
    return supplier && describeSupplier(world, supplier)
  })

  api.post('/shop/supplier/add', ({ world, body }) => {
    const all = allSuppliers(world)
    // The id has to be set before `write`, which uses it to tell this supplier from the others.
    // `reports` starts as an empty object because `/updateTesting` sets entries in it.
    const supplier = {
      supplierId: nextId(world, all, 'supplierId'),
      shopId: world.shopId,
      type: 1,
      supplierStatus: 1,
      effectuateStatus: 2,
      reports: {},
    } as Supplier
    write(world, supplier, body)
    // Put in front, so new suppliers head the list, and only after `write` accepted the form.
    all.unshift(supplier)
    return done('新增成功')
  })
  api.post('/shop/supplier/update', (call) => {
    write(call.world, find(call), call.body)
    return done('修改成功')
  })
  api.post('/shop/supplier/change/status', (call) => {
    const supplier = find(call)
    // The conversion matters for the next line and for deleting: the text "0" would count as true,
    // the number 0 doesn't.
    supplier.supplierStatus = Number(call.body.status)
    return done(supplier.supplierStatus ? '启用成功' : '停用成功')
  })
  api.post('/shop/supplier/delete', (call) => {
    const supplier = find(call)
    // A supplier must be switched off before it can be deleted, and even then it is only flagged.
    if (supplier.supplierStatus) refuse('供货商已启用，无法删除', 201)
    supplier.deleted = true
    return done('删除成功')
  })

  // The suppliers of a material; null if there is none.
  api.get('/shop/supplier/raw/supplier', ({ world, query }) => {
    // Both sides are turned into numbers, so leading zeros don't matter.
    const material = materialsOf(world).find(({ rawNo }) => Number(rawNo) === Number(query.rawNo))
    const found = suppliersFor(world, material?.id ?? 0)
    return found.length ? found.map(({ supplierId, supplierName }) => ({ supplierId, supplierName })) : null
  })

  api.get('/shop/supplier/supplier/testing', ({ world, query }) => {
    const supplier = supplierOf(world, query.supplierId)
    const { keyWord = '', rawType } = query
    // Name and number are joined by a space before the search, so a keyword can match either of
    // them. An unknown supplier gives null, one without matching rows an empty list.
    return supplier
      ? testsOf(world, supplier).filter(
          (row) =>
            fits(row, query, 'rawId', 'status') &&
            isAmong(rawType, row.rawType) &&
            `${row.rawName} ${row.rawNo}`.includes(keyWord),
        )
      : null
  })
  api.post('/shop/supplier/updateTesting', (call) => {
    const { rawId, reportFile = '', effectiveTime = '' } = call.body
    const supplier = find(call)
    // Reports are accepted only for materials among the supplier's current rows, so none is stored
    // for a material that was dropped meanwhile.
    if (!byId(testsOf(call.world, supplier), 'rawId', rawId)) refuse('该原料已不由此供货商供应')
    // There is one report for each material: a new one replaces the old, and missing fields become
    // empty.
    supplier.reports[Number(rawId)] = { reportFile, effectiveTime }
    return done('保存成功')
  })
}
