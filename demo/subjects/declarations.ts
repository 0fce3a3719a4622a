/*
 * Takes purchase declarations from draft to decision, for the canteen (type 1) and for its stalls
 * (type 2). A canteen declaration moves along status: 3 when new, 4 once submitted, 0 once passed.
 * One of a stall moves along stallDeclarationStatus: '0' new, '1' submitted, then '2' passed, '3'
 * taken over or '4' returned. No timer is involved: overdue submissions pass when a list, a single
 * look or a canteen submission calls review. Saving and taking over both send their lines through
 * readLines, which checks them before anything is stored.
 */
import { byId, done, fits, nextId, paged, refuse, type Api, type Call, type World } from '../api.ts'
import { dayOf, isBetween, stamp, plainDay } from '../days.ts'
import {
  declarationNo,
  declarationsOf,
  describeDeclaration,
  type Declaration,
  type DeclarationLine,
} from '../store/declarations.ts'
import { materialOf } from '../store/materials.ts'
import { ownStall } from '../store/stalls.ts'
import { supplierOf } from '../store/suppliers.ts'

const isPicker = ({ account }: Call) => account.roleKey === 'shop_picking'

/**
 * Callers use the result unchecked, so this relies on refuse never returning.
 */
const find = (world: World, id: unknown) => byId(declarationsOf(world), 'id', id) ?? refuse('该报单已被删除')

/** The canteen sees its own declarations and what stalls have submitted; a stall picker those of the stall. */
function visible(call: Call, { declarationType, stallId, stallDeclarationStatus }: Declaration) {
  // Type '1' asks for the canteen's own declarations, any other non-empty value for those of
  // stalls.
  const type = call.query.declarationType
  if (type && (type === '1') !== (declarationType === 1)) return false
  // This stands before the shortcut for a given type, so naming a type doesn't show a picker the
  // declarations of other stalls.
  if (isPicker(call)) return stallId === ownStall(call.world)?.stallId
  if (type) return true
  // Without a type, a stall's declaration shows up only in state '2' or '5'. One that still waits
  // in '1' is found by asking for stall declarations.
  return declarationType === 1 || ['2', '5'].includes(stallDeclarationStatus)
}

/** Somebody at the head office passes what the store has submitted, within half a minute. */
function review(world: World) {
  // Maps a declaration's id to the time it was submitted, in milliseconds.
  const submitted = world.store.keep('submitted declarations', () => new Map<number, number>())
  for (const [id, time] of submitted) {
    // Submitted at 12:00:00, a declaration is still 4 when looked at 20 seconds later, and becomes
    // 0 at the first look from 12:00:30 on.
    if (Date.now() - time < 30_000) continue
    find(world, id).status = 0
    submitted.delete(id)
  }
  // The caller that submits a declaration adds it to this same map.
  return submitted
}

/**
 * A stall's declaration is locked from its submission until the canteen returns it, which makes it
 * '4' and open to changes again.
 */
const canChange = ({ declarationType, status, stallDeclarationStatus }: Declaration) =>
  declarationType === 1 ? status === 0 || status === 3 : ['0', '4'].includes(stallDeclarationStatus)

/**
 * Checks the sent lines and returns copies with ids. It stores nothing itself, so one refused line
 * leaves the declaration as it was.
 */
function readLines(world: World, declaration: Declaration | undefined, sent: DeclarationLine[] = []) {
  // Line ids are unique across all declarations. The new lines aren't stored yet, so the id is
  // counted up here instead of being asked for again.
  let next = nextId(
    world,
    declarationsOf(world).flatMap(({ lines }) => lines),
  )
  // Each id of the declaration can be kept once, as delete is true only the first time. With own
  // ids 5 and 6 and next at 9, sent ids 5, 5, 2 become 5, 9, 10.
  const own = new Set(declaration?.lines.map(({ id }) => id))
  return sent.map((line) => {
    // Written as a negation so that text that isn't a number, which gives NaN, is refused like
    // zero and negatives.
    if (!(Number(line.number) > 0)) refuse(`${line.rawName}的采购数量不正确`)
    if (!line.specs) refuse(`请填写${line.rawName}的采购单位`)
    if (!materialOf(world, line.rawMaterialId)) refuse(`${line.rawName}已不在原料库中`)
    if (supplierOf(world, line.supplierId)?.supplierStatus !== 1) refuse(`${line.rawName}的供货商已停用`)
    // Lines of other declarations are copied, and new ones may have come within the same second.
    return { ...line, number: String(line.number), id: own.delete(line.id) ? line.id : next++ }
  })
}

