/*
 * These tests cover shifts, the people in them and their attendance, mainly by what is sent: how
 * many requests go out and what their bodies hold. A watched list is read after the page has
 * reported its result, so a second or missing request shows. Several cases let a second person
 * work on the same data through `app.colleague`, whose requests don't appear in the first page's
 * list. Others lose a reply and expect success without a second sending.
 */
import { button, expect, expectPage, test, toast, top } from './app.ts'

const SHIFTS = '/pages/food-safety/workforce-management/management/index'
const SHIFT = '/pages/food-safety/workforce-management/information/index?id=1'
const ATTENDANCE = '/pages/food-safety/attendance-details/index/index'

test('a shift is added once, with a name and its times in order', async ({ app, page }) => {
  const sent = app.watch('/arrange/manage/add')
  await app.open(SHIFTS)
  await expect(page.getByText('已启用2个班别，18个人已完成排班')).toBeVisible()
  await page.getByRole('button', { name: '新增班别' }).click()
  const sheet = page.getByRole('dialog', { name: '新增班别' })
  // The empty name is stopped on the page: the list of bodies at the end has no entry for it.
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('请输入完整!')

  await sheet.getByPlaceholder('请输入').fill('早班')
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('班别名称已存在')).toBeVisible()

  await sheet.getByPlaceholder('请输入').fill('周末班')
  // The double click must lead to one request, which is why 周末班 stands in the list below just
  // once.
  await sheet.getByRole('button', { name: '确定' }).dblclick()
  await expect(page.getByRole('heading', { name: '周末班' })).toBeVisible()
  // The taken name 早班 does go out and is refused by the back end. Neither body has times, since
  // none were chosen.
  expect(sent.map(({ json }) => json)).toEqual([
    { arrangeName: '早班', shopId: 1 },
    { arrangeName: '周末班', shopId: 1 },
  ])
})

test('a shift is switched off after a question, and moves only when that was accepted', async ({
  app,
  page,
}) => {
  await app.open(SHIFTS)
  // The locator is looked up anew at each use, so it also fits when the list is drawn again
  // between the three attempts.
  const early = page.getByRole('switch', { name: '启用早班' })
  await early.click()
  await page.getByRole('button', { name: '取消' }).click()
  await expect(early).toBeChecked()

  // The question is answered with yes this time, but the reply refuses, so the switch has to stay
  // on.
  await app.answer('/arrange/manage/update', { code: 500 })
  await early.click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(early).toBeChecked()

  await app.answer('/arrange/manage/update', { code: 200 })
  await early.click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(early).not.toBeChecked()
  // Before, it was 2 shifts and 18 people, as the first test reads. Without this shift, 1 and 9
  // are left.
  await expect(page.getByText('已启用1个班别，9个人已完成排班')).toBeVisible()
})

test('people leave and join a shift; a search hides nobody from it', async ({ app, page }) => {
  const sent = app.watch('/arrange/manage/update')
  await app.open(SHIFT)
  await page.getByPlaceholder('请输入员工名称').fill('王秀兰')
  await page.keyboard.press('Enter')
  await expect(page.getByText('陈慧')).toBeHidden()
  await page.getByRole('button', { name: '删除王秀兰' }).click()
  await expect(page.getByText('删除成功！')).toBeVisible()
  // The search shows just part of the shift, but the request must carry all who remain: 9 people
  // less one makes 8. Sending the visible rows instead would throw the others out.
  expect(sent[0].json.staffIds.split(',')).toHaveLength(8)

  await page.getByRole('button', { name: '新增员工' }).click()
  const search = top(page).getByPlaceholder('请输入员工名称')
  await search.fill('李建平')
  await page.keyboard.press('Enter')
  await top(page).getByRole('checkbox').click()
  // Emptying the search brings back all candidates, and the tick set while the list was narrowed
  // must still be there.
  await search.fill('')
  await expect(top(page).getByRole('checkbox', { name: '李建平' })).toBeChecked()
  // She was removed above, so she is offered again as a candidate, without a tick.
  await expect(top(page).getByRole('checkbox', { name: '王秀兰' })).not.toBeChecked()
  await top(page).getByRole('button', { name: '确定' }).click()
  await expectPage(page, SHIFT.split('?')[0])
  // The search for 王秀兰 still narrows the page below. It has to be cleared before the new person
  // can show.
  await top(page).getByRole('button', { name: '清空' }).click()
  await expect(top(page).getByText('李建平')).toBeVisible()
})

