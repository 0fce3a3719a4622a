import type { Plugin, Rolldown } from 'vite'
import { SESSION_KEYS } from '../src/platform/storageKeys.ts'

// How the built app is cut into files. Few files load faster on a slow network, since each one takes a round trip; but
// the first page mustn't wait for code that it doesn't need.

const packageOf = (id: string) => /\/src\/pages\/([^/]+)\/index\.ts$/.exec(id)?.[1]

/** Which packages of pages need a module, by all that their pages import. */
function findUsers(context: Rolldown.ChunkingContext, loader: string) {
  const users = new Map<string, Set<string>>()
  const visit = (id: string, name: string) => {
    const names = users.get(id) ?? new Set()
    users.set(id, names)
    if (names.has(name)) return
    names.add(name)
    context.getModuleInfo(id)?.importedIds.forEach((next) => visit(next, name))
  }
  const fetched = (id: string) => context.getModuleInfo(id)?.dynamicallyImportedIds ?? []
  for (const id of fetched(loader)) {
    visit(id, packageOf(id)!)
    fetched(id).forEach((page) => visit(page, 'tabs'))
  }
  return users
}

/** Widgets and what they import. `RichText` stays apart: its library is half as big as all the others together. */
const isWidget = (id: string) =>
  /\/src\/(ui\/(?!records\/RichText)|services|platform)|~icons|\/(vant|@vant|@vueuse)\//.test(id)

/**
 * The shared files, in this order: modules that both the sign-in page and the home tab need, the other modules of the
 * home tab, those that the sign-in page shares, those of the other tabs, and the widgets of the other pages. The bundler
 * arranges all others.
 */
export function sharedFiles(loader: string): Rolldown.CodeSplittingGroup[] {
  let users: Map<string, Set<string>> | undefined
  const fileOf = (id: string, context: Rolldown.ChunkingContext) => {
    users ??= findUsers(context, loader)
    const names = users.get(id)
    if (!names) return null
    if (names.has('tabbar')) return names.has('security') ? 'start' : 'tabbar'
    if (names.has('security')) return names.size > 1 ? 'account' : null
    if (names.has('tabs')) return 'tabs'
    return names.size > 1 && isWidget(id) ? 'widgets' : null
  }
  return ['start', 'tabbar', 'account', 'tabs', 'widgets'].map((file, i) => ({
    debugName: file,
    name: (id, context) => (fileOf(id, context) === file ? file : null),
    priority: 5 - i,
  }))
}

/** Runs in the page's head. */
function askForPages(files: string[], packages: Record<string, number[]>, session: string, next: string[]) {
  const asked = new Set<number>()
  const ask = (name: string, style: 'preload' | 'prefetch') => {
    for (const i of packages[name]) {
      if (asked.has(i)) continue
      asked.add(i)
      const script = files[i].endsWith('.js')
      const link = script ? { rel: 'modulepreload' } : { rel: style, as: 'style' }
      document.head.append(
        Object.assign(document.createElement('link'), link, { crossOrigin: '', href: '/' + files[i] }),
      )
    }
  }
  /** A phone keeps its session in its keychain, which can't be read here. */
  function isSignedIn() {
    try {
      return 'Capacitor' in window || !!(sessionStorage[session] ?? localStorage[session])
    } catch {
      return false
    }
  }
  const named = location.hash.split('/')[2]
  ask(named in packages ? named : isSignedIn() ? 'tabbar' : 'security', 'preload')

  // Each file or reply that arrives starts the wait again, since a slow phone takes long for its first page.
  let quiet: ReturnType<typeof setTimeout>
  const watcher = new PerformanceObserver(() => {
    clearTimeout(quiet)
    quiet = setTimeout(() => {
      watcher.disconnect()
      next.forEach((name) => ask(name, 'prefetch'))
    }, 2500)
  })
  addEventListener('load', () => watcher.observe({ type: 'resource', buffered: true }))
}

/**
 * Has the first page's package fetched together with the app's own file, not after that has run. The pages that most
 * people open next are fetched when the first page has been complete for a moment.
 */
export function firstPage(): Plugin {
  return {
    name: 'first-page',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {} }) {
        const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
        const files: string[] = []
        const packages: Record<string, number[]> = {}
        const needs = (chunk: Rolldown.OutputChunk, found = new Set<string>()) => {
          if (html.includes(chunk.fileName) || found.has(chunk.fileName)) return found
          found.add(chunk.fileName)
          chunk.viteMetadata?.importedCss.forEach((file) => found.add(file))
          chunk.imports.forEach((name) => needs(bundle[name] as Rolldown.OutputChunk, found))
          return found
        }
        for (const chunk of chunks) {
          const names = chunk.moduleIds.flatMap((id) => packageOf(id) ?? [])
          if (chunk.name === 'tabs') names.push('tabs')
          for (const name of names) {
            packages[name] = [...needs(chunk)].map((file) => {
              if (!files.includes(file)) files.push(file)
              return files.indexOf(file)
            })
          }
        }
        const values = [files, packages, SESSION_KEYS.token, ['tabbar', 'tabs', 'food-safety']]
        const script = `(${askForPages})(${values.map((value) => JSON.stringify(value))})`
        // The app's own file and its styles are asked for first: everything else waits for them. The styles themselves
        // stand behind the script, which would wait for their arrival.
        const style = html.match(/<link rel="stylesheet"[^>]*>/)?.[0] ?? ''
        const early = style.replace('rel="stylesheet"', 'rel="preload" as="style"')
        return html.replace(/<script .*<\/script>/, (own) =>
          [own, early, `<script>${script}</script>`].join('\n    '),
        )
      },
    },
  }
}
