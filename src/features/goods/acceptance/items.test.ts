/*
 * Checks what an item's form begins with, and how a later read is merged into an item. In both,
 * the hard part is telling a value that is missing from one that was emptied on purpose.
 */
import { expect, test } from 'vitest'
import type { AcceptanceItem } from './api'
import { formOf, withRead } from './items'

test('only a declared item that was never accepted begins with what was declared', () => {
  const item = {
    id: 1,
    rawName: '鲈鱼',
    oldNumber: 7,
    oldSpecs: '条',
    oldSupplierId: 3,
    oldSupplierName: '东海水产',
  }
  const fresh = item as AcceptanceItem
  const declared = { number: '7', specs: '条', supplierId: 3, supplierName: '东海水产', price: '' }
  expect(formOf(fresh, true)).toMatchObject(declared)
  expect(formOf(fresh)).toMatchObject({ number: '' })
  // A time of change on an item that isn't waiting means it was saved before, so its empty
  // quantity stays empty and the declared 7 isn't put back.
  expect(formOf({ ...fresh, updateTime: '2027-01-01 08:00:00' }, true)).toMatchObject({ number: '' })
  // The files of what came are uploaded, but it waits.
  const uploaded = { ...fresh, status: 0, updateTime: '2027-01-01 08:00:00' }
  expect(formOf(uploaded, true)).toMatchObject({ number: '7' })
  // A quantity already entered wins over the declared one, even without a time of change.
  expect(formOf({ ...fresh, number: 2 }, true)).toMatchObject({ number: '2' })
  // More than two decimals couldn't be saved.
  expect(formOf({ ...fresh, number: '2.500', price: '168.0000' })).toMatchObject({
    number: '2.5',
    price: '168',
  })
})

const files = { acceptancePicture: '/b.jpeg', certificateTicket: null }
const nothingElse = { id: 1, rawName: null, number: null, specs: null }
// The name decides: with `rawName` in the read, its nulls overwrite 7 and 条; without it, only
// present values such as 8 do. The ticket becomes null in all three.
test.each([
  ['no more than its files', { ...files, ...nothingElse }, { number: 7, specs: '条' }],
  ['all of it', { ...files, ...nothingElse, rawName: '鲈鱼' }, { number: null, specs: null }],
  ['a part of it', { ...files, ...nothingElse, number: 8 }, { number: 8, specs: '条' }],
])('a read that tells %s of an item takes away only what it knows of', (_, read, expected) => {
  const item = { id: 1, rawName: '鲈鱼', number: 7, specs: '条', certificateTicket: '/a.jpeg' }
  expect(withRead(item as AcceptanceItem, read as object)).toEqual({
    ...item,
    ...files,
    ...expected,
  })
})
