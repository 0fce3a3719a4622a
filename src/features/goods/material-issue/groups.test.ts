/*
 * Checks the notes and marks that issueGroups builds from categories, issue lines and costs,
 * including what it shows while one of them is unread.
 */
import { expect, test } from 'vitest'
import type { IssueLine } from './api'
import { issueGroups } from './groups'

const types = [
  { id: 7, typeName: '蔬菜类', rawMaterialTotal: '12' },
  { id: 8, typeName: '粮油类', rawMaterialTotal: 3 },
]
const line = (rawTypeName: string) => ({ rawTypeName }) as IssueLine

test('a category tells how much of it an issue takes, and what that costs', () => {
  const lines = [line('蔬菜类'), line('蔬菜类')]
  // 12 and 3 add up to 15 although one is text, and cost id '7' matches category 7. The second
  // category has no cost, so its note has no second line.
  expect(issueGroups(types, lines, [{ id: '7', typeName: '蔬菜类', amountTotal: 0.3 }])).toEqual([
    { id: 0, name: '全部', note: '2/15\n￥0.30', marked: true },
    { id: 7, name: '蔬菜类', note: '2/12\n￥0.30', marked: true },
    { id: 8, name: '粮油类', note: '0/3', marked: false },
  ])
})

test('what wasn’t read is no zero', () => {
  expect(issueGroups(undefined, [])).toEqual([{ id: 0, name: '全部' }])
  expect(issueGroups(types, undefined, undefined)[0].note).toBe('-/15')
})
