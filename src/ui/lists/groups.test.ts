/*
 * Groups four goods by type and reads the result as one line of names and counts. Groups and rows
 * are computed from the search and the chosen group, so the steps of the last test build on each
 * other.
 */
import { expect, test } from 'vitest'
import { ref } from 'vue'
import { useGroups } from './groups'

/**
 * 7 and '7' make one group, since ids are compared as strings.
 */
const goods = [
  { name: '土豆', no: '0102', type: 7, typeName: '蔬菜' },
  { name: '鸡蛋', no: '0201', type: '8', typeName: '蛋类' },
  { name: '鸡腿', no: '0301', type: 9, typeName: '畜禽' },
  { name: '茄子', no: '0101', type: '7', typeName: '蔬菜' },
]
type Good = (typeof goods)[number]
const options = {
  groupOf: ({ type, typeName }: Good) => ({ id: type, name: typeName }),
  textsOf: ({ name, no }: Good) => [name, no],
}
const summary = ({ groups }: ReturnType<typeof useGroups<Good>>) =>
  groups.map(({ name, note }) => `${name} ${note}`).join(', ')

test('groups stand in the order of their first rows, or by name', () => {
  expect(summary(useGroups(() => goods, options))).toBe('全部 4, 蔬菜 2, 蛋类 1, 畜禽 1')
  expect(summary(useGroups(() => goods, { ...options, byName: true }))).toBe('全部 4, 畜禽 1, 蛋类 1, 蔬菜 2')
})

test('picked rows are counted', () => {
  const picked = ref(['土豆'])
  const groups = useGroups(() => goods, { ...options, isPicked: ({ name }) => picked.value.includes(name) })
  expect(summary(groups)).toBe('全部 1/4, 蔬菜 1/2, 蛋类 0/1, 畜禽 0/1')
})

test('a search goes through all groups, and ends without losing the group chosen since', () => {
  const groups = useGroups(() => goods, options)
  groups.chosen = 7
  expect(groups.rows.map(({ name }) => name)).toEqual(['土豆', '茄子'])
  groups.keyword = '01'
  // A keyword changes nothing until `search()` takes it over: 01 is in all four numbers, yet the
  // two rows of group 7 remain.
  expect(groups.rows).toHaveLength(2)
  groups.search()
  // `search()` also goes back to group 0, so all four matches show.
  expect([summary(groups), groups.rows.length]).toEqual(['全部 4, 蔬菜 2, 蛋类 1, 畜禽 1', 4])
  groups.keyword = '鸡'
  groups.search()
  expect(summary(groups)).toBe('全部 2, 蛋类 1, 畜禽 1')
  groups.chosen = '9'
  groups.endSearch()
  // Group 9, chosen during the search, outlasts it: one row shows, while the groups count all four
  // goods again.
  expect([summary(groups), groups.rows, groups.keyword]).toEqual([
    '全部 4, 蔬菜 2, 蛋类 1, 畜禽 1',
    [goods[2]],
    '鸡',
  ])
})
