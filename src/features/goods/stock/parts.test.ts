/*
 * Checks the life of a part in the stock form: which fault is shown first, how stored figures are
 * turned into editable text, and what a further part takes over from the one before it.
 */
import { expect, test } from 'vitest'
import { nextPart, partFaults, partOf, type Part } from './parts'

/**
 * Complete by itself, so that a fault in the table below comes from the values of its row alone.
 */
const part: Part = {
  ...partOf({ id: 7, rawName: '土豆', number: 6, specs: '斤', price: 1.15 }),
  ...{ warehouseId: 401, warehouseName: '蔬菜冷藏间' },
}

// Rows with two gaps pin the order: price "1." is told of before the missing unit. With
// shelfLifeTime unknown neither comparison of days runs, so a storageTime before prodTime passes.
test.each<[string, Partial<Part>, string?]>([
  ['complete', {}],
  ['a decimal quantity', { number: '12.5' }],
  ['no price', { price: '' }],
  ['for nothing', { price: '0' }],
  ['one day', { prodTime: '2027-01-01', shelfLifeTime: '2027-01-01', storageTime: '2027-01-01' }],
  ['one day, written differently', { prodTime: '2027-01-01 00:00:00', shelfLifeTime: '2027-01-01' }],
  ['days that are unknown', { prodTime: '2027-01-01', storageTime: '2026-01-01' }],
  ['no quantity before anything else', { number: '', specs: '' }, '请输入数量'],
  ['zero', { number: '0.0' }, '数量请输入>0的数字'],
  ['a negative quantity', { number: '-1' }, '数量请输入>0的数字'],
  ['a price that is none', { price: '1.', specs: '' }, '单价仅支持输入正数并且小数点后两位'],
  ['no unit', { specs: '', warehouseName: '' }, '请输入单位'],
  ['no warehouse', { warehouseName: '' }, '请选择存储仓库'],
  [
    'bad before it was made',
    { prodTime: '2027-01-02', shelfLifeTime: '2027-01-01' },
    '保质期不能早于生产日期',
  ],
  [
    'stored until it is bad',
    { shelfLifeTime: '2027-01-01', storageTime: '2027-01-02' },
    '存储期限不能晚于保质期',
  ],
])('a part of goods: %s', (_, values, fault) => {
  const [first] = partFaults({ ...part, ...values }, 0).filter((one) => !!one)
  expect(first?.[1]).toBe(fault)
})

test('stored figures with closing zeros can be saved again', () => {
  // Left as it is, "1.1500" would have four decimals, while the price's message speaks of two.
  const stored = partOf({ ...part, number: '6.000', price: '1.1500' })
  expect([stored.number, stored.price]).toEqual(['6', '1.15'])
})

test('another part is of the same material, and a new line in stock', () => {
  const next = nextPart(part)
  expect(next).toMatchObject({ rawName: '土豆', number: '', warehouseName: '', isSplit: 1 })
  expect(next.id).toBeUndefined()
})
