/*
 * Follows a journal from opening through ticking and completeness checks to the text that is
 * submitted. The items are built by two small helpers, and the checks run under both editions
 * where these differ. Ticking and opening are tested together, since a draft must survive being
 * saved as JSON and read again.
 */
import { expect, test } from 'vitest'
import { current, older } from './edition'
import { itemKinds } from './items'
import {
  closeJournal,
  isAnswered,
  openJournal,
  pictureFault,
  tick,
  tickedOf,
  type PictureEntry,
  type WrittenItem,
} from './writing'

const item = (kind: keyof typeof itemKinds, data: WrittenItem['data'], pictures = 0): WrittenItem => ({
  id: itemKinds[kind],
  data,
  imageList: Array.from({ length: pictures }, (_, i) => picture(`/${i + 1}.jpeg`)),
})
/**
 * An empty key makes a failed upload: no progress, an error and no thumbnail.
 */
const picture = (image: string): PictureEntry => ({
  url: '',
  name: 'jpeg',
  progress: image ? 100 : 0,
  error: !image,
  image,
  imageThumb: image && `/small${image}`,
})

test('several choices are one text in their own order, and are ticked again, also one with a comma', () => {
  const [begun] = openJournal({
    component: [item('choices', { options: ['门', '刀具,砧板', '水池'] })],
  }).component
  tick(begun, ['水池', '刀具,砧板'])
  expect(begun.data.text).toBe('刀具,砧板,水池')
  // The text would split into three names, none of them '刀具,砧板'. It still equals what the ticks
  // yield, so opening keeps the ticks and doesn't split it.
  const again = openJournal(JSON.parse(JSON.stringify({ component: [begun] })))
  expect(tickedOf(again.component[0])).toEqual(['刀具,砧板', '水池'])

  // Some drafts have only the text, without ticks.
  const options = [
    { name: '门', checked: false },
    { name: '水池', checked: false },
  ]
  // Here the ticks yield '' while the text is '水池', so opening ticks the options from the text.
  expect(
    tickedOf(openJournal({ component: [item('choices', { options, text: '水池' })] }).component[0]),
  ).toEqual(['水池'])
})

// With a minimum of 3, one picture is too few for the current edition but enough for the older
// one. A minimum of 0 lets 'pictureText' pass without a photo, but not 'pictures'.
test.each([
  ['text', {}, 0, false, false],
  ['number', { text: '0' }, 0, true, true],
  ['number', { text: '-' }, 0, false, false],
  ['pictures', {}, 0, false, false],
  ['pictures', { min: 0 }, 0, false, false],
  ['pictures', { min: '' }, 0, false, false],
  ['pictures', { min: 3 }, 1, false, true],
  ['pictures', { min: '3' }, 3, true, true],
  ['pictureText', { text: '好' }, 0, false, false],
  ['pictureText', { text: '好', min: 0 }, 0, true, true],
  ['pictureText', { text: '好', min: '' }, 0, false, false],
  ['pictureText', { text: '' }, 2, false, false],
] as const)(
  '%s with %o and %i pictures is answered: %s, on the older pages: %s',
  (kind, data, count, now, before) => {
    const written = item(kind, data, count)
    expect([isAnswered(written, current), isAnswered(written, older)]).toEqual([now, before])
  },
)

test('what is wrong with the photos is told by their items’ numbers', () => {
  const needs = (min: number, pictures: number) => item('pictures', { required: true, min }, pictures)
  const fault = (...component: WrittenItem[]) => pictureFault({ component }, older)
  expect(fault(needs(1, 1), item('pictures', { min: 5 }))).toBeUndefined()
  expect(fault(needs(2, 1), item('text', {}), needs(3, 1))).toBe(
    '当前第1、3项图片上传数量不足，请补充后重新提交',
  )
  // Beyond three short items the message also gives their count, here 4.
  expect(fault(needs(2, 1), needs(2, 1), needs(2, 1), needs(2, 1))).toBe(
    '当前第1、2、3、4等4项图片上传数量不足，请补充后重新提交',
  )
  const failed = { ...needs(1, 0), imageList: [picture('')] }
  // A failed upload in a shown item is reported at once, so the shortage already noted for item 1
  // isn't mentioned.
  expect(fault(needs(2, 1), failed)).toBe('第2项的图片上传失败，请重新上传')
  // The older pages don't show this item.
  expect(fault({ ...failed, id: itemKinds.pictureText })).toBeUndefined()
})

test('a submitted journal names the pictures that arrived and keeps everything else', () => {
  const floor = item('pictures', { title: '地面' }, 2)
  // The failed picture comes first, so a key list that didn't filter it out would begin with a
  // comma.
  floor.imageList!.unshift(picture(''))
  const journal = { title: '日检', version: 3, component: [floor, item('text', {})] }
  const { component, ...rest } = JSON.parse(closeJournal(journal))
  expect(rest).toEqual({ title: '日检', version: 3 })
  expect(component[0].data).toEqual({
    title: '地面',
    imageList: '/1.jpeg,/2.jpeg',
    imageThumbList: '/small/1.jpeg,/small/2.jpeg',
  })
  expect(component[1].data).toEqual({})
})
