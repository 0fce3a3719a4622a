/*
 * Checks that a way of up to two nodes is named in full and a longer one shortened, and that a
 * chosen node already ending the path isn't added twice.
 */
import { expect, test } from 'vitest'
import { crumbsOf } from './crumbs'

const group = { id: 1, label: '集团' }
const office = { id: 2, label: '督导部' }
const team = { id: 3, label: '滨江组' }

test.each([
  ['the top', [group], group, ['集团']],
  ['a department below it', [group], office, ['集团', '督导部']],
  ['one that was opened', [group, office], office, ['集团', '督导部']],
  ['one deeper down', [group, office], team, ['总部', '...', '滨江组']],
  ['one opened deeper down', [group, office, team], team, ['总部', '...', '滨江组']],
])('the way to %s', (_, path, chosen, crumbs) => {
  expect(crumbsOf(path, chosen)).toEqual(crumbs)
})
