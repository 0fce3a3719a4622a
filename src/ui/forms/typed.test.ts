import fc from 'fast-check'
import { expect, test } from 'vitest'
import { digitsOf, typedNumber } from './typed'

test('a number keeps each of its signs, or it is none', () => {
  const wide = (text: string) =>
    text.replace(/[-.\d]/g, (sign) => String.fromCharCode(sign.charCodeAt(0) + 0xfee0))
  fc.assert(
    fc.property(fc.double({ noNaN: true }), fc.string(), (number, other) => {
      const text = String(number)
      const isPlain = /^[-.\d]+$/.test(text)
      expect(typedNumber(wide(text))).toBe(isPlain ? text : undefined)
      expect([other.trim(), undefined]).toContain(typedNumber(other))
    }),
  )
})

test.each([
  ['【食安】123456', 6, '123456'],
  ['验证码：１２３４５６，5分钟内有效', 6, '123456'],
  ['138 0013 8000', 11, '13800138000'],
  ['+86 138-0013-8000', 11, '13800138000'],
  ['8613', 11, '8613'],
])('the digits of %s', (text, limit, digits) => expect(digitsOf(text, limit)).toBe(digits))
