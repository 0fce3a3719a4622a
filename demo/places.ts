const around = [
  { name: '滨江区政府', address: '江南大道100号', east: 0.002, north: 0.001 },
  { name: '江南大道地铁站', address: '江南大道与江晖路交叉口', east: -0.003, north: 0.002 },
  { name: '钱塘春晓花园', address: '春晓路288号', east: 0.004, north: -0.003 },
]

/** Stands in for the map service: the places near a position, "longitude,latitude". */
export function placesNear(position = '') {
  const [longitude, latitude] = position.split(',').map(Number)
  return {
    pois: around.map(({ name, address, east, north }, i) => ({
      ...{ id: `demo-${i + 1}`, name, address, pname: '浙江省', cityname: '杭州市', adname: '滨江区' },
      location: `${(longitude + east).toFixed(6)},${(latitude + north).toFixed(6)}`,
    })),
  }
}
