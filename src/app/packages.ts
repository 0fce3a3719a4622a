import type { Component } from 'vue'

type PagePackage = Record<string, Component>

/** Each package of pages is one chunk, fetched when one of its pages is first opened. */
const packages = import.meta.glob<PagePackage>('../pages/*/index.ts', { import: 'default' })

/** The component of a route. */
export async function loadPage(path: string): Promise<Component> {
  const [, , name, ...rest] = path.split('/')
  const pages = await packages[`../pages/${name}/index.ts`]()
  return pages[`./${rest.join('/')}.vue`]
}
