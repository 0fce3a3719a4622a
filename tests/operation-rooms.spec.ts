/*
 * Four browser tests cover operation rooms from their creation to the history of their reports.
 * The first takes one room through its whole life, so its steps depend on each other; the others
 * open a page directly by its address. What the page sends is read from watched requests, which
 * shows both that a refused or cancelled step sends nothing and what a confirmed one contains.
 */
import { button, dialog, expect, expectPage, test, toast, top } from './app.ts'

const LIST = '/pages/intelligent-monitor/operation-room/list/index'

test('a room is added, reported with an abnormal value, renamed and deleted', async ({ app, page }) => {
  const sent = app.watch('/record/escalation/add')
  // The text is matched as a part, so a card for 明厨 would also be found under 明厨亮灶. After the
  // renaming the longer name is used, which the old card would not match.
  const card = (name: string) => top(page).locator('article', { hasText: name })
  await app.open(LIST)
  await button(page, '新增操作间').click()
  const editor = dialog(page, '新增操作间')
  // Saving without a name must leave the dialog open, since the same editor is filled in next.
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('请输入操作间名称')
  await editor.getByPlaceholder('请输入操作间名称').fill('明厨')
  await editor.getByLabel('操作间类型').click()
  await page.getByRole('radio', { name: '烹饪区' }).click()
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('新增成功')

  await card('明厨').getByRole('button', { name: '监管上报' }).click()
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('您还未填写上报内容~')
  const gas = top(page).getByPlaceholder('请输入浓度')
  // A lone minus sign is refused while typing and the field is emptied, so the 2 that follows
  // stands alone.
  await gas.fill('-')
  await expect(toast(page)).toHaveText('请输入0-99的整数')
  await expect(gas).toHaveValue('')
  await gas.fill('2')
  await button(page, '提交').click()
  await dialog(page, '燃气浓度监管').getByRole('button', { name: '取消' }).click()
  // An abnormal value asks for confirmation first, and cancelling must send no report.
  expect(sent).toEqual([])
  await button(page, '提交').click()
  await dialog(page, '燃气浓度监管').getByRole('button', { name: '确定' }).click()
  await expectPage(page, LIST)
  await expect(card('明厨')).toContainText('燃气浓度2%')
  // The readings travel as a JSON string inside the JSON body, so they are parsed once more here.
  // The number stays a string.
  expect(JSON.parse(sent[0].json.info)).toEqual({ gas: '2' })

  await top(page).getByRole('tab', { name: '上报记录' }).click()
  await expect(top(page).getByText('燃气浓度：2%').first()).toBeVisible()
  await expect(
    top(page)
      .getByText(/^\d\d月\d\d日$/)
      .first(),
  ).toBeVisible()
  await top(page).getByRole('tab', { name: '操作间' }).click()
  await button(page, '明厨更多操作').click()
  await button(page, '编辑操作间').click()
  await dialog(page, '编辑操作间').getByPlaceholder('请输入操作间名称').fill('明厨亮灶')
  await button(page, '保存').click()
  // The last reading belongs to the room and must survive a change of its name.
  await expect(card('明厨亮灶')).toContainText('燃气浓度2%')
  await button(page, '明厨亮灶更多操作').click()
  await button(page, '删除').click()
  await dialog(page, '是否确认删除“明厨亮灶”').getByRole('button', { name: '删除' }).click()
  await expect(toast(page)).toHaveText('删除成功')
  await expect(card('明厨亮灶')).toHaveCount(0)
})

test('a room of a kind that asks for nothing can be reported; without a room nothing is asked', async ({
  app,
  page,
}) => {
  const UPLOAD = '/pages/intelligent-monitor/operation-room/upload/index'
  const asked = app.watch('/operation/room/info')
  const sent = app.watch('/record/escalation/add')
  await app.open(UPLOAD)
  await expect(top(page).getByText('暂无数据')).toBeVisible()
  await expect(button(page, '提交')).toHaveCount(0)
  // Without a room in the address there is nothing to look up, so no request may go out.
  expect(asked).toEqual([])

  const room = { operationRoomId: 1, operationRoomTypeId: 5, operationRoomName: '洗消间' }
  await app.open(`${UPLOAD}?params=${JSON.stringify(room)}`)
  await button(page, '提交').click()
  // No field is filled in and no question is answered: the report goes out with an empty object.
  // The optional access lets the poll start before the request is there.
  await expect.poll(() => sent[0]?.json).toMatchObject({ operationRoomId: 1, info: '{}' })
})

test('the history is filtered, and a report judged by what was normal then', async ({ app, page }) => {
  const asked = app.watch('/record/escalation/page')
  await app.open('/pages/intelligent-monitor/operation-room/history/index')
  await button(page, '上报状态').click()
  await page.getByRole('radio', { name: '异常' }).click()
  await expect.poll(() => asked.at(-1)!.query).toMatchObject({ recordStatus: '0', current: '1', size: '15' })
  // 正常 is not a part of 异常, so abnormal rows are not caught by this filter.
  await expect(top(page).locator('tbody tr', { hasText: '正常' })).toHaveCount(0)
  await top(page).getByRole('button', { name: '查看详情' }).first().click()
  await expect(dialog(page, '上报内容').locator('dd.serious').first()).toBeVisible()
})

test('in large text the table of reports moves sideways, and no day is broken', async ({ app, page }) => {
  await app.open('/pages/intelligent-monitor/operation-room/history/index')
  const time = top(page)
    .getByRole('cell', { name: /:\d\d$/ })
    .first()
  await time.waitFor()
  await page.addStyleTag({ content: 'table { font-size: 26px !important }' })
  const card = top(page).locator('.card').first()
  // The card itself must not grow wider than its frame, however wide the table in it becomes.
  await expect.poll(() => card.evaluate((one) => one.scrollWidth - one.clientWidth)).toBe(0)
  // A range over the cell's text gives a rectangle for each line. Two lines leave room for a
  // single break, the one between day and time.
  const lines = await time.evaluate((cell) => {
    const text = document.createRange()
    text.selectNodeContents(cell)
    return text.getClientRects().length
  })
  expect(lines).toBe(2)
})
