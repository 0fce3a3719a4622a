/*
 * Drives the app in a browser and checks that typed input outlives an ended session, a long pause
 * of the phone, a stray tap beside a dialog and a reply that doesn't come. A table of forms yields
 * one test for each entry: fill in, lose the session by tapping save, sign in again, accept the
 * offer to continue, save once more and compare both requests. The helper that loses the session
 * is shared with two further tests, which then look at the fields themselves. Two tests also reuse
 * the first entry of the table by its position, so the order of the table matters.
 */
import type { Locator, Page } from '@playwright/test'
import { button, dialog, expect, expectPage, test, top } from './app.ts'
import { pickPhotos } from './photos.ts'
import { endSession, kept, signInAs } from './session.ts'
import { sign } from './signature.ts'
import { twinOf } from './sign-in.ts'

const HOME = '/pages/tabbar/first/index'
const SIGN_IN = '/pages/security/login/index'

/** The session ends with a tap on this button, and the same user signs in again. */
async function loseSession(page: Page, save: Locator) {
  // Read before the session ends, so that the name doesn't depend on what is still stored
  // afterwards.
  const { userName } = await kept(page, 'userInfo')
  await endSession(page)
  await save.click()
  await expectPage(page, SIGN_IN)
  await signInAs(page, userName)
}

/**
 * A locator looks anew at each use, so this can be called before the dialog has appeared.
 */
const question = (page: Page) => dialog(page, '继续填写刚才的内容？')

interface Form {
  what: string
  address: string
  /** Fills in the form, beginning at this address. */
  fill: (page: Page) => Promise<void>
  /**
   * The name of the button that stores the form. It's tapped twice: once in the ended session and
   * once after the return.
   */
  save: string
  /** The path of the operation that stores it, and a part of the stored text. */
  stored: [path: string, part: string]
}
/**
 * Two later tests take the first entry by its position and repeat its text or its button as
 * literals. Another form put in front would break them.
 */
const forms: Form[] = [
  {
    what: 'one field',
    address: '/pages/center/feedback/index',
    async fill(page) {
      await page.getByText('问题类型').click()
      await page.getByRole('radio', { name: 'APP反馈' }).click()
      await page.getByPlaceholder('请在此填写您的宝贵意见和建议，谢谢！').fill('希望晨检可以批量登记')
    },
    save: '提交',
    stored: ['/business/personal/center/problem/feedback', '希望晨检可以批量登记'],
  },
  {
    what: 'a photo',
    address: '/pages/shop/lost-found/add/index',
    async fill(page) {
      await top(page).getByPlaceholder('请输入失物名称').fill('红色水杯')
      await top(page).getByPlaceholder('请输入拾取地点').fill('三楼')
      await top(page).getByPlaceholder('请输入拾取时间').fill('今天中午')
      await pickPhotos(top(page))
      // The button to replace the photo shows that it has arrived in the form. Without this wait
      // the session could end while the photo is still being taken up.
      await expect(button(page, '替换')).toBeVisible()
    },
    save: '保存',
    stored: ['/lost/found/', 'lostPicture'],
  },
  {
    what: 'rows',
    address: '/pages/traceability/purchase-declaration/declaration-add/index?time=2027-01-01',
    async fill(page) {
      await button(page, '新增原料').click()
      await button(page, '+ 报单').first().click()
      await top(page).getByPlaceholder('请输入采购数量').fill('3')
      await button(page, '确定').click()
      await button(page, '提交').click()
      // The row has to be among the cards before the session may end, or there would be nothing to
      // bring back.
      await expect(top(page).locator('.cards .material-card')).toHaveCount(1)
    },
    save: '保存',
    stored: ['/customs/declaration/detail/appSave', '"number":"3"'],
  },
  {
    what: 'a signature',
    address: '/pages/shop/day/list/index',
    async fill(page) {
      await button(page, '日管控上报').click()
      await sign(page)
      await dialog(page, '检查人签名').getByRole('button', { name: '确认提交' }).click()
      const measures = top(page).getByPlaceholder('简单描述您将如何整改已知问题')
      // Needed because all() in the loop below doesn't wait: it takes the fields that exist at
      // that moment and would yield an empty list on a page still loading.
      await expect(measures.first()).toBeVisible()
      for (const measure of await measures.all()) await measure.fill('联系维修')
    },
    save: '保存',
    stored: ['/daily/control/save', 'data:image/jpeg;base64'],
  },
  {
    what: 'several steps',
    address: '/pages/access-management/menu-add/index',
    async fill(page) {
      await top(page).getByRole('textbox', { name: '提报说明' }).fill('开学第一周')
      await button(page, '下一步').click()
      await top(page).locator('.dish', { hasText: '红烧肉' }).click()
      await button(page, '下一步').click()
    },
    save: '提交菜单',
    stored: ['/food/submit/api/add/submit', '开学第一周'],
  },
]