test('emptied times of a shift stay empty', async ({ app, page }) => {
  await app.open(SHIFT)
  await page.getByRole('button', { name: '编辑班别' }).click()
  const sheet = page.getByRole('dialog', { name: '编辑班别' })
  await sheet.getByRole('button', { name: '清空' }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('修改成功！')).toBeVisible()
  // A dash stands for each missing time, and the nine people are untouched. `\s*` allows for
  // whatever spacing lies between the parts.
  await expect(page.locator('.figure-row')).toHaveText(/-\s*上班时间\s*-\s*下班时间\s*9\s*排班人数/)
})

test('somebody who is no candidate any more stays in the shift when another joins', async ({ app, page }) => {
  const sent = app.watch('/arrange/manage/update')
  // The one candidate on offer. 陈慧, with id 7, is in the shift but not among the candidates, so
  // she has no checkbox on this page.
  const li = { staffId: 31, staffName: '李建平' }
  await app.answer('/business/staff/arrange/staff', { code: 200, data: [li] })
  const records = [{ id: 1, arrangeName: '早班', staffList: [{ staffId: 7, staffName: '陈慧' }] }]
  await app.answer('/arrange/manage/arrangePage', { code: 200, data: { records } })
  await app.open('/pages/food-safety/workforce-management/add/index?id=1')
  await page.getByRole('checkbox', { name: '李建平' }).click()
  await page.getByRole('button', { name: '确定' }).dblclick()
  await expect(page.getByText('选择员工成功')).toBeVisible()
  // Both ids must be sent: leaving out 7 because she isn't listed would remove her from the shift.
  // The double click again gives one request. `toEqual` tells the text '1' from the number 1.
  expect(sent.map(({ json }) => json)).toEqual([{ id: '1', staffIds: '7,31' }])
})

test('a shift without times whose reply got lost is added once', async ({ app, page }) => {
  const sent = app.watch('/arrange/manage/add')
  await app.open(SHIFTS)
  await page.getByRole('button', { name: '新增班别' }).click()
  const sheet = page.getByRole('dialog', { name: '新增班别' })
  await sheet.getByPlaceholder('请输入').fill('周末班')
  // Placed right before the sending, so the reply that gets lost is the one to this addition.
  await app.loseReply('/arrange/manage/add')
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('添加班别成功"')
  // The success message must not come from sending again, which could add the shift twice.
  expect(sent).toHaveLength(1)
})

test('what a colleague has changed in a shift stays: its times, and who works in it', async ({
  app,
  page,
}) => {
  const sent = app.watch('/arrange/manage/update')
  await app.open(SHIFT)
  await expect(button(page, '删除王秀兰')).toBeVisible()
  // The editor is opened before the colleague changes anything, so the form holds times that are
  // out of date when it is saved.
  await button(page, '编辑班别').click()
  const colleague = await app.colleague(SHIFT)
  await button(colleague, '删除陈慧').click()
  await expect(toast(colleague)).toHaveText('删除成功！')
  await button(colleague, '编辑班别').click()
  const theirs = colleague.getByRole('dialog', { name: '编辑班别' })
  await theirs.getByRole('button', { name: '清空' }).click()
  await theirs.getByRole('button', { name: '确定' }).click()
  await expect(toast(colleague)).toHaveText('修改成功！')

  const sheet = page.getByRole('dialog', { name: '编辑班别' })
  await sheet.getByPlaceholder('请输入').fill('清晨班')
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('修改成功！')
  // Just the name was changed here, so the body must not bring back the times that the colleague
  // has emptied. Index 0 is this page's first request, although the colleague has saved twice
  // before.
  expect(sent[0].json).toEqual({ id: 1, arrangeName: '清晨班', shopId: 1 })
  await button(page, '删除王秀兰').click()
  await expect(toast(page)).toHaveText('删除成功！')
  // Nine people less 陈慧, whom the colleague removed, and 王秀兰 make 7. With the page's old list it
  // would be 8, and 陈慧 would be back in the shift.
  expect(sent[1].json.staffIds.split(',')).toHaveLength(7)
})

test('the last person stays in a shift', async ({ app, page }) => {
  // The shift has a single person, so removing her would leave it empty. The page has to stop that
  // itself, which the empty list of requests shows.
  const records = [{ id: 1, arrangeName: '早班', staffList: [{ staffId: 7, staffName: '陈慧' }] }]
  await app.answer('/arrange/manage/arrangePage', { code: 200, data: { records } })
  const sent = app.watch('/arrange/manage/update')
  await app.open(SHIFT)
  await page.getByRole('button', { name: '删除陈慧' }).click()
  await expect(page.getByText('班别里面不能没有员工！')).toBeVisible()
  expect(sent).toHaveLength(0)
})

