import { expect, test } from 'vitest'
import { HOME, routes } from './routes'

test('the app knows 287 different pages; the first one is the home tab', () => {
  expect(new Set(routes.map((route) => route.path)).size).toBe(287)
  expect(routes).toHaveLength(287)
  expect(routes[0].path).toBe(HOME)
  expect(routes.filter((route) => route.tab).map((route) => route.title)).toEqual(['', '工作台', '我的'])
  expect(routes.filter((route) => route.pullDown)).toHaveLength(8)
})

test('every address has its page', () => {
  const pages = Object.keys(import.meta.glob('../pages/**/*.vue'))
  expect(routes.filter(({ path }) => !pages.includes(`..${path}.vue`))).toEqual([])
})
