/*
 * These tests cover spot-checks by video and daily papers, in the newer and the older set of
 * pages. Several of them first replace a server reply with a refusal or a made-up paper, check
 * what the user is told, then remove the replacement and retry against the normal replies. Others
 * compare whole queries, so that a parameter left over from an earlier filter makes them fail. The
 * sharing tests need the phone and WeChat to be imitated before the page starts.
 */
import type { Page } from '@playwright/test'
import { button, chooseDays, expect, expectPage, test, toast, top } from './app.ts'
import { bePhoneWithWechat } from './wechat.ts'

const DETAIL = '/papers/daily/paper/detail/'
const paperPage = (id: number) => `/pages/check-log/paper-log/paper-detail/index?dailyPaperId=${id}`
const papers = (page: Page) => top(page).getByRole('button', { name: /巡检员：/ })

/**
 * The button carries the current choice as its label, so the caller passes what it shows now: 评级
 * at first, 严重 once that grade is chosen.
 */
async function chooseGrade(page: Page, from: string, grade: string) {
  await button(page, from).click()
  await page.getByRole('radio', { name: grade, exact: true }).click()
}

for (const folder of ['check-log', 'shop-check'])
  test(`the list in ${folder} leads to a spot-check by video with all its problems`, async ({
    app,
    page,
  }) => {
    const asked = app.watch('/video/spot/check/topic/page')
    await app.open(`/pages/${folder}/video-log/log-list/index`)
    await top(page).getByRole('tab', { name: '视频抽检' }).click()
    await top(page)
      .getByRole('button', { name: /13\s*项/ })
      .click()
    await expectPage(page, `/pages/${folder}/video-log/log-detail/index`)
    await expect(top(page).getByText('问题总数：13项')).toBeVisible()
    const problems = top(page).getByRole('article')
    await expect(problems.first()).toContainText('红1、切配间生熟砧板混放')
    await expect(problems.nth(4).locator('.status-tag')).toHaveCount(7)
    await expect(problems.nth(4)).toContainText('无备注')

    await problems.first().getByRole('button', { name: '播放视频' }).click()
    // A space in the name of the video file must reach the player encoded as %20.
    await expect(page.locator('video')).toHaveAttribute('src', /%20[^ ]*\.mp4$/)
    await page.getByRole('button', { name: '关闭' }).click()

    // Coming to the last problem loads the rest, up to 13.
    await problems.last().scrollIntoViewIfNeeded()
    await expect(problems).toHaveCount(13)
    // Exact equality also rules out a third request: the first page is asked for without a number,
    // the second with current 2.
    expect(asked.map(({ query }) => query)).toEqual([{ recordId: '300' }, { recordId: '300', current: '2' }])
  })

test('a spot-check shows its problems when its head was refused, and asks for that again', async ({
  app,
  page,
}) => {
  // Only the head is refused. The problems come by a request of their own and must not wait for
  // it.
  await app.answer('/video/spot/check/record/detail', { code: 500 })
  await app.open('/pages/check-log/video-log/log-detail/index?recordId=302')
  await expect(top(page).getByRole('article')).toHaveCount(4)
  await page.unrouteAll()
  await button(page, '点击重试').click()
  await expect(top(page).getByText('问题总数：4项')).toBeVisible()
})

test('a spot-check that was refused as a whole comes whole at the next try', async ({ app, page }) => {
  // This shorter path is shared by the requests for the head and for the problems, so both are
  // refused.
  await app.answer('/video/spot/check/', { code: 500 })
  await app.open('/pages/check-log/video-log/log-detail/index?recordId=302')
  // The button shows that the refusal has arrived; removing the prepared answers earlier could let
  // the first try succeed.
  await button(page, '点击重试').waitFor()
  await page.unrouteAll()
  await button(page, '点击重试').click()
  await expect(top(page).getByRole('article')).toHaveCount(4)
  await expect(top(page).getByText('问题总数：4项')).toBeVisible()
})

