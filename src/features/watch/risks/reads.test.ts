import { expect, test, vi } from 'vitest'
import { chooseShop } from '@/services/shop'
import { keepFound, latest } from './reads'

vi.mock('@/services/feedback')
vi.mock('@/platform/storage', () => {
  const values = new Map<string, string>()
  return {
    readText: (key: string) => values.get(key) ?? null,
    writeText: (key: string, value: string) => values.set(key, value),
    removeText: (key: string) => values.delete(key),
  }
})

test('risks that are found of a store after another one was chosen aren’t shown as the other one’s', () => {
  const [old, own] = [vi.fn(), vi.fn()]
  chooseShop({ shopId: 2, shopName: '江南实验小学食堂' })
  keepFound(1, [old])
  expect(latest.found).toEqual([])
  keepFound(2, [own])
  expect(latest.found).toEqual([own])
})
