// Takes a picture of a page at phone size, to see what a user would see:
//   npm run look -- /pages/notice/list/index chenhui picture.png
// PORT is where the app runs, if not at 5173. For more, write a small script on top of tests/app.ts.
import { chromium as browserType } from '@playwright/test'
import { chromium, phone } from '../tests/browser.ts'
import { signIn, type Person } from '../tests/sign-in.ts'

const [address, person, file = 'test-results/look.png'] = process.argv.slice(2)
const baseURL = `http://localhost:${process.env.PORT ?? 5173}`
const browser = await browserType.launch({ executablePath: chromium })
// The demo lives on this machine's day.
const context = await browser.newContext({ baseURL, ...phone, timezoneId: undefined })
const page = await context.newPage()
if (!(await page.request.get('/').catch(() => undefined))) {
  console.log(`No app at ${baseURL}: start it with "npm start", or name its port with PORT.`)
  process.exit(1)
}
page.on('console', (message) => ['error', 'warning'].includes(message.type()) && console.log(message.text()))
page.on('pageerror', (error) => console.log(error))
if (person && person !== 'nobody') await signIn(page, person as Person)
await page.goto('/#' + address)
await page.waitForLoadState('networkidle')
await page.waitForTimeout(600)
await page.screenshot({ path: file })
// An unknown address leads to another page.
console.log(`${file} shows ${new URL(page.url()).hash.slice(1)}`)
await browser.close()