test('papers are filtered by grade, inspector and days', async ({ app, page }) => {
  const asked = app.watch('/papers/daily/paper/shop/page')
  await app.open('/pages/check-log/paper-log/log-list/index')
  await expect(top(page).getByText('共有 23 次抽查报告')).toBeVisible()
  const all = { shopId: '1', current: '1', size: '10' }
  expect(asked[0].query).toEqual(all)

  await chooseGrade(page, '评级', '严重')
  await expect(top(page).getByText('共有 3 次抽查报告')).toBeVisible()
  await expect(papers(page).filter({ hasText: '严重' })).toHaveCount(3)
  // The grade is reset before the search, or the 7 papers found would be narrowed by it. The exact
  // query below shows that no grade is left in it.
  await chooseGrade(page, '严重', '重置')
  const search = top(page).getByPlaceholder('搜索巡检员')
  await search.fill('欧阳')
  await search.press('Enter')
  await expect(top(page).getByText('共有 7 次抽查报告')).toBeVisible()
  expect(asked.at(-1)!.query).toEqual({ ...all, userName: '欧阳' })

  // The name must be cleared too, as the last query may hold nothing but the days and the basic
  // parameters.
  await button(page, '清空').click()
  await button(page, '巡店时间').click()
  await chooseDays(page, '2026-01-01', '2026-01-02')
  await expect
    .poll(() => asked.at(-1)!.query)
    .toEqual({
      ...all,
      startTime: '2026.01.01',
      endTime: '2026.01.02',
    })
})

test('the older list of papers counts them in its own words and leaves their names as they are', async ({
  app,
  page,
}) => {
  await app.open('/pages/shop-check/paper-log/log-list/index')
  await expect(top(page).getByText('共有 23次 日检报告')).toBeVisible()
  await papers(page).first().click()
  await expectPage(page, '/pages/shop-check/paper-log/paper-detail/index')
  // The older page keeps 日检 in the name, where the newer one shows 随机抽查记录.
  await expect(top(page).getByRole('heading', { name: '周敏的日检' })).toBeVisible()
})

test('a paper is read with its photos, small ones where there are some; without WeChat it stays here', async ({
  app,
  page,
}) => {
  // Two photos but one thumbnail: the first photo is shown small, while the second has to fall
  // back to its full picture.
  const items = [
    {
      remarks: '见图',
      remarksImgs: ['/demo/room/a.b.svg', '/demo/room/c.svg'],
      remarksThumbs: ['/demo/room/a.b_thumb.svg'],
    },
  ]
  // The name holds 日检 twice to show that only the first is replaced. The items are a JSON string
  // inside the reply, as the page parses them itself.
  const data = { dailyPaperId: 500, paperName: '日检与日检', checkContent: JSON.stringify(items) }
  await app.answer(DETAIL, { code: 200, data })
  await app.open(paperPage(500))
  await expect(top(page).getByRole('heading', { name: '随机抽查记录与日检' })).toBeVisible()
  const photos = top(page).locator('.card img')
  await expect(photos.first()).toHaveAttribute('src', /\/a\.b_thumb\.svg$/)
  await expect(photos.last()).toHaveAttribute('src', /\/c\.svg$/)
  await button(page, '分享').click()
  await expect(toast(page)).toHaveText('请先安装微信或升级版本')
})

// In the first case the page uses its own words instead of the server's 无权限. In the second the
// reply counts as successful, but its content breaks off and cannot be parsed.
for (const [what, reply, words] of [
  ['refused', { code: 403, msg: '无权限' }, '您当前暂无权限查看该内容'],
  [
    'not readable',
    { code: 200, data: { paperName: '日检', checkContent: '[{' } },
    '无法获取数据，请稍后再试',
  ],
] as const)
  test(`a paper that is ${what} isn't shown and can be asked for again`, async ({ app, page }) => {
    await app.answer(DETAIL, reply)
    await app.open(paperPage(500))
    await expect(top(page).getByText(words)).toBeVisible()
    await expect(button(page, '分享')).toHaveCount(0)
    await page.unrouteAll()
    await button(page, '点击重试').click()
    await expect(top(page).getByText('周敏的随机抽查记录')).toBeVisible()
  })

for (const [what, refusal, told] of [
  ['is shared', '', ['分享成功']],
  ['that the user decides not to share is passed over', 'User cancelled', []],
  ['that WeChat does not take says so', 'miniProgramUsername is required', ['暂时无法分享到微信']],
] as const)
  test(`a paper ${what}`, async ({ app, page }) => {
    await app.open(paperPage(501))
    await bePhoneWithWechat(page, true, refusal)
    // The page was already loaded without the imitated phone, so it has to start again to find it.
    await page.reload()
    await button(page, '分享').click()
    const shared = () => page.evaluate(() => (window as { shared?: object }).shared)
    // What was handed over for sharing is checked in all three cases, since a refusal comes only
    // after the attempt. The path carries the number of the open paper, 501.
    await expect.poll(shared).toMatchObject({
      type: 'miniprogram',
      scene: 0,
      miniProgramType: 0,
      title: '邀您一起查看日检报告',
      imageUrl: '/files/app_images/images/share.png',
      miniProgramPath: 'pages/offline/daily-paper/paper-detail/index?dailyPaperId=501',
    })
    // A list is compared with all toasts on the page, so the empty one for a cancelled share means
    // that none may appear.
    await expect(toast(page)).toHaveText([...told])
  })
