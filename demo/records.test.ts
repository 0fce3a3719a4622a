/*
 * Calls the demo as the app would and checks that its answers agree with each other: a figure with
 * the list behind it, or a figure before and after a change. Each case signs in under a user name
 * of its own, though all of them share the one demo that signIn creates. Calls go through `ask`,
 * which gives the whole reply, or through `read`, which gives just its data. Two tests also set
 * the clock, because what they check depends on the hour.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { routes } from '../src/services/routes.ts'
import { daysAgo, isBetween, stamp } from './days.ts'
import { signIn } from './signIn.ts'

// Some tests set the system time, and without this the later ones would run at that hour, too.
afterEach(() => void vi.useRealTimers())

type Ask = Awaited<ReturnType<typeof signIn>>
/**
 * Drops the code and the message of a reply, so calls that may be refused are checked with `ask`
 * instead.
 */
const read = async (ask: Ask, path: string) => (await ask(path)).data

test.each(['2099-03-01', '2099.03.01', '2099/3/1', '2099年03月01日'])(
  'a health certificate that is renewed until %s is no risk',
  async (healthStopTime) => {
    // Length and separator together tell the cases apart: the first two dates are both 10 long,
    // and only "-" and "." make their accounts differ.
    const ask = await signIn(`chenhui-${healthStopTime.length}${healthStopTime[4]}`)
    const risks = () => read(ask, '/home/page/health/update/risk?shopId=1')
    const before = await risks()
    const { records } = await read(ask, '/business/staff/page?shopId=1&size=99&healthStatus=1')
    expect(records).toHaveLength(before)
    // The edit sends the whole record back with new dates. Only the end date changes its form from
    // case to case; the start date keeps its dots.
    const renewed = { ...records[0], healthStartTime: '2026.03.01', healthStopTime }
    expect(await ask('/business/staff/health/edit', renewed)).toMatchObject({ code: 200 })
    expect(await risks()).toBe(before - 1)
    // This is a separate figure from the one above, and it must be 0 after the renewal however
    // many risks the other still counts.
    expect(await read(ask, '/home/page/health/risk?shopId=1')).toBe(0)
  },
)

// Each row has an alarm type and the path of the home tab's figure for that type.
test.each([
  [1, '/home/page/ai/action/check/message'],
  [3, '/home/page/high/temperature/no/people/message'],
])(
  'alarms of type %s that somebody handled are no risk any more, but can still be read',
  async (alarmType, count) => {
    const ask = await signIn(`chenhui-alarm${alarmType}`)
    const list = `/data/statistics/alarm/overview/detail?shopId=1&alarmType=${alarmType}&dateType=6`
    const { total } = await read(ask, list)
    expect(total).toBe(await read(ask, `${count}?shopId=1`))
    // Without any alarms the two figures would agree at 0, and the checks after the handling would
    // prove nothing.
    expect(total).toBeGreaterThan(0)
    await ask(`/home/page/alarm/batch/handle?shopId=1&alarmType=${alarmType}`)
    // Handling must not shorten the list; only the home tab's figure falls to 0.
    expect((await read(ask, list)).total).toBe(total)
    expect(await read(ask, `${count}?shopId=1`)).toBe(0)
  },
)

test('every entry of the workbench opens a page of the app', async () => {
  const groups = await read(await signIn('zhoumin-menu'), '/system/user/get/application/routers')
  // The query is cut off, as routes are compared by path alone: "/pages/a?type=1" counts as
  // "/pages/a".
  const addresses = groups.flatMap(({ children }: { children: { component: string }[] }) =>
    children.map(({ component }) => component.replace(/\?.*/, '')),
  )
  const pages: string[] = routes.map(({ path }) => path)
  // The app itself knows where the scenes are now.
  const scenes = '/pages/shop/wisdom-space/index/index'
  // Makes sure that the exception in the next check is still needed.
  expect(addresses).toContain(scenes)
  // Compares the unknown addresses with an empty list, so that a failure names them.
  expect(addresses.filter((address: string) => address !== scenes && !pages.includes(address))).toEqual([])
})

