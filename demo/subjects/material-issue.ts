/*
 * Moves raw materials out of stock to the stalls of a store by way of issues. An issue starts open
 * with status 0, collects lines that each point to a stock line, and gets status 1 when takeOut
 * books it; from then on findOpen refuses changes. An open issue reserves nothing, so quantities
 * are checked when a line is added or changed and once more at booking. Two shortcuts build a
 * whole issue at once: from a declaration, which stays open, and from an acceptance, which is
 * booked immediately.
 */
import { sum } from '../../src/services/decimals.ts'
import { byId, done, fits, isAmong, nextId, paged, refuse, type Api, type Call, type World } from '../api.ts'
import { dayOf, isBetween, stamp, plainDay } from '../days.ts'
import { amountOf, asDecimals } from '../store/acceptances.ts'
import { declarationsOf } from '../store/declarations.ts'
import { allStalls, describeStall, stallsOf } from '../store/stalls.ts'
import { allStock, countTypes, describeStock, issuesOf, partsOf, stockOf } from '../store/stock.ts'
import {
  endOf,
  pickingNo,
  stateOf,
  takeOut,
  type Issue,
  type IssueLine,
  type StockLine,
} from '../store/stockLines.ts'
import { closeRegistration } from './stock.ts'

const find = (world: World, id: unknown) => byId(issuesOf(world), 'id', id) ?? refuse('该出库单不存在')

/** An issue whose lines may still change. */
function findOpen(world: World, id: unknown) {
  const issue = find(world, id)
  if (issue.status) refuse('该出库单已出库，不能修改')
  return issue
}

const openStalls = (world: World) =>
  stallsOf(world)
    .filter(({ stallStatus }) => stallStatus === 1)
    .map((stall) => describeStall(world, stall))

/**
 * Searches the open stalls only, so a closed stall is refused just like an unknown one.
 */
const findStall = (world: World, id: unknown) =>
  byId(openStalls(world), 'stallId', id) ?? refuse('该档口已停用，请重新选择')

/**
 * Undefined when the stock line can't be found, which totals allows for.
 */
const goodsOf = (world: World, { inventoryId }: IssueLine) => {
  const line = byId(allStock(world), 'id', inventoryId)
  return line && describeStock(world, line)
}

/**
 * Three lines of which two share a type give 2 types and 3 materials. Lines whose stock isn't
 * found count together as one type.
 */
function totals(world: World, lines: IssueLine[]) {
  return {
    rawTypeNum: new Set(lines.map((line) => goodsOf(world, line)?.rawType)).size,
    rawNum: lines.length,
    amountTotal: amountOf(lines),
  }
}

/**
 * The lines and both pictures are taken out of the result; totals stands in for the lines, and the
 * pictures have a request of their own.
 */
function describeIssue(
  world: World,
  { lines, pickingSignPicture: _sign, pickingPicture: _photos, ...issue }: Issue,
) {
  // Not limited to open stalls, as an issue outlives the closing of its stall. If none is found,
  // number and name stay undefined.
  const stall = byId(allStalls(world), 'stallId', issue.stallId)
  return { ...issue, stallNo: stall?.stallNo, stallName: stall?.stallName, ...totals(world, lines) }
}

/** A line with its material, and with the state and the day of its stock. */
const describeLine = (world: World, line: IssueLine) => ({
  ...goodsOf(world, line)!,
  ...line,
  ...asDecimals(line),
})

/**
 * An unknown issue gives an empty list. Ids in the result are those of the issue's lines, since
 * describeLine spreads the line over its stock; filtering and deleting by line id depend on that
 * order.
 */
const linesOf = (world: World, pickingId: unknown) =>
  (byId(issuesOf(world), 'id', pickingId)?.lines ?? []).map((line) => describeLine(world, line))

/**
 * The details come last and replace the defaults, such as the status or the day. The picking
 * number is still made from the present time, not from a day that was passed in.
 */
