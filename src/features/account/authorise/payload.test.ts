/*
 * Covers which texts readPayload takes for a sign-in code and how it reads the values by their
 * place.
 */
import { expect, test } from 'vitest'
import { readPayload } from './payload'

/**
 * Must equal what payload.ts builds from VITE_FACE_QR_HOST, or no text here counts as a code.
 */
const prefix = 'https://face.example.com/app/login/tip?'

test.each([
  ['uuid=a1&time=2027-01-01 10:00:00', { uuid: 'a1', time: '2027-01-01 10:00:00', kind: 0 }],
  ['uuid=a1&time=t&kind=', { uuid: 'a1', time: 't', kind: 0 }],
  ['x=a1&y=t&z=2&sn=T-9', { uuid: 'a1', time: 't', kind: 2, deviceSn: 'T-9' }],
  ['uuid=a1=b2&time=t%20u&kind=3', { uuid: 'a1', time: 't%20u', kind: 3 }],
  ['uuid=a1&time=t&sample', { uuid: 'a1', time: 't', kind: NaN }],
  ['uuid=a1', { uuid: 'a1', time: '', kind: 0 }],
])('%s is a sign-in code', (values, code) => {
  // toEqual passes over undefined fields, so rows without a fourth value need not list deviceSn.
  expect(readPayload(prefix + values)).toEqual(code)
})

test.each(['', prefix, 'https://other.example.com/app/login/tip?uuid=a1&time=t', 'uuid=a1&time=t'])(
  '"%s" is none',
  (text) => expect(readPayload(text)).toBeUndefined(),
)
