/*
 * Checks each password against the three rules of checkPassword at once, so a row also shows which
 * rules stay met when another fails. Spaces go first: "Abcdef1 " has eight characters as typed but
 * seven once trimmed, so only its length fails. "Abcd67890" passes because the runs of five digits
 * that are refused end at 56789.
 */
import { expect, test } from 'vitest'
import { checkPassword } from './password'

// Length, characters, content.
test.each([
  ['', 'chenhui', false, false, false],
  ['   ', 'chenhui', false, false, false],
  ['Abcdefg1', 'chenhui', true, true, true],
  ['Abcdef1 ', 'chenhui', false, true, true],
  [' Abcdefghijklmnopqrstuvwx1 ', 'chenhui', true, true, true],
  ['Abcdefghijklmnopqrstuvwxy1', 'chenhui', false, true, true],
  ['abcdefg1', 'chenhui', true, false, true],
  ['ABCDEFG1', 'chenhui', true, false, true],
  ['Abcdefgh', 'chenhui', true, false, true],
  ['Xchenhui1', 'chenhui', true, true, false],
  ['XChenhui1', 'chenhui', true, true, true],
  ['Xchenhui1', '', true, true, true],
  ['Abcd1234', 'chenhui', true, true, true],
  ['Ab12345cd', 'chenhui', true, true, false],
  ['Abcd56789', 'chenhui', true, true, false],
  ['Abcd67890', 'chenhui', true, true, true],
  ['Abcd54321', 'chenhui', true, true, true],
  ['Abcd13579', 'chenhui', true, true, true],
  ['Abcd1111', 'chenhui', true, true, true],
  ['Ab11111cd', 'chenhui', true, true, false],
])('%j of %j', (password, userName, length, characters, content) => {
  // The whole result is compared, so a rule added to checkPassword needs a column here.
  expect(checkPassword(password, userName)).toEqual({ length, characters, content })
})
