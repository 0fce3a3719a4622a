/*
 * Checks `keepFound` on the shared `latest`, with services mocked.
 */
import { expect, test, vi } from 'vitest'
import { keepFound, latest } from './reads'

vi.mock('@/services/feedback')
// Store 2 is the chosen one throughout.
vi.mock('@/services/shop', () => ({ chosenShop: () => ({ shopId: 2 }) }))
vi.mock('@/platform/storage', () => ({ readText: () => null, writeText: () => {}, removeText: () => {} }))

test('risks that are found of a store after another one was chosen aren’t shown as the other one’s', () => {
  const [old, own] = [vi.fn(), vi.fn()]
  keepFound(1, [old])
  // Must come before the second call, as `latest` keeps its state between them.
  expect(latest.found).toEqual([])
  keepFound(2, [own])
  expect(latest.found).toEqual([own])
})
