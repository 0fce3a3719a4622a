/*
 * Checks how items of a journal are read: the note on required pictures, the pictures of a
 * submitted item, and the parsing of a template from its JSON text.
 */
import { expect, test } from 'vitest'
import { itemKinds, picturesNote, picturesOf, readTemplate, type JournalItem } from './items'

const item = (kind: keyof typeof itemKinds, data: JournalItem['data']): JournalItem => ({
  id: itemKinds[kind],
  data,
})

// A picture item needs at least one picture, so a `min` of 0 is raised to 1. For `pictureText` 0
// stays 0 and there is no note, because a text is enough.
test.each([
  ['pictures', { required: true }, '（最少上传1张）'],
  ['pictures', { required: true, min: 0 }, '（最少上传1张）'],
  ['pictures', { required: true, min: '3' }, '（最少上传3张）'],
  ['pictures', { min: 3 }, ''],
  ['pictureText', { required: true, min: 0 }, ''],
  ['pictureText', { required: true, min: 2 }, '（最少上传2张）'],
  ['text', { required: true, min: 2 }, ''],
] as const)('%s with %o says how many pictures it needs: "%s"', (kind, data, note) => {
  expect(picturesNote(item(kind, data))).toBe(note)
})

test('pictures come as text or as lists; one without a thumbnail keeps its place', () => {
  const both = { files: ['/a.jpeg', '/b.jpeg', '/c.jpeg'], thumbs: ['/a_s.jpeg', '', '/c_s.jpeg'] }
  const [imageList, imageThumbList] = [both.files, both.thumbs]
  expect(picturesOf(item('pictures', { imageList, imageThumbList }))).toEqual(both)
  // The thumbnails become "/a_s.jpeg,,/c_s.jpeg". If the gap were dropped, the third thumbnail
  // would move to the second picture.
  const texts = { imageList: imageList.join(), imageThumbList: imageThumbList.join() }
  expect(picturesOf(item('pictures', texts))).toEqual(both)
  expect(picturesOf(item('pictures', { imageList: '', imageThumbList: null }))).toEqual({
    files: [],
    thumbs: [],
  })
})

test('a template keeps what else it holds; a text that is none gives no template', () => {
  const text = JSON.stringify({ title: '日检', version: 3, component: [{ id: 1, active: false }] })
  expect(readTemplate(text)).toEqual({
    title: '日检',
    version: 3,
    component: [{ id: 1, active: false, data: {} }],
  })
  // The last text is valid JSON but has no list of items, which is as bad as a broken one.
  for (const none of [undefined, '', '{', '{"title":"日检"}']) expect(readTemplate(none)).toBeUndefined()
})
