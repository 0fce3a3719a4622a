/*
 * Checks that the readers of numbers undo full-width signs and blanks, first with generated
 * numbers and texts, then with a table of pairs.
 */
import fc from 'fast-check'
import { expect, test } from 'vitest'
import { cardIn, codeIn, phoneIn, typedNumber } from './typed'

test('a number keeps each of its signs, or it is none', () => {
  const wide = (text: string) =>
    text.replace(/[-.\d]/g, (sign) => String.fromCharCode(sign.charCodeAt(0) + 0xfee0))
  fc.assert(
    fc.property(fc.double({ noNaN: true }), fc.string(), (number, other) => {
      const text = String(number)
      // Numbers such as 1e+21 or Infinity print with letters, so `typedNumber` has to give
      // undefined for them.
      const isPlain = /^[-.\d]+$/.test(text)
      expect(typedNumber(wide(text))).toBe(isPlain ? text : undefined)
      expect([other.trim(), undefined]).toContain(typedNumber(other))
    }),
  )
})

// The 6 is passed to each reader, but is a length to `codeIn` alone.
test.each([
  [codeIn, '【食安】123456', '123456'],
  [codeIn, '5分钟内有效，验证码：１２３４５６', '123456'],
  [codeIn, '861234', '861234'],
  [phoneIn, '138 0013 8000', '13800138000'],
  [phoneIn, '+86 138-0013-8000', '13800138000'],
  [phoneIn, '008613', '13'],
  [cardIn, ' 330106 19900307-451ｘ', '33010619900307451x'],
])('%o reads %s', (read, text, number) => expect(read(text, 6)).toBe(number))
