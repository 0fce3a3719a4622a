/*
 * Runs the app as on an Android phone and checks what passes between its pages and the device:
 * back button, screen direction, printer, camera player and storage. beAndroid is called before
 * the app is opened. The tests then act for the device with pressBack and report, and read what it
 * was told from window.written or from attributes of the html element. The last test does without
 * this and varies the browser's user agent.
 */
import { beAndroid, pressBack } from './android.ts'
import { button, dialog, expect, expectPage, rest, test, toast, top } from './app.ts'
import { endSession, kept, signInAs } from './session.ts'
import { twinOf } from './sign-in.ts'

test('Android’s back button closes a film, then the page under it', async ({ page, app }) => {
  await beAndroid(page)
  await app.open('/pages/tabbar/work/index')
  await expectPage(page, '/pages/tabbar/work/index')
  // Changing the hash moves on within the running app and leaves the work page beneath for the
  // second press.
  await page.evaluate(() => void (location.hash = '/pages/notice/detail-alarm/index?alarmId=9005'))
  await top(page).getByRole('button', { name: '播放视频' }).click()
  const film = page.getByRole('dialog', { name: '视频' })
  await expect(film).toBeVisible()
  await pressBack(page)
  await expect(film).toBeHidden()
  await expectPage(page, '/pages/notice/detail-alarm/index')
  await pressBack(page)
  await expectPage(page, '/pages/tabbar/work/index')
})

test('who takes over the phone finds nothing of the one before', async ({ page, app }) => {
  await beAndroid(page)
  await app.open('/pages/center/feedback/index')
  const { userName } = await kept(page, 'userInfo')
  await top(page).locator('textarea').fill('列表有时打不开')
  await endSession(page)
  await page.evaluate(() => void (location.hash = '/pages/notice/list/index'))
  await expectPage(page, '/pages/security/login/index')
  await signInAs(page, userName.replace('chenhui', 'zhoumin'))
  await expectPage(page, '/pages/tabbar/first/index')
  // This looks through the whole document, so a page kept hidden under the current one would be
  // found too.
  await expect(page.locator('[data-route*=feedback]')).toHaveCount(0)
  await expect(button(page, '滨江第一中学食堂')).toBeVisible()
  // The phone stores the token last.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('token'))).toBeTruthy()
  // The changed query makes the browser load the document anew, which a new hash alone wouldn't;
  // the greeting must then come from what the phone has stored.
  await page.goto('/?again#/pages/tabbar/center/index')
  await expect(top(page).getByRole('heading', { name: '周敏，您好' })).toBeVisible()
})

test('the dashboard turns the phone, and leaving turns it back', async ({ page, app }) => {
  await beAndroid(page)
  // The clock is installed before the app starts, so that its timers follow runFor.
  await page.clock.install()
  await app.open('/pages/tabbar/work/index')
  const held = page.locator('html')
  await expect(held).toHaveAttribute('data-held', 'portrait-primary')
  const open = () =>
    page.evaluate(
      () => void (location.hash = '/pages/food-safety/dashboard-show/index?dashboardId=7&uuid=u&token=t'),
    )

  // A user who leaves within the first second doesn't see the screen turn.
  await open()
  await expectPage(page, /dashboard-show/)
  await pressBack(page)
  await expectPage(page, '/pages/tabbar/work/index')
  // Two seconds go past the moment at which the screen would have turned; a timer that survived
  // leaving the page would show here.
  await page.clock.runFor(2000)
  await expect(held).toHaveAttribute('data-held', 'portrait-primary')

  await open()
  await expectPage(page, /dashboard-show/)
  await expect(top(page).getByRole('button')).toHaveCount(0)
  await page.clock.runFor(1000)
  await expect(held).toHaveAttribute('data-held', 'landscape-primary')
  await expect(top(page).locator('iframe')).toHaveAttribute('src', /\/view\/7\?token=t$/)
  await top(page).getByRole('button', { name: 'Zorvane数据驾驶舱' }).click()
  await expect(held).toHaveAttribute('data-held', 'portrait-primary')
})

