import type { Component } from 'vue'

/** Its pages by their files. A page that isn't part of the package's chunk is a function that fetches it. */
type PagePackage = Record<string, Component | (() => Promise<Component>)>

/** Each package of pages is one chunk, fetched when one of its pages is first opened. */
const packages = import.meta.glob<PagePackage>('../pages/*/index.ts', { import: 'default' })

/** The component of a route. */
export async function loadPage(path: string): Promise<Component> {
  const [, , name, ...rest] = path.split('/')
  const pages = await packages[`../pages/${name}/index.ts`]()
  const page = pages[`./${rest.join('/')}.vue`]
  return typeof page === 'function' ? (page as () => Promise<Component>)() : page
}
