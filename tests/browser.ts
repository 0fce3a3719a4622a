import { existsSync } from 'node:fs'
import { join } from 'node:path'

/** The phone that the app is looked at on. */
export const phone = {
  viewport: { width: 375, height: 812 },
  deviceScaleFactor: 2,
  isMobile: true,
  hasTouch: true,
  locale: 'zh-CN',
  timezoneId: 'Asia/Shanghai',
}

/** The installed Chromium: the setting CHROMIUM, else the first on the path, else the test tool's own. */
export const chromium =
  process.env.CHROMIUM ||
  (process.env.PATH ?? '')
    .split(':')
    .flatMap((folder) => ['chromium', 'chromium-browser', 'google-chrome'].map((name) => join(folder, name)))
    .find((file) => existsSync(file))
