// Measures the built app on a slow phone: 4 times slower CPU, 150 ms latency, 9 Mbit/s. Prints figures, asserts none.
import { spawn } from 'node:child_process'
import { chromium as browserType, type CDPSession, type Page } from '@playwright/test'
import { build } from 'vite'
import { chromium, phone } from '../tests/browser.ts'
import { signIn } from '../tests/sign-in.ts'

await build({ mode: 'demo', logLevel: 'warn' })

const port = 4179
/**
 * Detached makes the server the leader of its own process group, so that whatever it starts can be
 * stopped with it. With a strict port it ends when the port is taken, instead of moving to one
 * that nobody measures.
 */
const server = spawn('vite', ['preview', '--port', String(port), '--strictPort', '--bypass-lock'], {
  env: { ...process.env, DEMO_QUIET: '1', TZ: phone.timezoneId },
  detached: true,
})
// A negative number addresses the whole group. This also runs when a measurement throws.
process.on('exit', () => process.kill(-server.pid!))
// The server is ready once it prints its address. An exit after that rejects a promise that is
// already settled, which has no effect.
await new Promise<void>((resolve, reject) => {
  server.stdout.on('data', (text) => String(text).includes('localhost') && resolve())
  server.on('exit', () => reject(new Error('The app could not be started')))
})

const browser = await browserType.launch({ executablePath: chromium })
const show = (what: string, value: string) => console.log(`${what.padEnd(58)} ${value}`)
const ms = (value: number) => `${value.toFixed(0)} ms`

/**
 * Each call makes a new context, so no cache or session of an earlier measurement helps the next.
 * The byte count goes on growing while files arrive, so callers get a function that reads it at
 * the moment they ask.
 */
async function slowPhone(): Promise<{ page: Page; wire: CDPSession; script: () => number }> {
  const context = await browser.newContext({
    baseURL: `http://localhost:${port}`,
    ...phone,
  })
  const page = await context.newPage()
  const wire = await context.newCDPSession(page)
  await wire.send('Network.enable')
  // Throughput is in bytes per second: 9 Mbit/s are 1,125,000.
  await wire.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 150,
    downloadThroughput: 9e6 / 8,
    uploadThroughput: 9e6 / 8,
  })
  await wire.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  let bytes = 0
  const scripts = new Set<string>()
  // The type comes with the response but the size only at the end, so the request's id joins the
  // two. The size is that on the wire, before decompression.
  wire.on('Network.responseReceived', ({ requestId, type }) => type === 'Script' && scripts.add(requestId))
  wire.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (scripts.has(requestId)) bytes += encodedDataLength
  })
  return { page, wire, script: () => bytes }
}

/** Blocking time: what long tasks take beyond 50 ms. */
const watchTasks = () => {
  const tasks: number[] = []
  // Kept on the window, since a later call into the page shares no variables with this one.
  Object.assign(window, { tasks })
  new PerformanceObserver((list) => list.getEntries().forEach((task) => tasks.push(task.duration))).observe({
    type: 'longtask',
    buffered: true,
  })
}
/**
 * Tasks of 120, 60 and 30 ms count as 70 + 10 + 0 = 80 ms.
 */
const blocked = (page: Page) =>
  page.evaluate(() =>
    (window as unknown as { tasks: number[] }).tasks.reduce((sum, task) => sum + Math.max(task - 50, 0), 0),
  )

/** What a page had fetched when it stood there whole: its files, and when the last file or reply came. */
async function complete(page: Page) {
  // This returns only after the network has been quiet for half a second, so the time is taken
  // from the entries instead, which count from the start of the navigation.
  await page.waitForLoadState('networkidle')
  const { files, after } = await page.evaluate(() => {
    const all = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
    const fetched = all.filter(({ name }) => !name.endsWith('/icon.svg'))
    return {
      files: fetched.filter(({ name }) => /\.(js|css)$/.test(name)).length,
      after: Math.max(...fetched.map(({ responseEnd }) => responseEnd)),
    }
  })
  return `${ms(after)}, ${files} files`
}

{
  const { page, script } = await slowPhone()
  // Must come before the page is opened, as it only affects later navigations.
  await page.addInitScript(watchTasks)
  const started = Date.now()
  await page.goto('/')
  await page.getByRole('button', { name: '登录', exact: true }).waitFor()
  show('Sign-in page, usable after', ms(Date.now() - started))
  // The browser notes it a moment later.
  const paint = await page.waitForFunction(
    () => performance.getEntriesByName('first-contentful-paint')[0]?.startTime,
  )
  show('Sign-in page, first paint after', ms((await paint.jsonValue())!))
  // Read before the wait for completeness, so scripts that arrive during that wait don't count.
  // The home tab below is read after it, and includes them.
  show('Sign-in page, compressed JavaScript', `${(script() / 1000).toFixed(0)} kB`)
  show('Sign-in page, complete after', await complete(page))
  show('Sign-in page, blocking time', ms(await blocked(page)))
  await page.context().close()
}

