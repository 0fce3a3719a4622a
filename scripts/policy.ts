import { createHash } from 'node:crypto'
import type { Plugin } from 'vite'

/** Settings that name whom the app calls, and whose files it fetches. */
const called = [
  'VITE_API_HOST',
  'VITE_IMAGE_HOST',
  'VITE_PLAYBACK_CAPTURE_HOST',
  'VITE_STREAM_CAPTURE_HOST',
  'VITE_WECHAT_USER_PATH',
  'VITE_AMAP_HOST',
  'VITE_TENCENT_MAP_HOST',
]
/** Settings that name whose pages the app frames. `src/ui/media/framing.ts` says what such a page may do. */
const framed = ['VITE_DASHBOARD_HOST', 'VITE_READINGS_PAGE']

/** What the built app may load and run, whatever gets into its pages. */
function policy(settings: Record<string, string>, scripts: string[]) {
  const hosts = (names: string[]) =>
    names
      .map((name) => settings[name])
      .flatMap((value) => (value?.startsWith('http') ? new URL(value).origin : []))
  const rules = {
    'default-src': ["'self'"],
    'script-src': ["'self'", ...scripts.map((script) => `'sha256-${hash(script)}'`)],
    // Texts of the back end bring styles of their own.
    'style-src': ["'self'", "'unsafe-inline'"],
    // Records name pictures by whole addresses, too, and a camera's stream may come from anywhere.
    'img-src': ['*', 'data:', 'blob:'],
    'media-src': ["'self'", 'data:', 'blob:', 'https:', ...hosts(['VITE_IMAGE_HOST'])],
    'connect-src': ["'self'", 'data:', 'blob:', ...hosts(called)],
    'frame-src': ["'self'", ...hosts(framed)],
    'object-src': ["'none'"],
    'base-uri': ["'none'"],
    'form-action': ["'none'"],
  }
  return Object.entries(rules)
    .map(([name, sources]) => [name, ...new Set(sources)].join(' '))
    .join('; ')
}

const hash = (text: string) => createHash('sha256').update(text).digest('base64')

/** Writes the policy into the built page. It must come after whatever else adds scripts to that. */
export function contentPolicy(): Plugin {
  let settings: Record<string, string>
  return {
    name: 'content-policy',
    apply: 'build',
    configResolved: (config) => void (settings = config.env),
    transformIndexHtml: {
      order: 'post',
      handler: (html) => {
        const scripts = [...html.matchAll(/<script>([^]*?)<\/script>/g)].map(([, script]) => script)
        const content = policy(settings, scripts)
        const meta = `<meta http-equiv="Content-Security-Policy" content="${content}" />`
        return html.replace(/<meta charset.*/, (charset) => `${charset}\n    ${meta}`)
      },
    },
  }
}