function create(world: World, details: Partial<Issue>) {
  const all = issuesOf(world)
  const id = nextId(world, all)
  const now = stamp(new Date())
  const issue: Issue = {
    id,
    shopId: world.shopId,
    pickingNo: pickingNo(now, id),
    pickingUser: '',
    status: 0,
    createTime: now,
    updateTime: now,
    pickingSignPicture: '',
    pickingPicture: '',
    lines: [],
    ...details,
  }
  all.push(issue)
  return issue
}

function addLine(world: World, issue: Issue, { id: inventoryId, price, specs }: StockLine, number: string) {
  // Unique among the lines of all issues, because deleting finds the issue by the line's id alone.
  // Price and specs are copied from the stock line, so the issue has its own.
  const id = nextId(
    world,
    issuesOf(world).flatMap(({ lines }) => lines),
  )
  issue.lines.push({ id, inventoryId, number, price, specs })
}

/** The stock must have the quantity that is asked for, besides what the issue's other lines take of it. */
function check(world: World, inventoryId: unknown, number: unknown, others: IssueLine[] = []) {
  const line = byId(stockOf(world), 'id', inventoryId) ?? refuse('该原料已无库存')
  // At most two decimals. The pattern lets 0 and 0.00 through, hence the second test.
  if (!/^\d+(\.\d{1,2})?$/.test(String(number)) || !(Number(number) > 0)) refuse('出库数量只能输入正数')
  const taken = others.filter((other) => other.inventoryId === line.id).map((other) => other.number)
  // With 5 in stock and 3 on another line, 2 passes and 2.5 is refused. The quantities go through
  // the decimal sum because plain addition makes 0.1 + 0.2 slightly more than 0.3.
  if (Number(sum([number as string, ...taken])) > Number(line.number)) refuse('领用数量不能大于库存数量')
  return line
}

function addIssues(api: Api) {
  api.get('/picking/pickingList', ({ world, query }) => {
    const { pickingId, keyword = '', startTime, endTime } = query
    // Issues are described before the keyword is applied, as the stall's name isn't part of the
    // stored issue. The latest day comes first, and within a day the highest id.
    const rows = issuesOf(world)
      .filter(({ id }) => isAmong(pickingId, id))
      .filter(({ createTime }) => isBetween(createTime, startTime, endTime))
      .map((issue) => describeIssue(world, issue))
      .filter(({ stallName, pickingUser }) => `${stallName ?? ''} ${pickingUser}`.includes(keyword))
      .sort((a, b) => b.createTime.slice(0, 10).localeCompare(a.createTime.slice(0, 10)) || b.id - a.id)
    return paged(rows, query)
  })
  api.post('/picking/pickingUpdate', ({ world, body }) => {
    const issue = findOpen(world, body.id)
    const { stallId, pickingUserName = '' } = findStall(world, body.stallId)
    // Without a status this just changes the stall, and the picker becomes the one set for that
    // stall. With a status the request books the issue, using the picker it sent.
    if (!body.status) {
      // The signature belongs to the picker of the old stall.
      if (issue.stallId !== stallId) issue.pickingSignPicture = ''
      Object.assign(issue, { stallId, pickingUser: pickingUserName, updateTime: stamp(new Date()) })
      return done('修改成功')
    }
    const { pickingUser, pickingSignPicture } = body
    const day = plainDay(body.createTime)
    if (!issue.lines.length) refuse('请选择出库原料')
    if (!pickingUser) refuse('请输入领料人姓名')
    if (!pickingSignPicture) refuse('领料人签字')
    if (day > dayOf(new Date())) refuse('出库日期不能晚于今天')
    // A line is checked together with those before it. If two lines take 3 each from a stock of 5,
    // the first passes and the second is refused at 6. Stock may also have shrunk since the lines
    // were added.
    issue.lines.forEach((line, i) => check(world, line.inventoryId, line.number, issue.lines.slice(0, i)))
    // Comes after the last refusal, so a rejected booking leaves stock and issue alone.
    takeOut(allStock(world), issue)
    Object.assign(issue, { stallId, pickingUser, pickingSignPicture, status: 1 })
    // Without a day in the request the issue keeps the one it has.
    if (day) issue.createTime = day
    issue.updateTime = stamp(new Date())
    return done('出库成功')
  })
  api.get('/picking/pickingMaterials', ({ world, query }) => {
    const { pickingSignPicture, pickingPicture } = find(world, query.pickingId)
    return { pickingSignPicture, pickingDetailList: pickingPicture || null }
  })
  api.get('/picking/update/pickingMaterials', ({ world, query }) => {
    // A picture missing from the query is stored as empty, so both have to be sent even if one
    // changes.
    const { pickingSignPicture = '', pickingPicture = '' } = query
    Object.assign(findOpen(world, query.pickingId), { pickingSignPicture, pickingPicture })
  })

  api.get('/picking/stallList', ({ world, query }) => {
    const rows = openStalls(world)
      .filter(({ stallName }) => stallName.includes(query.stallName ?? ''))
      .map(({ stallId, stallNo, stallName, pickingUserName }) => {
        // Booked issues of the period; open ones don't count as received. A stall without any gets
        // status 0.
        const issues = issuesOf(world)
          .filter((issue) => issue.stallId === stallId && issue.status === 1)
          .filter(({ createTime }) => isBetween(createTime, query.startTime, query.endTime))
        // The latest update is the last of the sorted texts. With no issues the index is -1 and
        // the value undefined.
        return {
          ...{ stallId, stallNo, stallName, pickingUserName },
          status: issues.length ? 1 : 0,
          updateTime: issues.map(({ updateTime }) => updateTime).sort()[issues.length - 1],
          ...totals(
            world,
            issues.flatMap(({ lines }) => lines),
          ),
        }
      })
      .filter((row) => fits(row, query, 'status'))
    return paged(rows, query)
  })
}