test('a declaration that asks for the same goods twice takes no more than there are', async () => {
  const ask = await signIn('chenhui-twice')
  type Line = { id: number; rawName: string; rawId: number; rawStatus: number; number: string }
  // The amounts come as strings, and without Number they would be joined instead of added.
  const total = (lines: Line[]) => lines.reduce((all, { number }) => all + Number(number), 0)
  const stock: Line[] = (await read(ask, '/inventory/inventoryList?shopId=1&size=999')).records
  const garlic = stock.filter(({ rawName, rawStatus }) => rawName === '大蒜' && rawStatus !== 2)
  // Each line asks for half a unit less than the whole stock, so one alone can be met but two
  // can't. With 10 in stock they ask for 9.5 each, 19 together, and the picking must come to 10.
  const line = { ...garlic[0], rawMaterialId: garlic[0].rawId, number: total(garlic) - 0.5 }
  const saved = { shopId: 1, declarationDetailList: [line, line] }
  expect(await ask('/customs/declaration/detail/appSave', saved)).toMatchObject({ code: 200 })
  // Takes the first entry of the list as the declaration that was just saved.
  const [declaration] = (await read(ask, '/customs/declaration/list?shopId=1&status=3')).records

  const today = stamp(new Date()).slice(0, 10)
  const making = `shopId=1&declarationId=${declaration.id}&pickingTime=${today}`
  const pickingId = await read(ask, `/picking/detail/declarationPicking?${making}`)
  const lines: Line[] = (await read(ask, `/picking/detail/pickingDetailList?pickingId=${pickingId}`)).records
  expect(total(lines)).toBe(total(garlic))

  // The picking already holds all the garlic there is, so even one more has to be refused. The
  // refusal must leave the picking fit to be issued afterwards.
  const more = { pickingId, id: lines[0].id, number: Number(lines[0].number) + 1 }
  expect(await ask('/picking/detail/pickingDetailUpdate', more)).toMatchObject({ code: 500 })
  const issue = { id: pickingId, stallId: 1, status: 1, createTime: today }
  const signed = { ...issue, pickingUser: '李建平', pickingSignPicture: '/sign.png' }
  expect(await ask('/picking/pickingUpdate', signed)).toMatchObject({ code: 200 })
})

test('dishes to import come with all that their meals had', async () => {
  const ask = await signIn('chenhui-import')
  const meals = (await read(ask, '/liuyang/record/record/page/new?shopId=1&mealType=2')).records
  // The size counts meals, not dishes: ten meals are asked for, and all the dishes of those ten
  // must come.
  const dishes = await read(ask, '/liuyang/record/history/record?shopId=1&mealType=2&current=1&size=10')
  expect(meals).toHaveLength(10)
  for (const { createTime, varietyOfDishes } of meals) {
    const ofDay = dishes.filter((dish: { createTime: string }) =>
      isBetween(dish.createTime, createTime, createTime),
    )
    expect(ofDay).toHaveLength(varietyOfDishes)
  }
})

test('a night snack is no progress where none is served', async () => {
  const ask = await signIn('chenhui-snack')
  const { rate, total } = await read(ask, '/home/page/liuyang?shopId=1')
  const [dish] = await read(ask, '/shop/food/library/list/by/shopId?shopId=1&mealType=3')
  const createTime = stamp(new Date()).slice(0, 16)
  // The dishes are a JSON string inside the body, which `ask` then encodes once more.
  const snack = { shopId: 1, mealType: 4, itemWeight: 125, itemArray: JSON.stringify([dish]), createTime }
  await ask('/liuyang/record/add/liuyang/record', snack)
  // The snack is stored, so the total grows by one, but the rate must stay exactly as it was.
  expect(await read(ask, '/home/page/liuyang?shopId=1')).toMatchObject({ rate, total: total + 1 })
})

test('a figure counts the rows that it opens', async () => {
  const ask = await signIn('chenhui-figures')
  const due = await read(ask, '/home/page/self/check/table/risk?shopId=1')
  expect(await read(ask, '/logs/template/need')).toHaveLength(due)

  const feedback = '/complain/log/shopId?shopId=1&overtimeStatus=0'
  const { total } = await read(ask, `${feedback}&replyStatus=0`)
  // The figure goes by the reply status and the list by the handle status, yet both must find the
  // same number of entries.
  const toHandle = await read(ask, `${feedback}&handleStatus=0&isAppHandle=1&size=99`)
  expect(toHandle.total).toBe(total)
  // Advice counts as handled when the store ignores it.
  const advice = toHandle.records.find((log: { complaintCategory: number }) => log.complaintCategory === 2)
  // The empty body is needed: `ask` sends a POST only when it gets a body, and a GET otherwise.
  await ask(`/complain/log/advice/handle?logId=${advice.logId}&adviseStatus=0`, {})
  expect((await read(ask, `${feedback}&replyStatus=0`)).total).toBe(total - 1)
})

