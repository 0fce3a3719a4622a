/*
 * Builds the demo's HTTP server: the operations of the subjects answer under /api, and paths below
 * /files lead to place searches, a dashboard page or a stored picture. The subjects must register
 * first, because Hono's `route` takes over only the routes that exist when it is called.
 */
import { Hono } from 'hono'
import { Api } from './api.ts'
import { drawDashboard } from './dashboards.ts'
import { pictures, type StoredFile } from './pictures.ts'
import { placesNamed, placesNear } from './places.ts'

export { describeAccounts } from './accounts.ts'

/** Every module of the folder is a subject: its default export adds the operations. */
const subjects = import.meta.glob<(api: Api) => void>('./subjects/*.ts', { eager: true, import: 'default' })

/**
 * A broken escape such as "%E0%A4" makes decodeURIComponent throw; undefined lets the caller
 * answer 400 instead.
 */
function decode(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return undefined
  }
}

/** The demo back end: it speaks real HTTP, checks signatures and sessions, and forgets everything at its end. */
export function createDemo(settings: Record<string, string>) {
  const api = new Api(settings)
  for (const add of Object.values(subjects)) add(api)

  const demo = new Hono()
  demo.route('/api', api.hono)
  // Reached only when no subject's route has answered. The HTTP status stays 200, with the 404 in
  // the body's `code`.
  demo.all('/api/*', (context) => {
    console.warn(`The demo doesn't know ${context.req.method} ${context.req.path}`)
    return context.json({ code: 404, msg: '演示环境暂不支持该操作', data: null })
  })
  demo.get('/files/demo/map/v3/place/around', (context) =>
    context.json(placesNear(context.req.query('location'))),
  )
  demo.get('/files/demo/map/v3/place/text', (context) =>
    context.json(placesNamed(context.req.query('keywords'))),
  )
  // Handlers run in order of registration, so this wildcard has to follow the map searches.
  demo.get('/files/*', (context) => {
    const address = new URL(context.req.url)
    const dashboard = drawDashboard(address)
    if (dashboard) return context.html(dashboard)
    // The key keeps its leading slash: "/files/a%20b.jpg" gives "/a b.jpg".
    const key = decode(address.pathname.slice('/files'.length))
    if (key === undefined) return context.text('Bad request', 400)
    const file: StoredFile | undefined = pictures.find(key)
    if (!file) return context.text('No such file', 404)
    return context.body(file.bytes as Uint8Array<ArrayBuffer>, 200, { 'content-type': file.type })
  })
  return demo
}
