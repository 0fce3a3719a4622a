/*
 * Checks the search for places with `fetch` stubbed: the request that goes out, the store address
 * made from a place, and how gaps and refusals in the answer are read.
 */
import { expect, test, vi } from 'vitest'
import { addressOf, placesAround, placesNamed, wholeAddress } from './places'

const government = {
  id: 'B1',
  name: '滨江区政府',
  address: '江南大道100号',
  pname: '浙江省',
  cityname: '杭州市',
  adname: '滨江区',
  location: '116.397,39.909',
}

function mapServiceSends(answer: object) {
  const fetch = vi.fn(async (_url: string) => new Response(JSON.stringify(answer)))
  vi.stubGlobal('fetch', fetch)
  return fetch
}

test('the place chosen from those around the phone gives a store its address and position', async () => {
  const fetch = mapServiceSends({ pois: [government] })
  const { data } = await placesAround({ latitude: 39.9, longitude: 116.4 })
  // The stub declares only the address as its parameter, so the cast is needed to reach the
  // request as well.
  const [url, request] = fetch.mock.calls[0] as unknown[]
  expect(request).toMatchObject({ method: 'GET', headers: {} })
  // The base counts only if the address is relative.
  const { pathname, searchParams } = new URL(String(url), 'http://localhost')
  expect(pathname).toMatch(/\/v3\/place\/around$/)
  expect(Object.fromEntries(searchParams)).toEqual({
    location: '116.4,39.9',
    key: import.meta.env.VITE_AMAP_KEY,
    page: '1',
    offset: '3',
  })
  // Longitude comes first in `location`: "116.397,39.909" is split at the comma into `lng` and
  // `lat`, which stay text.
  expect(addressOf(data![0])).toEqual({
    shopAddress: '江南大道100号',
    shopProvince: '浙江省',
    shopCity: '杭州市',
    shopRegion: '滨江区',
    lng: '116.397',
    lat: '39.909',
  })
})

test('places found by name tell where they are, also where the map service knows no street', async () => {
  // The empty list stands for an unknown address, so the name takes its place. Province and city
  // are equal and are written once.
  const square = { ...government, name: '人民广场', pname: '上海市', cityname: '上海市', address: [] }
  mapServiceSends({ pois: [government, square] })
  const { data } = await placesNamed('人民')
  expect(data!.map(wholeAddress)).toEqual(['浙江省杭州市江南大道100号', '上海市人民广场'])
})

test('a refused search isn’t taken for one that finds nothing', async () => {
  // An answer without `pois` gives code 0 and null, where an empty list would give code 200.
  mapServiceSends({ status: '0', info: 'INVALID_USER_KEY' })
  expect(await placesNamed('人民')).toMatchObject({ code: 0, data: null })
})