// The columns are the hour, the minutes burned and the number of log entries of that day.
test.each([
  [20, 0, 0],
  [22, 30, 2],
])('at %i o’clock a lamp has burned for %i minutes, as its log says', async (hour, minutes, events) => {
  // Set before signing in, so that the sign-in and all later calls happen at this hour.
  vi.setSystemTime(daysAgo(0, hour))
  const ask = await signIn(`chenhui-lamps${hour}`)
  const { disinfectTime } = await read(ask, '/videos/dudiz/device/info?shopId=1&deviceSn=ZW-80501')
  // The number has a plus here and a hyphen in the call above, and both must lead to the same
  // lamp: at 22 o’clock its log has two entries.
  const log = await ask('/shop/scene/device/wir/switch/log/list', { shopId: 1, deviceSn: 'ZW+80501' })
  const today = log.data.filter(({ createTime }: { createTime: string }) => createTime >= stamp(daysAgo(0)))
  expect([disinfectTime, today.length]).toEqual([minutes, events])
})

test('a closed stall offers no dishes for samples; a deleted one takes them along and frees its picker', async () => {
  const ask = await signIn('chenhui-stalls')
  const samples = () => read(ask, '/shop/food/library/list/by/shopId?shopId=1&mealType=1')
  const cooked = (dish: { stallId: number }) => dish.stallId === 2
  // Shows that stall 2 has dishes to lose; otherwise the next check would pass without the
  // closing.
  expect((await samples()).some(cooked)).toBe(true)
  // The field staffId carries the id of the stall here, the same 2 that `cooked` looks for.
  await ask('/shop/stall/update/stauts', { staffId: 2, status: '0' })
  expect((await samples()).some(cooked)).toBe(false)

  expect(await ask('/shop/stall/delete?staffId=2', {})).toMatchObject({ code: 200 })
  expect((await read(ask, '/shop/food/library/xcx/page?shopId=1&stallId=2')).total).toBe(0)
  const pickers = await read(ask, '/business/staff/pickingSelectStaff?shopId=1')
  expect(pickers.map(({ staffName }: { staffName: string }) => staffName)).toContain('郑海燕')
  // Records of goods that were handed out to it still show its name.
  const issues = await read(ask, '/picking/pickingList?shopId=1&size=99')
  expect(issues.records.map(({ stallName }: { stallName: string }) => stallName)).toContain('面点档口')
})

test('who is off is in no record of that day', async () => {
  const ask = await signIn('chenhui-off')
  // The large size puts all rows since that day on one page. A row left out could hide a clash.
  const from = `shopId=1&size=999&beginTime=${stamp(daysAgo(12)).slice(0, 10)}`
  const rowsOf = async (path: string): Promise<Record<string, string>[]> =>
    (await read(ask, `${path}?${from}`)).records
  const attendance = await rowsOf('/shop/attendance/detail/attendanceStatisticsDetail')
  // A status above 2 is taken as being off. Name and date make one key, which the door and fridge
  // records are brought to as well.
  const off = attendance
    .filter(({ attendanceStatus }) => Number(attendanceStatus) > 2)
    .map(({ staffName, attendanceDate }) => `${staffName} ${attendanceDate}`)
  // With nobody off, the last check would compare nothing and pass.
  expect(off).not.toHaveLength(0)
  const [doors, samples] = [
    await rowsOf('/videos/alarm/access/page'),
    await rowsOf('/sample/fridge/event/page'),
  ]
  const seen = [
    ...doors.map(({ personName, createTime }) => `${personName} ${createTime.slice(0, 10)}`),
    ...samples.map(({ operatorName, openTime }) => `${operatorName} ${openTime.slice(0, 10)}`),
  ]
  expect(off.filter((one) => seen.includes(one))).toEqual([])
})

test('the home tab counts the papers of suppliers who are in use', async () => {
  const ask = await signIn('zhoumin-suppliers')
  const expired = '/home/page/supplier/expire/hiatus/risk'
  // The third store buys from somebody whose licence and contract have run out.
  expect(await read(ask, `${expired}?shopId=3`)).toBe(1)
  expect((await read(ask, '/shop/supplier/page?shopId=3&supplierContractRisk=1')).total).toBe(1)

  // In the first one only a supplier who is out of use has an old licence.
  expect(await read(ask, `${expired}?shopId=1`)).toBe(0)
  expect((await read(ask, '/shop/supplier/page?shopId=1&licenseStatus=3')).total).toBe(1)
  // Only the status of supplier 308 changes, not the licence, and that alone takes the figure from
  // 0 to 1.
  await ask('/shop/supplier/change/status', { shopId: 1, supplierId: 308, status: 1 })
  expect(await read(ask, `${expired}?shopId=1`)).toBe(1)
})

