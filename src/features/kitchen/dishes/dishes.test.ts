/*
 * Pins down the arithmetic and the conversions around editing a dish, without any request or
 * component. Small literal dishes go in, and the tests compare what the form shows, what is sent
 * back and what is refused. Prices and costs appear both as text and as numbers, since a dish may
 * hold either.
 */
import { expect, test } from 'vitest'
import {
  faultsOf,
  fromForm,
  materialsFrom,
  namesOf,
  newDish,
  profitOf,
  toForm,
  toPicked,
  usePricing,
} from './dishes'

// A computed profit is text with two decimals, (9 - 4) / 9 giving '55.56', whereas a missing, zero
// or unreadable amount gives the number 0. toBe tells the two apart.
test.each([
  [9, 4, '55.56'],
  ['3', '1', '66.67'],
  [8, 10, '-25.00'],
  ['10', 2.5, '75.00'],
  ['', 4, 0],
  ['0.00', 4, 0],
  [9, 0, 0],
  ['.', 4, 0],
])('at a price of %s and a cost of %s the profit is %s', (price, cost, profit) =>
  expect(profitOf(price, cost)).toBe(profit),
)

// Just the first fault is compared. Its field is left open, since the fault of the rate names an
// empty field rather than interestRate. The rate is limited by its digits: 1234.56 has six and
// fails, -99.99 has four and passes.
test.each([
  [{ foodName: '一'.repeat(25) }, '菜品名称最多24位'],
  [{ foodPrice: '12.345' }, '菜品价格整数位不超过8位，最多保留俩位小数'],
  [{ foodPrice: '123456789' }, '菜品价格整数位不超过8位，最多保留俩位小数'],
  [{ foodPrice: '.5' }, '菜品价格整数位不超过8位，最多保留俩位小数'],
  [{ interestRate: '1234.56' }, '毛利率整数位和小数位最多输入5位'],
  [{ foodPrice: '12345678.99', interestRate: '-99.99' }, undefined],
  [{ foodPrice: '', interestRate: 123.45 }, undefined],
])('of %o the back end can’t store: %s', (values, text) =>
  expect(faultsOf({ ...newDish, ...values }).find(Boolean) || []).toEqual(
    text ? [expect.anything(), text] : [],
  ),
)

test('a dish goes out as it came, with its meals in the order in which they were chosen', () => {
  const dish = { libraryId: 7, shopId: 1, stallId: 2, foodName: '包子', foodMeal: '2,1', stallCategory: '2' }
  const form = toForm(dish)
  expect(fromForm(form)).toEqual({ ...dish, foodConstituteList: [], stallCategoryLabel: '主食类' })
  expect(fromForm(toForm({ ...dish, foodMeal: undefined })).foodMeal).toBe('')
})

test('cost and profit stay as they came until something is touched, and follow from what is saved then', () => {
  const part = (rawType: string, cost: string) => ({ rawType, rawDetail: '', cost })
  const form = { ...newDish, foodPrice: '10', costSum: 4, interestRate: '61' }
  const { priced, touch } = usePricing()
  expect(priced(form)).toEqual(form)
  touch('price')
  expect(priced(form)).toMatchObject({ costSum: 4, interestRate: '60.00' })
  form.foodConstituteList = [part('主料', '0.1'), part('辅料', '0.2')]
  // The sum of 0.1 and 0.2 has to be exactly 0.3, which plain floating point would miss; (10 -
  // 0.3) / 10 then gives 97.00.
  touch('parts')
  expect(priced(form)).toMatchObject({ costSum: 0.3, interestRate: '97.00' })
  // Somebody else has raised the price meanwhile.
  expect(priced({ ...form, foodPrice: '20' }).interestRate).toBe('98.50')
})

test('raw materials are kept by their numbers and told by their names', () => {
  const known = [
    { rawNo: '1', rawName: '番茄' },
    { rawNo: '1', rawName: '小番茄' },
    { rawNo: 3, rawName: '鸡蛋' },
  ]
  const list = [{ rawTypeId: 5, rawNo: '1,9' }]
  const handed = list.map(toPicked)
  expect(handed).toMatchObject([{ rawTypeId: 5, chooseData: ['1', '9'], chooseNum: 2 }])
  expect(toPicked({ rawTypeId: 5, rawNo: 7 }).chooseData).toEqual(['7'])
  expect(materialsFrom(handed)).toEqual(list)
  const more = materialsFrom([...handed, { rawTypeId: 6, chooseData: [3] }, { rawTypeId: 7, chooseData: [] }])
  expect(more).toEqual([...list, { rawTypeId: 6, rawNo: '3' }])
  // Number 9 has no known name and adds nothing, while 1 matches two entries and yields both
  // names.
  expect(namesOf(more, known)).toBe('番茄,小番茄,鸡蛋')
  expect(namesOf([], known)).toBeUndefined()
})
