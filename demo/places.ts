const around = [
  { name: '滨江区政府', address: '江南大道100号', east: 0.002, north: 0.001 },
  { name: '江南大道地铁站', address: '江南大道与江晖路交叉口', east: -0.003, north: 0.002 },
  { name: '钱塘春晓花园', address: '春晓路288号', east: 0.004, north: -0.003 },
]
const here = { pname: '浙江省', cityname: '杭州市', adname: '滨江区' }

/** Places that have to be searched for. Of some the map service knows no address, and sends an empty list. */
const elsewhere = [
  { ...here, name: '滨江第一中学', address: '江南大道118号', location: '120.212000,30.208400' },
  { ...here, name: '江南实验小学', address: '江南大道236号', location: '120.208000,30.206000' },
  { ...here, name: '江南公园', address: [], location: '120.199000,30.203000' },
  {
    ...{ pname: '浙江省', cityname: '宁波市', adname: '江北区', name: '江北中学' },
    ...{ address: '人民路56号', location: '121.555000,29.887000' },
  },
  {
    ...{ pname: '上海市', cityname: '上海市', adname: '黄浦区', name: '人民广场' },
    ...{ address: '人民大道120号', location: '121.475000,31.232000' },
  },
]

/** Stands in for the map service: the places near a position, "longitude,latitude". */
export function placesNear(position = '') {
  const [longitude, latitude] = position.split(',').map(Number)
  return {
    pois: around.map(({ name, address, east, north }, i) => ({
      ...{ id: `demo-${i + 1}`, name, address, ...here },
      location: `${(longitude + east).toFixed(6)},${(latitude + north).toFixed(6)}`,
    })),
  }
}

/** Stands in for the map service: the places whose name or address contains the words. */
export function placesNamed(words = '') {
  const all = [...placesNear('120.212,30.2084').pois, ...elsewhere]
  return {
    pois: all
      .map((place, i) => ({ ...place, id: `demo-${i + 1}` }))
      .filter(({ name, address }) => `${name}${address}`.includes(words)),
  }
}
