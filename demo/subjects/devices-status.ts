/*
 * Reports sensor groups for one store and lists stores with their number of devices. The groups
 * mix fixed entries with live ones: fridges, lamps and pesticide tests come from the store's data,
 * the rest is written out here. The store list is narrowed down by two structures and a name
 * before it is paged.
 */
import { paged, type Api, type World } from '../api.ts'
import { isBurning, lampsOf } from '../store/lamps.ts'
import { detectionsOf } from '../store/pesticides.ts'
import { measure } from '../store/readings.ts'
import { devicesOf } from '../store/rooms.ts'
import { shopsBelow } from './organisation.ts'

/** What the gateways report of a store's devices, in groups. A type of sensor that nobody shows is among them. */
function groupsOf(world: World) {
  const devices = devicesOf(world)
  // A store without devices answers null, so the fixed groups below don't appear for it either.
  if (!devices.length) return null
  const fridges = devices.filter(({ typeName }) => typeName === '留样冰箱')
  // Leaves out tests whose device id is empty, zero or not a number.
  const tests = detectionsOf(world).filter(({ deviceId }) => Number(deviceId))
  // The shape of items depends on the type: a list for most groups, a single object for types 12
  // and 13, null for an offline fridge. Lamps send their type and status as text, the fixed
  // sensors beside them as numbers. Lamp ids count up from 23 and the next group starts at 31,
  // which leaves room for eight lamps.
  return [
    { type: 7, device: '烟感', id: world.id(1), items: [] },
    ...fridges.map((fridge, i) => {
      const { temperature, humidity } = measure(fridge)
      // A fridge that is offline has no values.
      const items = fridge.deviceStatus
        ? { tmp: temperature, humidity: String(humidity), workMode: String(i) }
        : null
      return { type: 12, device: fridge.deviceName, id: fridge.deviceId, items }
    }),
    {
      type: 8,
      device: '干货库',
      items: [
        { id: world.id(11), warnType: 2, warnStatus: world.shopId % 2 },
        { id: world.id(12), warnType: 3, warnStatus: 1 },
      ],
    },
    {
      type: 10,
      device: '备餐间',
      items: [
        { id: world.id(21), warnType: 5, warnStatus: 1 },
        { id: world.id(22), warnType: 4, warnStatus: 0 },
        ...lampsOf(world).map((lamp, i) => ({
          id: world.id(23 + i),
          warnType: '6',
          warnStatus: String(Number(isBurning(lamp))),
        })),
      ],
    },
    {
      type: 9,
      device: '消毒柜',
      items: [
        { id: world.id(31), fchannel: '洗消间1号消毒柜', fstatus: 1 },
        { id: world.id(32), fchannel: '', fstatus: 2 },
      ],
    },
    {
      type: 11,
      device: '浸泡池',
      items: [3, 6, 5].map((sensorStatus, i) => ({ id: world.id(41 + i), sensorNo: i + 1, sensorStatus })),
    },
    {
      type: 13,
      device: '农残检测仪',
      id: world.id(51),
      items: { cnt: tests.length, time: tests[0].jianceriqi.slice(0, 10) },
    },
  ]
}

export default function deviceStatus(api: Api) {
  api.get('/business/shop/list/of/iot', ({ world, query }) => {
    // A shop has to lie below both structures. It is looked up by identity, so both calls must
    // return the same shop objects.
    const inBoth = shopsBelow(world, query.structureId).filter((shop) =>
      shopsBelow(world, query.shopStructureId).includes(shop),
    )
    const found = inBoth.filter(({ shopName }) => shopName.includes(query.name ?? ''))
    // The devices are counted in each shop's own world, not in that of the caller.
    const rows = found.map(({ shopId, shopName }) => ({
      shopId,
      shopName,
      deviceNum: devicesOf(world.at(shopId)).length,
    }))
    return paged(rows, query)
  })
  api.get('/videos/dudiz/device/status/by/shop', ({ world }) => groupsOf(world))
}