function save(call: Call) {
  const { world, body, account } = call
  const existing = body.customsDeclarationId && find(world, body.customsDeclarationId)
  if (existing && !canChange(existing)) refuse('该报单已提交，不能修改')
  const lines = readLines(world, existing, body.declarationDetailList)
  const now = stamp(new Date())
  const person = account.nickName
  if (existing) {
    // The sent lines replace the old ones as a whole, so a line left out is gone. Date and state
    // stay: a returned declaration remains '4' until it is submitted again.
    Object.assign(existing, { lines, updateTime: now, updateBy: person })
    return done('保存成功')
  }

  // Only a new declaration needs lines here. An existing one may be saved empty, but can't be
  // submitted that way.
  if (!lines.length) refuse('请添加原料')
  const declarationDate = plainDay(body.createTime) || now.slice(0, 10)
  // Days are written year first with leading zeros, so comparing the strings compares the dates.
  if (declarationDate > dayOf(new Date())) refuse('报单日期不能晚于今天')
  const ofStall = String(body.declarationType) === '2'
  const stall = ofStall ? (ownStall(world) ?? refuse('您还没有负责的档口')) : undefined
  const all = declarationsOf(world)
  const id = nextId(world, all)
  all.push({
    id,
    shopId: world.shopId,
    declarationType: ofStall ? 2 : 1,
    status: ofStall ? null : 3,
    stallDeclarationStatus: ofStall ? '0' : '',
    declarationNo: declarationNo(declarationDate, id),
    declarationDate,
    stallId: stall?.stallId,
    createTime: now,
    createBy: person,
    updateTime: now,
    updateBy: person,
    lines,
  })
  return done('保存成功')
}

/** The canteen's answer to a stall: submitted as it is, taken over into the canteen's declaration, or returned. */
function examine({ world, query, account }: Call) {
  const declaration = find(world, query.customsDeclarationIds)
  // Each outcome below leaves state '1', so a second answer to the same declaration ends here.
  if (declaration.stallDeclarationStatus !== '1') refuse('该档口报单已审核')
  const update = { updateTime: stamp(new Date()), updateBy: account.nickName }
  if (query.status !== '1') Object.assign(declaration, update, { stallDeclarationStatus: '4' })
  else if (query.type !== '2') Object.assign(declaration, update, { stallDeclarationStatus: '2', status: 0 })
  else {
    // The last stored canteen declaration of the same day that can still be changed takes the
    // lines. One already submitted is passed over.
    const target = declarationsOf(world).findLast(
      (one) =>
        one.declarationType === 1 && one.declarationDate === declaration.declarationDate && canChange(one),
    )
    if (!target) refuse('当日没有可导入的食堂报单，请先新增食堂报单')
    // Without a declaration to own them, all lines get new ids, and the stall keeps its originals.
    // The checks run again, so a supplier stopped since then refuses the import before either
    // declaration is changed.
    target.lines = [...target.lines, ...readLines(world, undefined, declaration.lines)]
    Object.assign(target, update)
    Object.assign(declaration, update, { stallDeclarationStatus: '3' })
  }
  return done('审核成功')
}

/** What the canteen and its stalls are going to buy. */
export default function declarations(api: Api) {
  api.get('/allocation/manager/checkIsAudit', () => true)

  api.get('/customs/declaration/list', (call) => {
    const { world, query } = call
    // Has to run before the filters, which would otherwise see states that are out of date.
    review(world)
    const rows = declarationsOf(world)
      .filter((one) => visible(call, one))
      .filter(
        ({ id, declarationNo, declarationDate, createBy }) =>
          createBy.includes(query.createBy ?? '') &&
          declarationNo.includes(query.declarationNo ?? '') &&
          isBetween(declarationDate, query.createTimeStart, query.createTimeEnd) &&
          // A declaration can't be imported into itself.
          String(id) !== query.customsDeclarationId,
      )
      .filter((one) => fits(one, query, 'status', 'stallDeclarationStatus', 'stallId'))
      .sort((a, b) => b.declarationDate.localeCompare(a.declarationDate) || b.id - a.id)
    return paged(
      rows.map((one) => describeDeclaration(world, one)),
      query,
    )
  })
  api.get('/customs/declaration/getById', ({ world, query }) => {
    review(world)
    return describeDeclaration(world, find(world, query.customsDeclarationId))
  })
  // A declaration without lines has no list.
  api.post('/customs/declaration/detail/list', ({ world, body }) => {
    const { lines } = find(world, body.customsDeclarationId)
    if (!lines.length) return null
    return lines.map((line) => {
      const { unit, rawTypeNo } = materialOf(world, line.rawMaterialId) ?? {}
      // The amount is stored as text. A line whose id is divisible by 4 sends it as a number:
      // '2.5' goes out as 2.5 for id 8, but as '2.5' for id 9.
      return { ...line, unit, rawTypeNo, number: line.id % 4 ? line.number : Number(line.number) }
    })
  })

  api.post('/customs/declaration/detail/appSave', save)
  api.post('/customs/declaration/update', ({ world, body, account }) => {
    const declaration = find(world, body.id)
    if (!declaration.lines.length) refuse('请添加原料')
    // A status in the body means a canteen submission, which needs status 3. Without it, a stall
    // submits, from '0' or '4'.
    const waits = body.status ? declaration.status === 3 : canChange(declaration)
    if (!waits) refuse('该报单已提交，请勿重复提交')
    if (body.status) {
      declaration.status = 4
      // Starts the half minute after which review passes the declaration.
      review(world).set(declaration.id, Date.now())
    } else declaration.stallDeclarationStatus = '1'
    Object.assign(declaration, { updateTime: stamp(new Date()), updateBy: account.nickName })
    return done('提交成功')
  })
  api.get('/customs/declaration/stallExamine', examine)
}
