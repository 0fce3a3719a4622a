/*
 * Checks what becomes of unfinished work, of the chosen store and of the role when sessions end,
 * users change or several windows are open. Work that one user began must not be sent in the next
 * one's session, but must go on when the same user returns. The tests hold back or replace replies
 * of the back end to bring about the awkward moments, and read the collected requests and the
 * stored session to see the result. Late replies are released after the next user has signed in,
 * as that order is what is being tested.
 */
import type { Page } from '@playwright/test'
import { answerSheet } from './answers.ts'
import { button, dialog, expect, expectPage, goBack, rest, test, top } from './app.ts'
import { pickPhotos } from './photos.ts'
import { endSession, kept, signInAs } from './session.ts'

const HOME = '/pages/tabbar/first/index'
const WORK = '/pages/tabbar/work/index'
const CENTRE = '/pages/tabbar/center/index'
const SIGN_IN = '/pages/security/login/index'
const SHOPS = '/pages/tabbar/shops/index'

const openTab = (page: Page, name: string) => top(page).getByRole('navigation').getByText(name).click()

async function signOut(page: Page) {
  // If just the part behind the # changes, the browser loads nothing anew, and what is still
  // running in the page goes on.
  await page.goto('/#' + CENTRE)
  await button(page, '退出登录').click()
  await dialog(page, '确认退出登录？').getByRole('button', { name: '确定' }).click()
}

// The guide to the WeChat binding would cover the way out.
test.beforeEach(({ context }) =>
  context.route('**/system/user/check/bind/wx', (route) =>
    route.fulfill({ json: { code: 200, data: { bindWx: true } } }),
  ),
)

test.describe('nothing that one user had begun goes out as the next one’s', () => {
  let colleague: string
  test.beforeEach(async ({ page, app }) => {
    await app.open(WORK)
    // Made from the name of the user who is signed in, with the rest of that name kept. If the
    // part to be replaced were missing, it would stay the same user and the tests below would
    // prove nothing.
    colleague = (await kept(page, 'userInfo')).userName.replace('chenhui', 'zhoumin')
  })
  /** The next user has signed in, and late replies arrive: nothing of the old session may be sent. */
  async function expectNothing(page: Page, sent: unknown[], release = () => {}) {
    // Emptied in place, because the watcher goes on adding to this very array. What the first user
    // sent until now doesn't count.
    sent.length = 0
    await expectPage(page, SIGN_IN)
    await signInAs(page, colleague)
    await expectPage(page, HOME)
    // The held replies arrive now, in the middle of the new session. Tests that hold nothing leave
    // this empty.
    release()
    await expect(button(page, '滨江第一中学食堂')).toBeVisible()
    // An empty list tells something only after the app has had time to send what it might still
    // send.
    await rest(page)
    await expect(dialog(page, '继续填写刚才的内容？')).toBeHidden()
    expect(sent).toEqual([])
    // A late reply of the old session must not put its user back either.
    expect((await kept(page, 'userInfo')).userName).toBe(colleague)
  }

  test('an answer that was being typed as the session ended', async ({ page, app }) => {
    const drafts = app.watch('/common/storage/check/data')
    await page.goto('/#/pages/check-log/shop-rectify/rectify-list/index')
    await top(page).getByRole('button', { name: /进度:/ }).filter({ hasText: '门店自检' }).first().click()
    await button(page, '去整改').first().click()
    await answerSheet(page).getByRole('textbox').fill('冷藏柜已报修')
    await endSession(page)
    // The sheet is still open though its session is over, so this input comes from a user whom the
    // back end no longer accepts.
    await pickPhotos(answerSheet(page))
    await expectNothing(page, drafts)
  })

  test('a save that still reads the record as its user signs out', async ({ page, app }) => {
    const saved = app.watch('/lost/found/updateInfo')
    await page.goto('/#/pages/shop/lost-found/list/index')
    await top(page).locator('article').first().getByRole('button', { name: '编辑' }).click()
    await top(page).getByPlaceholder('请输入拾取地点').fill('三楼')
    // Held only after the form has been opened and filled in. So it's the reading that belongs to
    // the save that waits, not the one for showing the form.
    const release = await app.hold('/lost/found/infoById')
    await button(page, '保存').click()
    await page.goBack()
    await page.goBack()
    await signOut(page)
    await expectNothing(page, saved, release)
  })

  test('photos whose user signs out all the same, though the app says that they will be lost', async ({
    page,
    app,
  }) => {
    const saved = app.watch('/shop/account/add/or/update')
    await page.goto('/#/pages/food-safety/foodSafe-account/index/index')
    await page.getByRole('button', { name: '出库记录' }).click()
    // With the upload held, the photos are still unfinished at the sign-out, which is what the
    // warning is about.
    const release = await app.hold('/common/picture/cos')
    await pickPhotos(top(page).locator('.card', { hasText: '出库记录' }))
    await page.goBack()
    await page.goBack()
    await openTab(page, '我的')
    const warning = dialog(page, '还有照片或记录没有上传完，现在退出会丢失')
    await button(page, '退出登录').click()
    // The first time the user stays: the warning goes and the page remains. The second sign-out
    // must then ask again before it goes through.
    await warning.getByRole('button', { name: '继续上传' }).click()
    await expect(warning).toBeHidden()
    await expectPage(page, CENTRE)
    await button(page, '退出登录').click()
    await warning.getByRole('button', { name: '仍要退出' }).click()
    await expectNothing(page, saved, release)
  })
})

