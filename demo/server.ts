import { getRequestListener } from '@hono/node-server'
import {
  loadEnv,
  runnerImport,
  type Plugin,
  type PreviewServer,
  type ProxyOptions,
  type ViteDevServer,
} from 'vite'
import { say } from './say.ts'
import { demoSettings } from './settings.ts'

const folder = import.meta.dirname

/**
 * Anybody may upload a page or a drawing with scripts in it. Opened by its address, it would run as the app and could
 * take over the session; these policies forbid it. Any server with the app and its back end at one address must send
 * such policies, too.
 */
const policies = {
  // The page that draws a device's readings needs its scripts.
  '/api/': 'sandbox allow-scripts allow-forms',
  '/files/': "sandbox; default-src 'none'; img-src 'self' data:; media-src 'self'; style-src 'unsafe-inline'",
}
type Path = keyof typeof policies
const paths = Object.keys(policies) as Path[]

const guards = (path: Path) => ({
  'content-security-policy': policies[path],
  'x-content-type-options': 'nosniff',
})

const forward = (path: Path, target: string): ProxyOptions => ({
  target,
  changeOrigin: true,
  rewrite: (address) => address.slice(path.length - 1),
  configure: (proxy) => proxy.on('proxyRes', ({ headers }) => void Object.assign(headers, guards(path))),
})

/** Vite runs the demo, so that the demo can look for its subjects; a change to any of its files starts it anew. */
async function loadDemo(server: ViteDevServer | PreviewServer) {
  const { module, dependencies } = await runnerImport<typeof import('./demo.ts')>(`${folder}/demo.ts`)
  server.config.configFileDependencies.push(`${folder}/demo.ts`, ...dependencies)
  return module
}

/**
 * What answers the app's calls in a browser: the back end that the setting BACKEND names, else the demo. Both at
 * the app's own address. With the demo, the app takes the demo's settings and never calls a real back end.
 */
export function backEnd(): Plugin {
  let settings: Record<string, string> = {}

  async function mountDemo(server: ViteDevServer | PreviewServer) {
    if (settings.BACKEND) return
    const { createDemo, describeAccounts } = await loadDemo(server)
    const answer = getRequestListener(createDemo(demoSettings).fetch)
    server.middlewares.use((request, response, next) => {
      const path = paths.find((path) => request.url?.startsWith(path))
      if (!path) return next()
      response.setHeaders(new Headers(guards(path)))
      answer(request, response)
    })

    // After the server has told its address, as the next thing that a newcomer needs.
    const printUrls = server.printUrls
    server.printUrls = () => {
      printUrls()
      say(`\n  演示账号\n${describeAccounts().join('\n')}\n  短信验证码和图形验证码会显示在这里。\n`)
    }
  }

  return {
    name: 'back-end',
    config(_, { mode }) {
      settings = loadEnv(mode, process.cwd(), '')
      const host = settings.BACKEND
      if (!host) return
      const proxy = {
        '^/api/': forward('/api/', host),
        '^/files/': forward('/files/', settings.IMAGES || host),
      }
      return { server: { proxy }, preview: { proxy } }
    },
    configResolved({ env, command, mode }) {
      // An app that is built to be served elsewhere, or for phones, keeps its own settings.
      if (!settings.BACKEND && (command === 'serve' || mode === 'demo')) Object.assign(env, demoSettings)
    },
    async configureServer(server) {
      await mountDemo(server)
      server.watcher.on('add', (file) => void (file.startsWith(`${folder}/subjects/`) && server.restart()))
    },
    configurePreviewServer: mountDemo,
  }
}
