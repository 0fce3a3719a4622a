/*
 * Checks that records stay apart, both between the stores of one user and between accounts with
 * different suffixes. The first test runs once for each row of the table: it asks the same list
 * for stores 1 and 2, compares the rows and, where a detail path is given, opens a record of store
 * 2 by its id. The other two tests cover a store that refuses a user and a deletion that must stay
 * within one suffix.
 */
import { expect, test } from 'vitest'
import { signIn } from './signIn.ts'

/** Lists of every kind, with the name of a row's id, and the path that opens one by its id alone. */
const lists: [path: string, id: string, opens?: string][] = [
  ['/business/shop/rectify/list?status=1', 'rectifyRecordId', '/business/shop/rectify/detail/'],
  ['/checks/grade/record/shop/app/page?', 'gradeRecordId', '/checks/grade/record/detail/'],
  ['/acceptance/list?', 'id'],
  ['/customs/declaration/list?', 'id', '/customs/declaration/getById?customsDeclarationId='],
  ['/inventory/inventoryList?', 'id'],
  ['/picking/pickingList?', 'id', '/picking/pickingMaterials?pickingId='],
  ['/business/staff/page?', 'staffId', '/business/staff/info?staffId='],
  ['/complain/log/shopId?', 'logId', '/complain/log/shop/log/info?logId='],
  ['/organism/risk/record/page?', 'alarmPlatformId', '/organism/risk/record/detail?recordId='],
  ['/daily/control/page?', 'dailyControlRecordId', '/daily/control/detail?id='],
  ['/videos/alarm/app?', 'alarmCustomerId', '/videos/alarm/app/info?alarmId='],
  ['/videos/dudiz/device/page?', 'deviceSn'],
  ['/videos/alarm/access/page?', 'deviceSn'],
  ['/visitor/record/page?', 'id', '/visitor/record/detail?id='],
  ['/food/submit/api/record/page?', 'submitId', '/food/submit/api/detail?submitId='],
  ['/shop/food/library/xcx/page?', 'libraryId'],
  ['/record/escalation/page?', 'recordId'],
  ['/examine/punish/punishPage?', 'id', '/examine/punish/getById?examinePunishId='],
  ['/ledger/task/page?time=2027-01-04', 'ledgerTaskId'],
  ['/shop/supplier/page?', 'supplierId', '/shop/supplier/detail?supplierId='],
  ['/antiepidemic/device/statistical/temperature/event?', 'id'],
  ['/shop/stall/page?', 'stallId', '/shop/stall/detail?stallId='],
  ['/videos/shop/device/point/page?', 'pointId'],
  ['/business/nongyao/detection/page?', 'id'],
  ['/device/maintain/page?', 'id', '/device/maintain/info?id='],
]

test.each(lists)('%s shows the records of the store that is asked for', async (path, id, opens) => {
  const ask = await signIn('zhoumin-stores')
  // Each path in the table already contains a `?`, so the store can be appended with `&`:
  // `/acceptance/list?` becomes `/acceptance/list?&shopId=1`.
  const rowsOf = async (shopId: number) =>
    (await ask(`${path}&shopId=${shopId}`)).data.records as Record<string, unknown>[]
  const [first, second] = [await rowsOf(1), await rowsOf(2)]
  // Both lists need rows: an empty second list would pass the id comparison without proving
  // anything, and `first[0]` is read below.
  expect(first.length && second.length).toBeTruthy()
  const ids = new Set(first.map((row) => row[id]))
  expect(second.filter((row) => ids.has(row[id]))).toEqual([])
  // The rows also differ in what a user sees, not only in ids.
  const { shopId, shopName } = first[0]
  // Gives the second row the id, shopId and shopName of the first, so that the two are equal only
  // if nothing else tells them apart.
  expect({ ...second[0], [id]: first[0][id], shopId, shopName }).not.toEqual(first[0])

  if (!opens) return
  // No shopId goes along here, so the answer has to find the record of store 2 from its id.
  const opened = await ask(opens + second[0][id])
  expect(opened).toMatchObject({ code: 200, data: expect.anything() })
  // A detail may leave out the id or name it otherwise than the list does, so it is compared only
  // where it is present.
  if (id in opened.data) expect(opened.data[id]).toBe(second[0][id])
})

test('a store is closed to whoever does not work there', async () => {
  const ask = await signIn('chenhui-stores')
  expect(await ask('/acceptance/list?shopId=2')).toMatchObject({ code: 500 })
  expect(await ask('/acceptance/list?shopId=1')).toMatchObject({ code: 200 })
})

test('twins with another suffix have stores of their own', async () => {
  const [one, other] = [await signIn('zhoumin-a'), await signIn('zhoumin-b')]
  const total = async (ask: typeof one) => (await ask('/inventory/inventoryList?shopId=1&size=1')).data.total
  const id = (await one('/inventory/inventoryList?shopId=1')).data.records[0].id
  const before = await total(other)
  await one(`/inventory/inventory/delete?inventoryId=${id}&remark=过期`)
  expect(await total(other)).toBe(before)
  // This account shares the suffix of `one`, so it has to see the same total after the deletion.
  expect(await total(await signIn('lijianping-a'))).toBe(await total(one))
})
