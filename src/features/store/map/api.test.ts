/*
 * Checks, with `fetch` stubbed, that `getAddress` gives an address only for a reply of status 0,
 * and undefined for a refusal or a page.
 */
import { expect, test, vi } from 'vitest'
import { getAddress } from './api'

const here = { latitude: 30.2084, longitude: 120.212 }

test.each([
  [
    'an address',
    { status: 0, result: { address: '浙江省杭州市滨江区江南大道' } },
    '浙江省杭州市滨江区江南大道',
  ],
  ['a refused key', { status: 311, message: 'key格式错误' }, undefined],
  ['a page instead of an answer', '<html>', undefined],
])('the map service sends %s', async (_, answer, expected) => {
  // A string is sent as it is, so the page's body isn't JSON.
  const fetch = vi.fn(async () => new Response(typeof answer === 'string' ? answer : JSON.stringify(answer)))
  vi.stubGlobal('fetch', fetch)
  expect(await getAddress(here)).toBe(expected)
  expect(fetch).toHaveBeenCalledWith(
    expect.stringContaining('/ws/geocoder/v1/?location=30.2084%2C120.212&get_poi=0&key='),
    expect.objectContaining({ method: 'GET', headers: {} }),
  )
})