test('somebody’s attendance opens by keyboard, too', async ({ app, page }) => {
  await app.open(ATTENDANCE)
  // Pressing Enter on the focused entry has to do the same as a tap.
  await page.getByRole('button', { name: '陈慧' }).first().press('Enter')
  await expect(top(page).getByText('上下班时间')).toBeVisible()
})

test('attendance is filtered by shift and state, and corrected', async ({ app, page }) => {
  const asked = app.watch('/shop/attendance/detail/attendanceStatisticsDetail')
  const sent = app.watch('/shop/attendance/detail/update')
  await app.open(ATTENDANCE)
  await page.getByRole('button', { name: '班别名称' }).click()
  await page.getByRole('checkbox', { name: '中班' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await page.getByRole('button', { name: '考勤状态' }).click()
  await page.getByRole('checkbox', { name: '异常' }).click()
  await page.getByRole('checkbox', { name: '正常' }).click()
  // The button is looked for inside this dialog, because the one for the shifts has a button with
  // the same name.
  await page.getByRole('dialog', { name: '请选择考勤状态' }).getByRole('button', { name: '确认' }).click()
  await expect(page.locator('.cards').getByText('早班')).toHaveCount(0)
  // Both states travel in one request, joined by a comma, and the list starts again at page 1. The
  // poll looks at the newest request, as each filter may cause its own.
  await expect
    .poll(() => asked.at(-1)!.query)
    .toEqual({ shopId: '1', attendanceName: '中班', attendanceStatus: '1,2', current: '1', size: '10' })

  await page.locator('.cards').getByText('中班').first().click()
  await page.getByRole('button', { name: '编辑' }).click()
  await expect(page.getByRole('radio', { name: '出勤' })).toBeChecked()
  // Opens the time wheels. Confirming them untouched gives an end that isn't after the start, and
  // this must be refused before anything is sent.
  await page.getByRole('textbox', { name: '下班时间' }).click()
  // The wheels begin at midnight, before anybody came.
  await page.getByRole('button', { name: '确认' }).last().click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('下班时间小于上班时间或等于上班时间')
  expect(sent).toHaveLength(0)

  // The time refused above doesn't stand in the way of this state, so the same form can now be
  // sent.
  await page.getByRole('radio', { name: '请假' }).click()
  await page.getByRole('button', { name: '确定' }).dblclick()
  await expect(page.getByText('提交成功!')).toBeVisible()
  expect(sent).toHaveLength(1)
  // `toMatchObject` compares just these two fields, so the body may hold more.
  expect(sent[0].json).toMatchObject({ attendanceStatus: 5, arrangeId: 2 })
  // Counted after saving and before going back, so that exactly one new reading of the list
  // belongs to the return.
  const before = asked.length
  await page.getByRole('button', { name: '返回' }).last().click()
  await expect.poll(() => asked.length).toBe(before + 1)
})

test('two people who correct the same attendance: the second one sees what was changed', async ({
  app,
  page,
}) => {
  const sent = app.watch('/shop/attendance/detail/update')
  await app.open(ATTENDANCE)
  await page.getByRole('button', { name: '陈慧' }).first().click()
  await expect(top(page).getByText('上下班时间')).toBeVisible()
  // `slice(1)` drops the `#`, so `#/pages/a?id=3` becomes `/pages/a?id=3`, and the colleague opens
  // the same record.
  const colleague = await app.colleague(new URL(page.url()).hash.slice(1))
  // Both start editing before either saves. The first page's form therefore rests on the state
  // before the colleague's change.
  for (const phone of [page, colleague]) await button(phone, '编辑').click()
  await top(colleague).getByRole('radio', { name: '休息' }).click()
  await button(colleague, '确定').click()
  await expect(toast(colleague)).toHaveText('提交成功!')

  await top(page).getByRole('radio', { name: '请假' }).click()
  await button(page, '确定').click()
  // Describes the question without looking for it yet, so the same locator serves for both times
  // it comes up.
  const asked = page.getByRole('dialog').filter({ hasText: '这条记录刚被修改过' })
  await asked.getByRole('button', { name: '取消' }).click()
  await expect(top(page).getByText('已被他人修改')).toBeVisible()
  await expect(top(page).getByRole('radio', { name: '请假' })).toBeChecked()
  // After the cancel, the notice is there and the choice is kept, but nothing may have been sent.
  expect(sent).toHaveLength(0)

  // The reply to what he saves after all gets lost: it is found there.
  await app.loseReply('/shop/attendance/detail/update')
  await button(page, '确定').click()
  await asked.getByRole('button', { name: '继续保存' }).click()
  await expect(toast(page)).toHaveText('提交成功!')
  // One request in all, with 5 for 请假 as in the test before: the lost reply must not lead to a
  // second one.
  expect(sent.map(({ json }) => json.attendanceStatus)).toEqual([5])
})