test('a label goes to the printer in pieces of twenty bytes', async ({ page, app }) => {
  await beAndroid(page)
  const sample = { date: '2027-01-01 11:20', mealType: 2, shopId: 1 }
  const item = { itemId: 1, itemName: '米饭', stallId: 1, stallNo: 1, stallName: '大众餐', itemWeight: 125 }
  await app.answer('/liuyang/record/liuyang/info/item/info', {
    code: 200,
    data: [{ ...item, createBy: '陈慧', createTime: '2027-01-01 11:20:00' }],
  })
  await app.open(`/pages/shop/sample/print/index?params=${encodeURIComponent(JSON.stringify(sample))}`)
  await page.getByRole('button', { name: '去连接' }).click()
  await top(page).getByRole('button', { name: '标签打印机' }).click()
  await expect(top(page).getByText('已连接设备')).toBeVisible()
  await pressBack(page)
  await top(page).getByRole('button', { name: '全选' }).click()
  await top(page).getByRole('button', { name: '确定打印' }).click()
  await expect(page.getByRole('alert')).toHaveText('打印成功')

  const pieces = await page.evaluate(() => (window as unknown as { written: [string, string][] }).written)
  expect(new Set(pieces.map(([characteristic]) => characteristic))).toEqual(new Set(['0000ff02']))
  // Two hex digits make a byte: “53 49 5a” has six and counts 3.
  const sizes = pieces.map(([, value]) => value.replaceAll(' ', '').length / 2)
  // The last piece holds the remainder and may be shorter; 45 bytes would go as 20, 20 and 5.
  expect(new Set(sizes.slice(0, -1))).toEqual(new Set([20]))
  // The pieces are joined before decoding because a Chinese character takes two bytes in GBK and
  // may be split between two of them.
  const program = Buffer.from(pieces.map(([, value]) => value.replaceAll(' ', '')).join(''), 'hex')
  expect(new TextDecoder('gbk').decode(program)).toMatch(/^SIZE 60mm,30mm\r\n[^]*"米饭"[^]*PRINT 1\r\n$/)
})

test('a camera is turned as long as an arrow is held, and nobody is heard once the page is left', async ({
  page,
  app,
}) => {
  await beAndroid(page)
  await app.open('/pages/tabbar/work/index')
  await button(page, '视频查看').click()
  // Takes the commands out of the list as it reads them, so a call returns what came since the one
  // before. Parts other than non-empty text are dropped.
  const told = () =>
    page.evaluate(() => {
      const { written } = window as unknown as { written: string[][] }
      return written
        .splice(0)
        .map((call) => call.filter((part) => typeof part === 'string' && part).join(' '))
    })
  /** The same for a step that takes a while: all commands since it began. */
  function toldSoFar() {
    // A poll may call told several times, and what one try has taken out is gone for the next, so
    // it is gathered here.
    const soFar: string[] = []
    return async () => {
      soFar.push(...(await told()))
      return soFar.join()
    }
  }
  const report = (name: string, detail: string) =>
    page.evaluate(
      (said) => (window as unknown as { report(...said: string[]): void }).report(...said),
      [name, detail],
    )
  await expect(button(page, '云台')).toBeVisible()
  expect(await told()).toEqual(['live for 6'])
  // A tap on the chosen camera starts it again.
  await top(page).locator('[aria-pressed=true]').click()
  await expect.poll(told).toEqual(['changeChannel'])

  // The live picture stays in view while a capture is being sent, which fails on this phone.
  const release = await app.hold('/picture')
  await report('captureImageGallery', '/api/picture')
  await expect(page.getByRole('status')).toHaveText('抓图上传中，请稍等')
  // Two frames give the page time to hide the picture; checked at once, the next line could pass
  // before anything had changed.
  await page.evaluate(() => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))))
  await expect(page.locator('html')).not.toHaveAttribute('data-picture', 'hidden')
  release()
  await expect(toast(page)).toHaveText('抓图上传失败，请稍后再试')

  await button(page, '云台').click()

  await button(page, '下').hover()
  // The mouse button stays down until mouse.up further below. The stop therefore has to come from
  // the panel's closing, not from the finger being lifted.
  await page.mouse.down()
  await expect.poll(told).toEqual(['cloudTouchStart bottom'])
  // The panel closes under the finger.
  await pressBack(page)
  await expect.poll(told).toEqual(['cloudTouchStop bottom'])
  await page.mouse.up()
  await expectPage(page, '/pages/shop-overview/video-look/video-look-app/index')

  await button(page, '对讲').click()
  // Two taps before the player has begun still start the talk.
  await report('getTalkAbility', 'EZTalkbackFullDuplex')
  await report('getTalkAbility', 'EZTalkbackFullDuplex')
  await report('talkStatusSync', 'true')
  await expect(button(page, '对讲中...')).toBeVisible()
  expect(await told()).toEqual(['getTalkAbility', 'startVoiceTalk', 'startVoiceTalk'])

  await button(page, '回放').click()
  await expectPage(page, '/pages/shop-overview/video-look/video-playback-app/index')
  // The talk has to end before the live picture is closed, and the playback follows the close
  // directly. Opening it earlier would break the pattern.
  await expect.poll(toldSoFar()).toMatch(/stopVoiceTalk.*close,playback for 6$/)

  // The system's back leaves the whole screen first, then the page.
  await report('fullScreenEvent', 'true')
  await expect(page.locator('html')).toHaveAttribute('data-held', 'landscape-primary')
  await pressBack(page)
  await expect(page.locator('html')).toHaveAttribute('data-held', 'portrait-primary')
  await expectPage(page, '/pages/shop-overview/video-look/video-playback-app/index')
  await pressBack(page)
  await expectPage(page, '/pages/shop-overview/video-look/video-look-app/index')
  await expect.poll(toldSoFar()).toMatch(/close,live for 6$/)
  await expect(button(page, '对讲')).toBeVisible()
})

