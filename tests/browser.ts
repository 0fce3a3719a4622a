import { existsSync } from 'node:fs'
import { join } from 'node:path'

/** The phone that the browser stands in for. */
export const phone = {
  viewport: { width: 375, height: 812 },
  deviceScaleFactor: 2,
  isMobile: true,
  hasTouch: true,
  locale: 'zh-CN',
  timezoneId: 'Asia/Shanghai',
}

// The first one is only made for tests, and takes half the time.
const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome']
const folders = (process.env.PATH ?? '').split(':')

/** The installed Chromium: the setting CHROMIUM, else the first one found on the path, else the test tool's own. */
export const chromium =
  process.env.CHROMIUM ||
  names.flatMap((name) => folders.map((folder) => join(folder, name))).find((file) => existsSync(file))
