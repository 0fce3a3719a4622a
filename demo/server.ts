import { getRequestListener } from '@hono/node-server'
import { loadEnv, runnerImport, type Plugin, type PreviewServer, type ViteDevServer } from 'vite'
import { say } from './say.ts'

const paths = ['/api', '/files']
const folder = import.meta.dirname

/**
 * Anybody may upload a page or a drawing with scripts in it. Opened by its address, it would run as the app and could
 * take over the session; these headers forbid it. Whatever serves stored files must send the like.
 */
const storedFile = {
  'Content-Security-Policy':
    "default-src 'none'; img-src 'self' data:; media-src 'self'; style-src 'unsafe-inline'; sandbox",
  'X-Content-Type-Options': 'nosniff',
}

/** Vite runs the demo, so that the demo can look for its subjects; a change to any of its files starts it anew. */
async function loadDemo(server: ViteDevServer | PreviewServer) {
  // The stores' clocks show Chinese time, wherever the demo runs.
  process.env.TZ = 'Asia/Shanghai'
  const { module, dependencies } = await runnerImport<typeof import('./demo.ts')>(`${folder}/demo.ts`)
  server.config.configFileDependencies.push(`${folder}/demo.ts`, ...dependencies)
  return module
}

/**
 * What answers the app's calls in a browser: the back end that the setting BACKEND names, else the demo. Both at
 * the app's own address.
 */
export function backEnd(): Plugin {
  let settings: Record<string, string> = {}

  const guardFiles = ({ middlewares }: ViteDevServer | PreviewServer) =>
    middlewares.use('/files', (_, response, next) => {
      for (const [name, value] of Object.entries(storedFile)) response.setHeader(name, value)
      next()
    })

  async function mountDemo(server: ViteDevServer | PreviewServer) {
    if (settings.BACKEND) return
    const { createDemo, describeAccounts } = await loadDemo(server)
    const answer = getRequestListener(createDemo(settings).fetch)
    server.middlewares.use((request, response, next) => {
      if (paths.some((path) => request.url?.startsWith(path + '/'))) answer(request, response)
      else next()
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
        '/api': { target: host, changeOrigin: true, rewrite: (path: string) => path.slice('/api'.length) },
        '/files': {
          target: settings.IMAGES || host,
          changeOrigin: true,
          rewrite: (path: string) => path.slice('/files'.length),
        },
      }
      return { server: { proxy }, preview: { proxy } }
    },
    async configureServer(server) {
      guardFiles(server)
      await mountDemo(server)
      server.watcher.on('add', (file) => void (file.startsWith(`${folder}/subjects/`) && server.restart()))
    },
    configurePreviewServer(server) {
      guardFiles(server)
      return mountDemo(server)
    },
  }
}