test('who comes back after an ended session goes on with the draft', async ({ page, app }) => {
  await app.open('/pages/bill/journal/write/list/index')
  const { userName } = await kept(page, 'userInfo')
  await button(page, '冷链设备每周检查表').first().click()
  // The fourth entry of the checklist, as nth counts from 0. The locator is used again after the
  // return and finds the field of the page then shown.
  const remark = top(page).getByRole('article').nth(3).getByRole('textbox')
  await remark.fill('密封条完好')
  await endSession(page)
  // No button is tapped here: typing on in the ended session is enough to lead to the sign-in
  // page. The three remarks differ, so that the last check can tell which of them survived.
  await remark.fill('密封条有裂纹')
  await expectPage(page, SIGN_IN)
  await signInAs(page, userName)
  await dialog(page, '继续填写刚才的内容？').getByRole('button', { name: '继续填写' }).click()
  await remark.fill('密封条已更换')
  await goBack(page)
  await button(page, '继续编辑').click()
  await expect(remark).toHaveValue('密封条已更换')
})

test('photos whose user’s session ends go on when that user comes back', async ({ page, app }) => {
  await app.open(WORK)
  const { userName } = await kept(page, 'userInfo')
  await page.goto('/#/pages/food-safety/foodSafe-account/index/index')
  await page.getByRole('button', { name: '出库记录' }).click()
  const saved = app.watch('/shop/account/add/or/update')
  await endSession(page)
  await pickPhotos(top(page).locator('.card', { hasText: '出库记录' }), 2)
  await page.goBack()
  await expectPage(page, SIGN_IN)
  await signInAs(page, userName)
  await expectPage(page, HOME)
  // One request with both photos gives [2]. Two requests with one photo each would give [1, 1],
  // and a repeated save [2, 2].
  await expect.poll(() => saved.map(({ json }) => json.picArr.length)).toEqual([2])
})

test('two windows show two stores, and each works in its own', async ({ page, app, context }) => {
  await app.open(HOME, 'zhoumin')
  // Windows of one context share localStorage, but each has a sessionStorage of its own. That is
  // how two stores can be open side by side.
  const other = await context.newPage()
  await other.goto('/')
  await top(other).getByRole('button', { name: '滨江第一中学食堂' }).click()
  await top(other).getByText('闻涛中学食堂').click()
  await expect(button(other, '闻涛中学食堂')).toBeVisible()

  const asked = app.watch('/')
  await top(page).getByRole('button', { name: '晨检出勤' }).click()
  await expectPage(page, '/pages/food-safety/morning-check/index/index')
  // At least one request has to name its store. Otherwise the next check would pass on requests
  // without any, as it counts those as store 1.
  await expect.poll(() => asked.filter(({ query }) => query.shopId).length).toBeGreaterThan(0)
  expect(new Set(asked.map(({ query }) => query.shopId ?? '1'))).toEqual(new Set(['1']))
  // The changed query makes the browser load the page anew, which a new part behind the # alone
  // wouldn't do.
  await page.goto('/?again')
  await expect(button(page, '滨江第一中学食堂')).toBeVisible()

  // Somebody else signs in in another window: this one keeps its user, and a new window begins with the other one.
  const { userName } = await kept(page, 'userInfo')
  await signOut(other)
  await signInAs(other, userName.replace('zhoumin', 'chenhui'))
  await expectPage(other, HOME)
  await page.reload()
  await page.goto('/#' + CENTRE)
  await expect(top(page).getByRole('heading', { name: '周敏，您好' })).toBeVisible()
  // Begins with an empty sessionStorage, so its user has to come from what the windows share: the
  // one who signed in last.
  const next = await context.newPage()
  await next.goto('/#' + CENTRE)
  await expect(top(next).getByRole('heading', { name: '陈慧，您好' })).toBeVisible()
})

