/*
 * Maintains a store's raw materials and the categories that they belong to. New and edited entries
 * are checked for form and duplicates before they are stored, and write is the one place that
 * copies a sent material into a stored one. Lists are described afresh for a request, with counts
 * and suppliers worked out from the other collections.
 */
import { byId, done, nextId, fits, overwrite, paged, refuse, type Api, type World } from '../api.ts'
import { stamp } from '../days.ts'
import {
  allMaterials,
  categoriesOf,
  describeMaterial,
  materialsOf,
  type Material,
} from '../store/materials.ts'
import { describeSupplier, suppliersOf } from '../store/suppliers.ts'

const named = /^[\u4e00-\u9fa5A-Za-z0-9]{1,10}$/
/**
 * The highest number plus one: 3 and 7 give 8, and gaps aren't filled. The 0 makes an empty list
 * start at 1, as Math.max without arguments is -Infinity.
 */
const nextNumber = (numbers: (string | number)[]) => Math.max(0, ...numbers.map(Number)) + 1

/** Refuses a material with wrong or duplicate values. `id` is that of an edited material. */
function check(world: World, sent: Record<string, unknown>, id?: number) {
  // An edited material must not clash with its own name and number. For a new one id is undefined
  // and nothing is left out.
  const others = materialsOf(world).filter((material) => material.id !== id)
  if (!named.test(String(sent.rawName ?? ''))) refuse('原料名称只能输入中文、英文和数字，最多10位')
  if (!/^\d{1,4}$/.test(String(sent.rawNo ?? ''))) refuse('原料编号只能输入4位以内正整数')
  if (!byId(categoriesOf(world), 'id', sent.rawType)) refuse('原料类别不存在')
  // Compared as numbers, so 0012 and 12 are duplicates.
  if (others.some(({ rawNo }) => Number(rawNo) === Number(sent.rawNo))) refuse('原料编号已存在')
  if (others.some(({ rawName }) => rawName === sent.rawName)) refuse('原料名称已存在')
}

/** Takes over what the app sent of a material. */
function write(material: Material, body: Material) {
  overwrite(material, body, 'rawName', 'rawNo', 'rawPicture', 'rawBrand', 'unit', 'remark')
  // The type is stored as a number because the count per category compares it strictly with the
  // category's id. The new time moves the material to the top of the list, which sorts by it.
  Object.assign(material, { rawType: Number(body.rawType), updateTime: stamp(new Date()) })
}

/** The store's library of raw materials with its categories. */
export default function materials(api: Api) {
  api.get('/raw/material/type/select/list', ({ world, query }) =>
    categoriesOf(world)
      .filter((category) => fits(category, query, 'isActive'))
      .sort((a, b) => a.typeSort - b.typeSort)
      .map((category) => ({
        ...category,
        rawMaterialTotal: materialsOf(world).filter(({ rawType }) => rawType === category.id).length,
      })),
  )
  api.get('/raw/material/type/get/typeSort', ({ world }) =>
    nextNumber(categoriesOf(world).map(({ typeSort }) => typeSort)),
  )
  api.post('/raw/material/type/add', ({ world, body }) => {
    const { typeName, typeSort, typeNo, ticketRequire = '' } = body
    const all = categoriesOf(world)
    if (!named.test(typeName ?? '')) refuse('类型名称只能输入中文、英文和数字')
    if (!/^[A-Za-z0-9]{1,2}$/.test(typeNo ?? '')) refuse('类别编号只能输英文和数字')
    // Name and number must each be unique within the store's categories.
    if (all.some((category) => category.typeName === typeName)) refuse('类别名称已存在')
    if (all.some((category) => category.typeNo === typeNo)) refuse('类别编号已存在')
    const id = nextId(world, all)
    all.push({
      id,
      shopId: world.shopId,
      typeName,
      typeSort: Number(typeSort),
      typeNo,
      ticketRequire,
      isActive: 1,
    })
    return done('新增成功')
  })

  api.get('/raw/material/list', ({ world, query }) =>
    paged(
      materialsOf(world)
        .filter((material) => fits(material, query, 'rawType'))
        .filter(({ rawName, rawNo }) => (rawName + rawNo).includes(query.rawName ?? ''))
        .sort((a, b) => b.updateTime.localeCompare(a.updateTime))
        .map((material) => describeMaterial(world, material)),
      query,
    ),
  )
  // Here rawTypeId has to be sent: without it no type matches and the list is empty.
  api.get('/raw/material/list/new', ({ world, query }) =>
    materialsOf(world)
      .filter(({ rawType }) => String(rawType) === query.rawTypeId)
      .map((material) => describeMaterial(world, material)),
  )
  api.post('/raw/material/listAll', ({ world }) =>
    materialsOf(world).map((material) => describeMaterial(world, material)),
  )
  api.get('/raw/material/rawMaterialById', ({ world, query }) => {
    const material = byId(materialsOf(world), 'id', query.id) ?? refuse('该原料已被删除')
    // The link is kept by the suppliers, in their rawIds. Without any supplier the field is
    // undefined rather than an empty list.
    const suppliers = suppliersOf(world).filter(({ rawIds }) => rawIds.includes(material.id))
    return {
      ...describeMaterial(world, material),
      shopSupplierList: suppliers.length
        ? suppliers.map((supplier) => describeSupplier(world, supplier))
        : undefined,
    }
  })
  // Counts on from the numbers in allMaterials, not just materialsOf, and pads to four digits:
  // after 41 comes 0042.
  api.get('/raw/material/get/rawNo', ({ world }) =>
    String(nextNumber(allMaterials(world).map(({ rawNo }) => rawNo))).padStart(4, '0'),
  )

  api.post('/raw/material/add', ({ world, body }) => {
    // Refuses before the material exists; the new object is then filled by write and added last,
    // so the list doesn't hold a half-filled one.
    check(world, body)
    const all = allMaterials(world)
    const material = { id: nextId(world, all), shopId: world.shopId } as Material
    write(material, body)
    all.push(material)
    return done('新增成功')
  })
  api.post('/raw/material/update', ({ world, body }) => {
    const material = byId(materialsOf(world), 'id', body.id) ?? refuse('该原料已被删除')
    // Deleting sets a flag and leaves the object in the list. It returns before the checks, so a
    // material can be deleted whatever else the body holds.
    if (body.delFlag === '2') {
      material.delFlag = '2'
      return done('删除成功')
    }
    // The name of a material of the standard library follows rules of its own.
    if (!material.rawMaterialId) check(world, body, material.id)
    write(material, body)
    return done('修改成功')
  })
}
