import type { Component } from 'vue'

type PagePackage = Record<string, Component>

/** Each package of pages is one chunk, fetched when one of its pages is first opened. */
const packages = import.meta.glob<PagePackage>('../pages/*/index.ts', { import: 'default' })

/** The component of a route, or undefined while that page isn't built yet. */
export async function loadPage(path: string): Promise<Component | undefined> {
  const [, , name, ...rest] = path.split('/')
  const load = packages[`../pages/${name}/index.ts`]
  const pages = await load?.()
  return pages?.[`./${rest.join('/')}.vue`]
}
