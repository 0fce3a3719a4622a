/*
 * Signs users in and out against a map in place of the device's storage, to check that a signature
 * is read back only for the user who was signed in when it was written.
 */
import { expect, test, vi } from 'vitest'
import { removeToken, storeUser, type UserInfo } from '@/services/session'
import { checkSign } from './signature'

/**
 * Vitest lifts `vi.mock` above the imports, so the map that its factories use must be hoisted,
 * too.
 */
const kept = vi.hoisted(() => new Map<string, string>())
vi.mock('@/services/navigation', () => ({}))
vi.mock('@/platform/storage', () => ({
  readText: (key: string) => kept.get(key) ?? null,
  writeText: (key: string, value: string) => kept.set(key, value),
  removeText: (key: string) => kept.delete(key),
}))

const signIn = (userId: number | string) => storeUser({ userId } as UserInfo)

test('a signature waits for whoever signed, and goes when somebody else signs in', async () => {
  signIn(7)
  await checkSign.write('data:image/jpeg;base64,AA')
  expect(checkSign.read()).toBe('data:image/jpeg;base64,AA')
  removeToken()
  expect(checkSign.read()).toBeUndefined()
  signIn('7')
  expect(checkSign.read()).toBe('data:image/jpeg;base64,AA')

  removeToken()
  signIn(8)
  expect(checkSign.read()).toBeUndefined()
  // By now the signature of user 7 is deleted, not just withheld.
  expect([...kept.keys()]).toEqual(['userInfo'])
})

test('a signature that nobody is known to have given is nobody’s', () => {
  kept.set('check-sign', '"data:image/jpeg;base64,AA"')
  removeToken()
  expect(checkSign.read()).toBeUndefined()
})