for (const { what, address, fill, save, stored } of forms)
  test(`${what}: what was entered is there again after the session has ended`, async ({ page, app }) => {
    // Watching begins before the page opens, so that the refused save counts as the first request
    // and the repeated one as the second.
    const sent = app.watch(stored[0])
    await app.open(address)
    await fill(page)
    await loseSession(page, button(page, save))
    await question(page).getByRole('button', { name: '继续填写' }).click()
    await button(page, save).click()
    // A click doesn't wait for its request, hence the poll. Two means one save in the ended
    // session and one after signing in.
    await expect.poll(() => sent.length).toBe(2)
    expect(sent[1].body).toContain(stored[1])
    // Equal bodies show that nothing was lost or added on the way. The check before it is needed
    // too, as two bodies that both lack the text would also be equal.
    expect(sent[1].body).toBe(sent[0].body)
  })

test('whoever only closes the question has thrown nothing away', async ({ page, app }) => {
  const [{ address, fill, save }] = forms
  await app.open(address)
  await fill(page)
  await loseSession(page, button(page, save))
  await expect(question(page)).toBeVisible()
  // Escape closes the question without an answer, which must not count as a refusal.
  await page.keyboard.press('Escape')
  await expect(top(page).getByRole('textbox').last()).toHaveValue('希望晨检可以批量登记')
})

test('what is typed in one part of a page is there again, too, after another part was saved', async ({
  page,
  app,
}) => {
  await app.open('/pages/shop/shop-info/index')
  const part = (name: string) => top(page).locator('.card', { hasText: name })
  // Both parts are being edited at once, but just the second is saved below. The first one, with
  // 432, stays open as unsaved input.
  for (const [name, text] of Object.entries({ 门店面积: '432', 餐位数量: '321' })) {
    await part(name).getByRole('button', { name: '编辑' }).click()
    await part(name).getByPlaceholder(`请输入${name}`).fill(text)
  }
  await part('餐位数量').getByRole('button', { name: '保存' }).click()
  // Waits until the saved part shows its new value, so that the session doesn't end during that
  // save.
  await expect(part('餐位数量')).toContainText('321')
  await loseSession(page, part('门店面积').getByRole('button', { name: '保存' }))
  await question(page).getByRole('button', { name: '继续填写' }).click()
  await expect(part('门店面积').getByPlaceholder('请输入门店面积')).toHaveValue('432')
})

test('somebody else sees nothing of it', async ({ page, app }) => {
  await app.open(forms[0].address)
  await forms[0].fill(page)
  await endSession(page)
  await button(page, '提交').click()
  await expectPage(page, SIGN_IN)
  await signInAs(page, twinOf('chenhui'))
  await expectPage(page, HOME)
  // Counts pages in the whole document, hidden ones included: the first user's form may not lie
  // beneath the new user's home page either.
  await expect(page.locator('[data-route*=feedback]')).toHaveCount(0)
  await expect(question(page)).toBeHidden()
})