function addLines(api: Api) {
  api.get('/picking/detail/pickingDetailList', ({ world, query }) =>
    paged(
      linesOf(world, query.pickingId).filter(
        ({ id, rawType }) => isAmong(query.pickingDetailId, id) && isAmong(query.rawType, rawType),
      ),
      query,
    ),
  )
  api.post('/picking/detail/pickingDetail/rawTypeList', ({ world, body }) => {
    const types = countTypes(world, linesOf(world, body.pickingId))
    return types.length ? types : null
  })
  api.post('/picking/detail/pickingDetailAdd', ({ world, body }) => {
    // Quantity and stall are checked before create runs, so a refused first line leaves no empty
    // issue behind.
    const line = check(world, body.inventoryId, body.number)
    const { stallId, pickingUserName = '' } = findStall(world, body.stallId)
    const issue = body.pickingId
      ? findOpen(world, body.pickingId)
      : create(world, {
          ...{ stallId, pickingUser: pickingUserName },
          ...(body.createTime && { createTime: plainDay(body.createTime) }),
        })
    // One line per stock line is allowed here, which is why the check above needs no other lines.
    if (issue.lines.some(({ inventoryId }) => inventoryId === line.id)) refuse('该原料已在出库单中')
    addLine(world, issue, line, String(body.number))
    issue.updateTime = stamp(new Date())
    return issue.id
  })
  api.post('/picking/detail/pickingDetailUpdate', ({ world, body }) => {
    const issue = findOpen(world, body.pickingId)
    const line = byId(issue.lines, 'id', body.id) ?? refuse('该出库原料已被删除')
    // The line itself is left out, or its old quantity would count as well: raising 4 to 5 with 5
    // in stock would be seen as 9.
    const others = issue.lines.filter((other) => other !== line)
    check(world, line.inventoryId, body.number, others)
    line.number = String(body.number)
    issue.updateTime = stamp(new Date())
    return done('修改成功')
  })
  api.get('/picking/detail/pickingDetailDelete', ({ world, query }) => {
    // The request names just the line, so its issue is searched for first; findOpen then refuses
    // if it has been booked.
    const holder = issuesOf(world).find(({ lines }) => byId(lines, 'id', query.pickingDetailIds))
    const issue = findOpen(world, holder?.id)
    issue.lines = issue.lines.filter(({ id }) => String(id) !== query.pickingDetailIds)
    issue.updateTime = stamp(new Date())
    return done('删除成功')
  })
}