test('what a store settles for its samples holds on the home tab and in the list', async () => {
  const ask = await signIn('chenhui-meals')
  // A function, because the number has to be read again after the settings change.
  const waiting = async () =>
    (await read(ask, '/liuyang/record/record/page/new?shopId=1&recordStatus=2')).total
  // How many are taken depends on the time of the day.
  expect((await read(ask, '/home/page/liuyang?shopId=1')).rate).toMatch(/\/3$/)
  expect(await waiting()).toBeGreaterThan(0)

  const profile = await read(ask, '/business/shop/shop/message/1')
  // Sends the whole profile back with two changes. The hours for a night meal turn the rate from
  // "/3" into "/4", and the automatic samples leave no record waiting.
  await ask('/home/page/add/update/shop', { ...profile, nightMealHours: '20:00-21:30', autoPinSample: 1 })
  expect((await read(ask, '/home/page/liuyang?shopId=1')).rate).toMatch(/\/4$/)
  expect(await waiting()).toBe(0)
})

test.each([0, 7])('at %i:10 no record of today lies in the future', async (hour) => {
  // Ten past midnight is the hard case, since hardly any of the day has passed yet.
  vi.setSystemTime(daysAgo(0, hour, 10))
  const [ask, now] = [await signIn(`chenhui-at${hour}`), stamp(new Date())]
  const day = `beginTime=${now.slice(0, 10)}&endTime=${now.slice(0, 10)}`
  const timesOf = async (path: string, name: string): Promise<string[]> => {
    const data = await read(ask, `${path}?shopId=1&size=99&${day}`)
    // Some paths answer with a page that has records, others with the plain list.
    return (data.records ?? data).map((row: Record<string, string>) => row[name])
  }
  const checks = await timesOf('/shop/morning/check/detail/attendance', 'checkTime')
  // Even at 0:10 there must be checks to look at. The other lists may be empty.
  expect(checks).not.toHaveLength(0)
  const others = await Promise.all([
    timesOf('/acceptance/list', 'createTime'),
    timesOf('/customs/declaration/list', 'createTime'),
    timesOf('/picking/pickingList', 'createTime'),
    timesOf('/nat/record/list', 'createTime'),
  ])
  // A time equal to now is still allowed, and the second argument shows the time that failed.
  for (const time of [checks, ...others].flat()) expect(time <= now, time).toBe(true)
})

test('nothing is stored that can’t be: samples twice or ahead of time, a second report, negative prices', async () => {
  const ask = await signIn('chenhui-impossible')
  const [dish] = await read(ask, '/shop/food/library/list/by/shopId?shopId=1&mealType=3')
  // Counts days back from today, so 20 lies in the past and -1 is tomorrow.
  const sample = (day: number) => ({
    shopId: 1,
    mealType: 3,
    itemWeight: 125,
    itemArray: JSON.stringify([dish]),
    createTime: stamp(daysAgo(day)).slice(0, 16),
  })
  const report = { shopId: 1, topics: [{ status: 1 }] }
  const dishId = dish.libraryId
  // The order matters: the second sample and the second report are refused only because the calls
  // before them stored the same thing. A call without a third entry must succeed.
  const calls: [path: string, body: object, refusal?: string][] = [
    ['/liuyang/record/add/liuyang/record', sample(20)],
    ['/liuyang/record/add/liuyang/record', sample(20), '已经留样'],
    ['/liuyang/record/add/liuyang/record', sample(-1), '不能晚于现在'],
    ['/daily/control/save', report],
    ['/daily/control/save', report, '已存在'],
    ['/shop/food/library/xcx/edit', { libraryId: dishId, foodPrice: '-2' }, '不能小于0'],
  ]
  for (const [path, body, refusal] of calls) {
    const { code, msg = '' } = await ask(path, body)
    // The path stands on both sides just to show in a failure which call it was.
    expect([path, code, msg]).toEqual([path, refusal ? 500 : 200, expect.stringContaining(refusal ?? '')])
  }
})