{
  const { page, script } = await slowPhone()
  await signIn(page, 'chenhui')
  await page.goto('/')
  show('Home tab, complete after', await complete(page))
  show('Home tab, compressed JavaScript', `${(script() / 1000).toFixed(0)} kB`)
  await page.context().close()
}

{
  const { page } = await slowPhone()
  await signIn(page, 'chenhui')
  await page.goto('/#/pages/tabbar/work/index')
  await page.getByRole('heading', { name: '工作台' }).waitFor()
  await page.waitForLoadState('networkidle')
  // A user looks for the entry first; meanwhile the app fetches what is opened most.
  await page.waitForTimeout(3000)
  // Not awaited yet: it ends only after the tap below, and has to listen before that comes.
  const opened = page.evaluate(async () => {
    // The event's time stamp and performance.now() share a clock, so the wait includes any delay
    // before the handlers ran. Capturing hears the click before a handler further down can stop
    // it.
    const tapped = await new Promise<number>((resolve) =>
      addEventListener('click', ({ timeStamp }) => resolve(timeStamp), { capture: true, once: true }),
    )
    // The tab page is left out, so this finds nothing until the opened page exists. It then has to
    // have content and no loading sign.
    const content = () =>
      document.querySelector('.page:not(.covered, [data-route*="/tabbar/"]) .page-content')
    while (!content()?.firstElementChild || content()!.querySelector('[aria-label="加载中"]'))
      await new Promise(requestAnimationFrame)
    return performance.now() - tapped
  })
  await page.getByRole('button', { name: '晨检记录' }).tap()
  show('Page of a package not loaded yet, content after a tap', ms(await opened))
  await page.waitForLoadState('networkidle')
  // Clicks from inside the page, which keeps the test driver's own delay out of the figure.
  const calendar = await page.evaluate(async () => {
    const tapped = performance.now()
    document.querySelector<HTMLElement>('.page:not(.covered) .filter-button')!.click()
    while (!document.querySelector('[role="dialog"] .day')) await new Promise(requestAnimationFrame)
    // The days are in the document before they are drawn, so one more frame is waited for.
    await new Promise(requestAnimationFrame)
    return performance.now() - tapped
  })
  show('Calendar, shown after a tap', ms(calendar))
  await page.context().close()
}

{
  const { page } = await slowPhone()
  const rows = Array.from({ length: 1000 }, (_, i) => ({
    shopId: i,
    shopName: `食堂 ${i}`,
    shopNo: i,
    shopAddress: '江南大道',
  }))
  await signIn(page, 'zhoumin')
  // Has to stand before the page asks for its list. One page of 1,000 records brings all rows with
  // a single reply.
  await page.route('**/bind/shop/num*', (route) =>
    route.fulfill({ json: { code: 200, data: { records: rows, pages: 1, current: 1 } } }),
  )
  await page.goto('/#/pages/tabbar/shops/index')
  await page.getByText('食堂 999').waitFor({ state: 'attached' })
  const frames = await page.evaluate(async () => {
    const list = document.querySelector('.page:not(.covered) .page-body')!
    const times: number[] = []
    // A frame callback receives the time of its frame, so the difference between two is how long
    // one took.
    let last = await new Promise(requestAnimationFrame)
    for (let i = 0; i < 180; i++) {
      list.scrollTop += 300
      const now = await new Promise<number>(requestAnimationFrame)
      times.push(now - last)
      last = now
    }
    return times.sort((a, b) => a - b)
  })
  // Of the 180 sorted times, number 90 stands in the middle and the last is the longest.
  show('Scrolling 1,000 rows, frame time (median / longest)', `${ms(frames[90])} / ${ms(frames.at(-1)!)}`)
  await page.context().close()
}

{
  const { page, wire } = await slowPhone()
  // Memory doesn't depend on the processor's speed, so the slowdown is lifted to save time.
  await wire.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  await signIn(page, 'zhoumin')
  await page.goto('/#/pages/tabbar/work/index')
  // The count is passed as an argument, because a function sent to the page can't see variables of
  // this script.
  const openAndClose = (times: number) =>
    page.evaluate(async (times) => {
      const rest = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
      for (let i = 0; i < times; i++) {
        location.hash = '/pages/tabbar/shops/index'
        await rest(60)
        history.back()
        await rest(60)
      }
      await rest(600)
    }, times)
  const memory = async () => {
    // Without this, garbage not yet collected would look like memory that the pages still hold.
    await wire.send('HeapProfiler.collectGarbage')
    return (await wire.send('Runtime.getHeapUsage')).usedSize / 1e6
  }
  // The first rounds load code and fill caches, which would otherwise count as growth. After them,
  // 10 MB more over 100 rounds would mean 0.1 MB kept by each.
  await openAndClose(10)
  const before = await memory()
  await openAndClose(100)
  show('Memory before and after 100 pages', `${before.toFixed(1)} MB / ${(await memory()).toFixed(1)} MB`)
}

await browser.close()
// Ends the script although the server still runs, and sets off the exit handler that stops it.
process.exit(0)
