/*
 * Serves the calls about a store's stalls: lists, details, adding, changing, switching on and off,
 * and deleting. Adding and updating both go through `save`, which checks the whole form before it
 * changes anything. A stall's picker is the staff member whose `stallId` is that of the stall, so
 * saving and deleting a stall also edit the staff. Deleted stalls are only flagged.
 */
import { byId, done, fits, isAmong, nextId, paged, refuse, type Api, type World } from '../api.ts'
import { deleteDishes } from '../store/dishes.ts'
import { posts, staffOf } from '../store/staff.ts'
import {
  allStalls,
  describeStall,
  stallNatures,
  stallNumbersOf,
  stallsOf,
  type Stall,
} from '../store/stalls.ts'

/**
 * Spread over whoever becomes a stall's picker, so that ordinary staff take on this post along
 * with the stall.
 */
const pickerPost = posts.find(({ postCode }) => postCode === 'shop_picking')!

/** Who may pick goods for a stall beside its current picker: the ordinary staff, and pickers that have no stall. */
const pickersFor = (world: World, current: unknown) =>
  staffOf(world).filter(
    ({ staffId, staffStatus, stallId, postCode }) =>
      String(staffId) === String(current) ||
      (staffStatus === 1 && !stallId && ['shop_staff', 'shop_picking'].includes(postCode)),
  )

/** Stores the fields of a stall's form. Missing fields were emptied. */
function save(world: World, stall: Stall, body: Partial<Stall> & { pickingUser?: number | string }) {
  const { stallId } = stall
  const { stallName = '', stallNo = '', makeUser = '', pickingUser } = body
  // A new stall isn't in the list yet, so it is compared with all of them; a known one may keep
  // its own name and number.
  const others = stallsOf(world).filter((one) => one.stallId !== stallId)
  if (!/^\S{1,7}$/.test(stallName)) refuse('档口名称不符合要求', 201)
  if (others.some((one) => one.stallName === stallName)) refuse('档口名称已存在', 201)
  // A stall may keep the number it has even if the list no longer holds it. A new stall has none,
  // so whatever was sent is looked up.
  if (stallNo !== stall.stallNo && !stallNumbersOf(world).includes(stallNo)) refuse('档口编号不存在', 202)
  if (others.some((one) => one.stallNo === stallNo)) refuse('档口编号已被使用', 202)
  const nature = byId(stallNatures, 'stallNatureId', body.stallNature) ?? refuse('档口性质不存在')
  const before = staffOf(world).find((person) => person.stallId === stallId)
  // The current picker is passed along because they already have a stall and would otherwise not
  // qualify.
  const picker = byId(pickersFor(world, before?.staffId), 'staffId', pickingUser)
  if (pickingUser && !picker) refuse('该领料人已负责其他档口，请重新选择', 204)

  // Nothing was changed up to here, so a refused form leaves the stall and the staff as they were.
  Object.assign(stall, { stallName, stallNo, stallNature: nature.stallNatureId, makeUser })
  // The former picker must be released first: if the same person is chosen again, the reverse
  // order would clear the stall just given to them.
  if (before) before.stallId = undefined
  if (picker) Object.assign(picker, { stallId, ...pickerPost })
}

export default function stalls(api: Api) {
  const find = (world: World, id: unknown) =>
    byId(stallsOf(world), 'stallId', id) ?? refuse('该档口已被删除', 203)

  api.get('/shop/stall/all/list', ({ world }) => stallsOf(world).map((stall) => describeStall(world, stall)))
  const open = (world: World) => stallsOf(world).filter(({ stallStatus }) => stallStatus === 1)
  api.get('/shop/stall/active', ({ world }) => open(world).map((stall) => describeStall(world, stall)))
  api.get('/shop/stall/stall/name', ({ world }) =>
    open(world).map(({ stallId, stallName }) => ({ stallId, stallName })),
  )
  api.get('/shop/stall/page', ({ world, query }) =>
    paged(
      stallsOf(world)
        .filter((stall) => fits(stall, query, 'stallNature', 'stallStatus'))
        .map((stall) => describeStall(world, stall)),
      query,
    ),
  )
  api.get('/shop/stall/detail', ({ world, query }) => describeStall(world, find(world, query.stallId)))

  api.get('/shop/stall/no/list', ({ world }) =>
    stallNumbersOf(world).filter((number) => stallsOf(world).every(({ stallNo }) => stallNo !== number)),
  )
  api.post('/shop/stall/nature/stallNatureList', () => stallNatures)
  api.get('/business/staff/pickingSelectStaff', ({ world, query }) => pickersFor(world, query.staffId))

  api.post('/shop/stall/add', ({ world, body }) => {
    const all = allStalls(world)
    const stallId = nextId(world, all, 'stallId')
    const stall = { stallId, shopId: world.shopId, stallStatus: 1 } as Stall
    save(world, stall, body)
    // Added only after `save` accepted the form, so a refused one leaves no half-filled stall
    // behind.
    all.push(stall)
    return done('添加成功', stallId)
  })
  api.post('/shop/stall/update', ({ world, body }) => {
    save(world, find(world, body.stallId), body)
    return done('修改成功')
  })
  // In both calls, the field with the stall's id is named like that of a person.
  api.post('/shop/stall/update/stauts', ({ world, body }) => {
    // Only the text "1" switches a stall on; any other value switches it off.
    const isOn = body.status === '1'
    find(world, body.staffId).stallStatus = isOn ? 1 : 0
    return done(isOn ? '启用成功' : '停用成功')
  })
  api.post('/shop/stall/delete', ({ world, query }) => {
    const stall = find(world, query.staffId)
    if (stall.stallStatus) refuse('请先停用档口', 201)
    stall.delFlag = '2'
    deleteDishes(world, ({ stallId }) => stallId === stall.stallId)
    // Staff that still point to the stall would not be offered as pickers for another one.
    for (const person of staffOf(world)) if (person.stallId === stall.stallId) person.stallId = undefined
    return done('删除成功')
  })
  api.post('/shop/food/library/batch/delete', ({ world, body }) => {
    if (!body.ids) refuse('请选择要删除的菜品')
    deleteDishes(world, ({ libraryId }) => isAmong(body.ids, libraryId))
    return done('删除成功')
  })
}
