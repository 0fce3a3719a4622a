import { getRequestListener } from '@hono/node-server'
import { loadEnv, type Connect, type Plugin } from 'vite'
import { createDemo } from './demo.ts'

const paths = ['/api', '/files']

/**
 * What answers the app's calls in a browser: the back end that the setting BACKEND names, else the demo. Both at
 * the app's own address.
 */
export function backEnd(): Plugin {
  let settings: Record<string, string> = {}

  function mountDemo(middlewares: Connect.Server) {
    if (settings.BACKEND) return
    const answer = getRequestListener(createDemo(settings).fetch)
    middlewares.use((request, response, next) => {
      if (paths.some((path) => request.url?.startsWith(path + '/'))) answer(request, response)
      else next()
    })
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
    configureServer: (server) => mountDemo(server.middlewares),
    configurePreviewServer: (server) => mountDemo(server.middlewares),
  }
}