/** The phone lies on the shelf for so many hours. */
async function putAway(page: Page, hours: number) {
  // Switching windows can't be relied on to hide a page in a test, so the property is overlaid and
  // its event sent by hand. It must be configurable, since the second call defines it again with
  // another value.
  const show = (hidden: boolean) =>
    page.evaluate((value) => {
      Object.defineProperty(document, 'hidden', { value, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, hidden)
  await show(true)
  // Date.now() is the clock of the test run, not the page's, so the hours don't add up over
  // several calls. After 24, a call with 24.05 moves the page on by about 3 minutes, and 24.5
  // after that by about 27.
  await page.clock.setFixedTime(new Date(Date.now() + hours * 3_600_000))
  await show(false)
}

test('in the morning the home tab begins anew, but not over what was typed', async ({ page, app }) => {
  await app.open('/pages/center/feedback/index')
  const text = page.getByPlaceholder('请在此填写您的宝贵意见和建议，谢谢！')
  await text.fill('希望晨检可以批量登记')
  await putAway(page, 24)
  await expect(text).toHaveValue('希望晨检可以批量登记')

  await app.open('/pages/tabbar/work/index')
  await expectPage(page, '/pages/tabbar/work/index')
  // A user who only takes a photo finds his page again.
  await putAway(page, 24.05)
  await expectPage(page, '/pages/tabbar/work/index')
  // Some 27 minutes after the last return is long enough to begin anew, while the 3 minutes above
  // were not.
  await putAway(page, 24.5)
  await expectPage(page, HOME)
})

test('a tap beside a dialog throws away nothing that was typed in it', async ({ page, app }) => {
  await app.open('/pages/traceability/material-manage/material-manage-list/index')
  const type = dialog(page, '新增原料类别')
  const name = type.getByPlaceholder('请输入类别名称')
  // The corner at 10, 10 lies beside the dialog. The last overlay is taken because several can be
  // in the document.
  const tapBeside = () =>
    page
      .locator('.van-overlay')
      .last()
      .click({ position: { x: 10, y: 10 } })

  await button(page, '编辑').click()
  await button(page, '新增类别').click()
  await expect(name).toBeVisible()
  await tapBeside()
  await expect(type).toBeHidden()

  await button(page, '新增类别').click()
  await name.fill('干货类')
  await tapBeside()
  // A dialog that is just closing would still hold its value for a moment and pass the next check.
  // Half a second lets such a closing finish first.
  await page.waitForTimeout(500)
  await expect(name).toHaveValue('干货类')
  // As the phone's back button does.
  await page.keyboard.press('Escape')
  await expect(type).toBeHidden()
})

test('a dialog that waits too long for its reply can be left', async ({ page, app }) => {
  // Has to come before the page opens, so that the app's timers run on this clock and can be moved
  // forward below.
  await page.clock.install()
  await app.open('/pages/traceability/material-manage/material-manage-list/index')
  await button(page, '编辑').click()
  await button(page, '新增类别').click()
  const type = dialog(page, '新增原料类别')
  await type.getByPlaceholder('请输入类别名称').fill('干货类')
  await type.getByPlaceholder('请输入类别编号').fill('77')
  // Nothing here types the sorting number. The app fills it in, and confirming must wait for that.
  await expect(type.getByPlaceholder('请输入类别排序')).not.toHaveValue('')
  // Recognised by the typed number 77 in its body. The wait starts before the tap, or a quick
  // request could be missed. Requests without a body count as no match.
  const sent = page.waitForRequest((request) => request.postData()?.includes('77') ?? false)
  await app.hold(/material/i)
  await type.getByRole('button', { name: '确定' }).click()
  await sent
  const cancel = type.getByRole('button', { name: '取消' })
  await expect(cancel).toBeDisabled()
  // Lets ten seconds pass in the page without waiting for them. The reply is still held, so it's
  // the time alone that frees the button.
  await page.clock.runFor(10_000)
  await cancel.click()
  await expect(type).toBeHidden()
})
