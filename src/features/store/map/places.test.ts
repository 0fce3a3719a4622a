import { expect, test, vi } from 'vitest'

test('the place chosen from those around the phone gives a store its address and position', async () => {
  const pois = [
    {
      id: 'B1',
      name: '滨江区政府',
      address: '江南大道100号',
      pname: '浙江省',
      cityname: '杭州市',
      adname: '滨江区',
      location: '116.397,39.909',
    },
  ]
  const fetch = vi.fn(async () => new Response(JSON.stringify({ pois })))
  vi.stubGlobal('fetch', fetch)
  vi.stubEnv('VITE_AMAP_KEY', 'key')
  const { addressOf, placesAround } = await import('./places')

  const [place] = await placesAround({ latitude: 39.9, longitude: 116.4 })
  expect(fetch).toHaveBeenCalledWith(
    expect.stringContaining('/v3/place/around?location=116.4%2C39.9&key=key&page=1&offset=3'),
    expect.objectContaining({ method: 'GET', headers: {} }),
  )
  expect(addressOf(place)).toEqual({
    shopAddress: '江南大道100号',
    shopProvince: '浙江省',
    shopCity: '杭州市',
    shopRegion: '滨江区',
    lng: '116.397',
    lat: '39.909',
  })
})