test('whoever signs in on a new phone is offered a new version once, and leaves the session in the keychain alone', async ({
  page,
  app,
}) => {
  await beAndroid(page)
  const written: string[] = []
  // The function and the script must be in place before the first goto, to catch writes made while
  // the app starts. The list lives in the test, so it outlasts page loads.
  await page.exposeFunction('note', (entry: string) => written.push(entry))
  await page.addInitScript(() => {
    const { setItem } = Storage.prototype
    // Notes the entry and then stores it through the original method, with this as the storage it
    // was called on, so that storing still works.
    Storage.prototype.setItem = function (key, value) {
      ;(window as unknown as { note(entry: string): void }).note(`${key}: ${value}`)
      setItem.call(this, key, value)
    }
  })
  await app.answer('/app/version/latest/get', { code: 200, data: { versionNo: '100.0.0' } })
  const asked = app.watch('/app/version/latest/get')
  await page.goto('/')
  await dialog(page, '发现新版本').getByRole('button', { name: '稍后再说' }).click()
  await expectPage(page, '/pages/security/login/index')
  const reply = page.waitForResponse('**/system/login/app')
  await signInAs(page, twinOf('chenhui'))
  const { token } = (await (await reply).json()).data

  await expect(button(page, '滨江第一中学食堂')).toBeVisible()
  const places = () => written.filter((entry) => entry.includes(token)).map((entry) => entry.split(':')[0])
  // Exactly one write may contain the token, and its key is token. A copy inside another entry,
  // such as userInfo, would lengthen the list.
  await expect.poll(places).toEqual(['token'])
  await rest(page)
  expect(asked).toHaveLength(1)
})

test('only a web view that can’t run the app is told to be updated', async ({ browser }) => {
  const openIn = async (chrome: string) => {
    // The engine is the same for both pages; the user agent alone makes one look like Chrome 74
    // and the other like 114.
    const page = await browser.newPage({ userAgent: `Mozilla/5.0 (Linux; Android 10; wv) ${chrome} Mobile` })
    await page.goto('/outdated.html')
    return page
  }
  const old = await openIn('Chrome/74.0.3729.186')
  await expect(old.getByRole('heading')).toHaveText('请先更新手机的网页组件')
  // Even when opened directly, the notice gives way to the sign-in page if the version will do.
  await expectPage(await openIn('Chrome/114.0.5735.196'), '/pages/security/login/index')
})
