import type { Page } from '@playwright/test'
import { beAndroid, pressBack } from './android.ts'
import { button, dialog, expect, expectPage, test, top } from './app.ts'

const WORK = '/pages/tabbar/work/index'
const SHIFTS = '/pages/food-safety/workforce-management/management/index'
const typeAddress = (page: Page, address: string) =>
  page.evaluate((hash) => void (location.hash = hash), address)

const layers = [
  {
    what: 'a question',
    address: SHIFTS,
    open: (page: Page) => top(page).getByRole('switch', { name: '启用早班' }).click(),
    layer: (page: Page) => dialog(page, '取消'),
  },
  {
    what: 'a notice',
    address: '/pages/Intelligent/pesticide-residue/index',
    open: (page: Page) => button(page, '检测合格标准说明').click(),
    layer: (page: Page) => dialog(page, '检测值≤50%'),
  },
  {
    what: 'a picture',
    address: '/pages/notice/out-people/index?alarmId=7002&from=0',
    open: (page: Page) => button(page, '查看图片').first().click(),
    layer: (page: Page) => page.locator('.van-image-preview'),
  },
  {
    what: 'a film',
    address: '/pages/notice/detail-alarm/index?alarmId=9005',
    open: (page: Page) => button(page, '播放视频').click(),
    layer: (page: Page) => page.getByRole('dialog', { name: '视频' }),
  },
]

for (const { what, address, open, layer } of layers)
  test(`${what} goes however the user leaves it, and can be opened again`, async ({ app, page }) => {
    await beAndroid(page)
    await app.open(WORK)
    await expectPage(page, WORK)
    await typeAddress(page, address)
    const leave = async (way: () => Promise<unknown>) => {
      await open(page)
      await expect(layer(page)).toBeVisible()
      await way()
      await expect(layer(page)).toBeHidden()
    }

    await leave(() => pressBack(page))
    await leave(() => page.keyboard.press('Escape'))
    await leave(() => typeAddress(page, '/pages/center/about/index'))
    await page.goBack()
    await leave(() => page.goBack())
    await expectPage(page, WORK)
    await typeAddress(page, address)
    await open(page)
    await expect(layer(page)).toBeVisible()
  })