test('a session without its user is none: a phone was closed before it had stored all of it', async ({
  page,
  app,
}) => {
  await app.open(WORK)
  await page.evaluate(() => sessionStorage.removeItem('userInfo'))
  // Without the reload the running app could still have the user in memory, and the missing entry
  // wouldn't show.
  await page.reload()
  await page.goto('/?again')
  await expectPage(page, SIGN_IN)
})

test('a new role holds from the next start on', async ({ page, app }) => {
  // The wait begins before the app opens, as the reply comes during its start.
  const record = page.waitForResponse('**/system/user/info/get')
  await app.open(HOME)
  const { data } = await (await record).json()
  // The real record is sent back with the role alone changed, so whatever differs after the reload
  // comes from the role.
  await app.answer('/system/user/info/get', { code: 200, data: { ...data, roleKey: 'shop_picking' } })
  await page.reload()
  await expectPage(page, WORK)
  expect(await kept(page, 'userInfo')).toMatchObject({ roleKey: 'shop_picking' })
})

test('a store that is refused late takes none with it that was chosen meanwhile', async ({ page, app }) => {
  await page.route('**/business/shop/is/wisdom/shop?shopId=1', (route) =>
    route.fulfill({ json: { code: 200, data: false } }),
  )
  // The $ keeps the hold to store 1. The check of store 6, which is chosen meanwhile, gets its
  // reply at once.
  const release = await app.hold(/wisdom\/shop\?shopId=1$/)
  await app.open(HOME, 'zhoumin')
  await page.goto('/#' + SHOPS)
  await top(page).getByText('闻涛中学食堂').click()
  await expect(button(page, '闻涛中学食堂')).toBeVisible()
  const reply = page.waitForResponse(/wisdom\/shop\?shopId=1$/)
  release()
  // Waits for the whole body, not just the headers, before the app is watched for its reaction to
  // the refusal.
  await (await reply).finished()
  const asked = app.watch('/')
  await openTab(page, '工作台')
  await expect
    .poll(() => asked.filter(({ query }) => query.shopId).map(({ query }) => query.shopId))
    .toContain('6')
  expect(await kept(page, 'choose-shop')).toMatchObject({ shopId: 6 })
})

test('a stall picker of several stores chooses one at each sign-in', async ({ page, app }) => {
  // Two stores, 1 and 2, on a single page of results, so that the choice isn't made for the user.
  const records = [1, 2].map((shopId) => ({ shopId, shopName: `${shopId}号食堂` }))
  await app.answer('/shop/user/user/bind/shop/num', { code: 200, data: { records, current: 1, pages: 1 } })
  await app.answer('/business/shop/is/wisdom/shop', { code: 200, data: true })
  await app.open(WORK, 'lijianping')
  // Watched from here on, so that the last request seen in the loop belongs to a sign-in of the
  // loop.
  const asked = app.watch('/shop/user/user/bind/shop/num')
  const { userName } = await kept(page, 'userInfo')
  let last = '滨江第一中学食堂'
  for (const shopName of ['1号食堂', '2号食堂']) {
    await signOut(page)
    await signInAs(page, userName)
    await expectPage(page, SHOPS)
    await expect(top(page).locator('.cards', { hasText: '当前管理门店' })).toContainText(last)
    // The last one can be chosen again: the back end isn't asked to leave it out.
    expect(asked.at(-1)!.query.shopId).toBe('0')
    // The next round expects this store as the current one: 1号食堂 is chosen first, and the picker
    // of the second sign-in has to name it.
    last = shopName
    // Until one is chosen, no page works in the last one.
    await page.goto('/#/pages/notice/list/index')
    await expectPage(page, SHOPS)
    await top(page).getByText(shopName).click()
    await expectPage(page, WORK)
    expect(await kept(page, 'choose-shop')).toMatchObject({ shopName })
  }
})
