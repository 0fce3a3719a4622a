/*
 * Checks `isLasting` with keys from its list, with built ones that only its pattern matches, such
 * as `zorvane:sample-param:7` and a bare `7`, and with keys that go.
 */
import { expect, test } from 'vitest'
import { isLasting, unverifiedPhoneKey, userKey } from './storageKeys'

test.each([
  ['the printer', 'printInfo', true],
  ['the remembered account', 'storageAccountPassword', true],
  ['a sample that its user has begun', userKey('sample-param', 7), true],
  ['a phone number that its user doesn’t verify', unverifiedPhoneKey(7), true],
  ['a signature', 'check-sign', false],
  ['the session', 'token', false],
  ['the camera that was watched last', 'channelInfo', false],
])('when somebody else signs in, %s: %s stays %s', (_, key, stays) => expect(isLasting(key)).toBe(stays))
