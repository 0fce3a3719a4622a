import { Hono } from 'hono'
import { Api } from './api.ts'
import { pictures, type StoredFile } from './pictures.ts'
import account from './subjects/account.ts'
import alarms from './subjects/alarms.ts'
import authorise from './subjects/authorise.ts'
import center from './subjects/center.ts'
import checks from './subjects/checks.ts'
import common from './subjects/common.ts'
import disinfection from './subjects/disinfection.ts'
import home from './subjects/home.ts'
import notice from './subjects/notice.ts'
import patrol from './subjects/patrol.ts'
import photoLedger from './subjects/photoLedger.ts'
import samples from './subjects/samples.ts'
import shifts from './subjects/shifts.ts'
import shops from './subjects/shops.ts'
import versions from './subjects/versions.ts'
import visits from './subjects/visits.ts'
import wechat from './subjects/wechat.ts'
import workbench from './subjects/workbench.ts'

// The stores' clocks show Chinese time, wherever the demo runs.
process.env.TZ = 'Asia/Shanghai'

const subjects = [
  account,
  alarms,
  authorise,
  center,
  checks,
  common,
  disinfection,
  home,
  notice,
  patrol,
  photoLedger,
  samples,
  shifts,
  shops,
  versions,
  visits,
  wechat,
  workbench,
]

/** The demo back end: it speaks real HTTP, checks signatures and sessions, and forgets everything at its end. */
export function createDemo(settings: Record<string, string>) {
  const api = new Api(settings)
  for (const add of subjects) add(api)

  const demo = new Hono()
  demo.route('/api', api.hono)
  demo.all('/api/*', (context) => {
    console.warn(`The demo doesn't know ${context.req.method} ${context.req.path}`)
    return context.json({ code: 404, msg: '演示环境暂不支持该操作', data: null })
  })
  demo.get('/files/*', (context) => {
    const key = decodeURIComponent(new URL(context.req.url).pathname.slice('/files'.length))
    const file: StoredFile | undefined = pictures.find(key)
    if (!file) return context.text('No such file', 404)
    return context.body(file.bytes as Uint8Array<ArrayBuffer>, 200, { 'content-type': file.type })
  })
  return demo
}