/** Makes an issue of what a declaration asked for, as far as stock has it: what expires first goes first. */
function fromDeclaration({ world, query }: Call) {
  const declaration = byId(declarationsOf(world), 'id', query.declarationId) ?? refuse('请选择报单')
  const day = plainDay(query.pickingTime)
  if (day > dayOf(new Date())) refuse('出库日期不能晚于今天')
  // What is left of each stock line: a declaration may ask for the same material twice.
  const left = new Map(stockOf(world).map((line) => [line, Number(line.number)]))
  const taken = declaration.lines.flatMap(({ rawMaterialId, number, specs }) => {
    let wanted = Number(number)
    // Lines must match in material and specs. Those without an end date are sorted as 9999, after
    // the dated ones.
    return [...left.keys()]
      .filter((line) => line.rawId === rawMaterialId && line.specs === specs && stateOf(line) !== 2)
      .sort((a, b) => (endOf(a) ?? '9999').localeCompare(endOf(b) ?? '9999'))
      .flatMap((line) => {
        // Wanting 10 from lines with 4 and 8 takes 4, then 6, and leaves 2 for a later request of
        // the same material. Lines reached with nothing more wanted have a share of 0 and are
        // dropped. A shortage isn't refused: the issue gets what there is.
        const share = Math.min(wanted, left.get(line)!)
        wanted = Number(sum([wanted, -share]))
        left.set(line, Number(sum([left.get(line), -share])))
        return share > 0 ? [{ line, number: String(share) }] : []
      })
  })
  // Nothing to hand out creates no issue.
  if (!taken.length) return null
  // A stall that has closed is no reason to refuse; the issue is made without stall and picker, to
  // be completed before booking.
  const stall = byId(openStalls(world), 'stallId', declaration.stallId)
  const issue = create(world, {
    stallId: stall?.stallId,
    pickingUser: stall?.pickingUserName ?? '',
    createTime: day,
  })
  for (const { line, number } of taken) addLine(world, issue, line, number)
  return issue.id
}

/** Hands all that was registered of an acceptance to one stall, which ends its registration. */
function quickly(call: Call) {
  const { world, body } = call
  const { stallId, pickingUserName } = findStall(world, body.stallId)
  if (!pickingUserName) refuse('该档口暂未设置领料人，请前往档口管理处设置')
  const day = plainDay(body.pickingDate)
  if (!day || day > dayOf(new Date())) refuse('请选择出库日期')
  // Ends the registration, so it follows the checks of stall, picker and day.
  const { items } = closeRegistration(call, body.acceptanceId)
  const issue = create(world, {
    stallId,
    pickingUser: pickingUserName,
    status: 1,
    createTime: day,
  })
  // includes compares objects by identity: a part is issued if that very object is still in stock,
  // and then with its whole quantity.
  const left = stockOf(world)
  for (const line of items.flatMap((item) => partsOf(world, item)).filter((part) => left.includes(part)))
    addLine(world, issue, line, line.number)
  takeOut(allStock(world), issue)
  return done('出库成功')
}

/** Raw materials that go out of stock to the store's stalls. */
export default function materialIssue(api: Api) {
  addIssues(api)
  addLines(api)
  api.get('/picking/detail/declarationPicking', fromDeclaration)
  api.post('/picking/detail/quick/picking', quickly)
}
