import type { World } from '../api.ts'
import { dayOf, daysAgo, hoursAgo, stamp, timeOf } from '../days.ts'
import { devicesOf, STOVE_CAMERA } from './rooms.ts'
import { overtempEvents } from './screening.ts'
import { byKind, shopsOf } from './shops.ts'

const photos = (...names: string[]) => names.map((name) => `/demo/room/${name}.svg`).join(',')

/** Shifts the times of alarms, so that no two stores have the same ones. */
const later = ({ shopId }: World) => (shopId - 1) * 0.4

// ---- Alarms of cameras and sensors

interface AiKind {
  alarmType: number
  event?: string
  deviceName: string
  deviceMold: number
  temperature?: number
  humidity?: number
  personName?: string
  linkageType?: number
  rooms: string[]
  temps?: number[]
  video?: string
  /** Alarms that the same camera or sensor raises at other times. */
  also?: Partial<AiKind>[]
}

export const PESTS = 10
const rat: AiKind = {
  alarmType: PESTS,
  event: '有害生物',
  deviceName: '洗消间夜视摄像头',
  deviceMold: 11,
  rooms: ['洗消间'],
  video: '/demo/video/洗消间.mp4',
}

const aiKinds: AiKind[] = [
  {
    alarmType: 1,
    event: '未戴帽子',
    deviceName: '热厨间摄像头',
    deviceMold: 11,
    rooms: ['热厨间', '热厨间 灶台'],
  },
  {
    alarmType: 4,
    event: '温度过高',
    deviceName: '干货库温湿度传感器',
    deviceMold: 31,
    temperature: 31.6,
    humidity: 72,
    rooms: ['干货库'],
    also: [
      { event: '湿度过高', temperature: 24.5, humidity: 88 },
      { deviceName: '冷冻库温度传感器', temperature: -9.5, humidity: undefined, rooms: ['冷冻库'] },
      { event: '湿度过低', temperature: 25.1, humidity: 21 },
      { event: '温度过低', deviceName: '冷藏库温湿度传感器', temperature: -2.3, humidity: 70, rooms: [] },
    ],
  },
  {
    alarmType: 3,
    linkageType: 2,
    deviceName: '2号灶台离人监测仪',
    deviceMold: 12,
    rooms: ['2号灶台', '2号灶台 5分钟后', '2号灶台 断气后', '热厨间 全景'],
    temps: [86.2, 92.5, 101.4, 118.9, 126.3, 131.7, 97.1, 74.8],
  },
  { alarmType: 1, event: '未戴口罩', deviceName: '切配间摄像头', deviceMold: 11, rooms: ['切配间'] },
  rat,
  {
    alarmType: 8,
    event: '体温异常',
    deviceName: '员工通道测温门禁',
    deviceMold: 12,
    personName: '买买提江',
    temperature: 38,
    rooms: ['员工通道'],
  },
  { alarmType: 2, event: '烟雾报警', deviceName: '面点间烟感', deviceMold: 32, rooms: [] },
  {
    alarmType: 3,
    linkageType: 1,
    deviceName: '1号灶台离人监测仪',
    deviceMold: 12,
    rooms: ['1号灶台'],
    temps: [88.4, 90.1],
  },
  {
    alarmType: 1,
    event: '玩手机',
    deviceName: '切配间摄像头',
    deviceMold: 11,
    rooms: ['切配间'],
    also: [
      { event: '未穿工服' },
      { event: '垃圾桶未加盖', deviceName: '洗消间夜视摄像头', rooms: ['洗消间'] },
      { event: '抽烟检测', deviceName: '热厨间摄像头', rooms: ['热厨间'] },
    ],
  },
]

/** How many hours pass between two alarms, store by store. The busiest ones have trouble with their store rooms. */
const pauses = [6.5, 5, 8, 2.6, 6, 4, 1.3, 7, 3, 9, 1.8, 5]
const STORE_ROOM = 1

function aiKindOf(shopId: number, i: number) {
  const pause = pauses[shopId - 1]
  const troubled = pause < 2 ? i % 2 === 1 : pause < 3 && i % 4 === 1
  const { also = [], ...kind } = aiKinds[troubled ? STORE_ROOM : (i + shopId - 1) % aiKinds.length]
  return { ...kind, ...also[(Math.floor(i / aiKinds.length) % (also.length + 1)) - 1] }
}

/** What the store's devices have raised in the last 90 days, the latest first. */
export const aiAlarms = (world: World) =>
  world.store.keep('ai alarms', () => {
    const pause = pauses[world.shopId - 1]
    const usual = Array.from({ length: Math.floor((90 * 24) / pause) }, (_, i) => ({
      ...aiKindOf(world.shopId, i),
      alarmCustomerId: world.id(9001 + i),
      begin: hoursAgo(0.3 + i * pause + later(world)),
      isRead: i < 5 ? 0 : 1,
    }))
    // Whatever the time is, three rats were seen today.
    const sinceMidnight = Date.now() - daysAgo(0).getTime()
    const rats = [1, 3, 5].map((sixths, i) => ({
      ...rat,
      alarmCustomerId: world.id(8801 + i),
      begin: new Date(Date.now() - (sinceMidnight * sixths) / 6),
      isRead: 1,
    }))
    return [...usual, ...rats]
      .sort((one, other) => other.begin.getTime() - one.begin.getTime())
      .flatMap(({ begin, rooms, video, temps, ...alarm }) => {
        const device = devicesOf(world).find(({ deviceName }) => deviceName === alarm.deviceName)
        if (!device) return []
        return {
          ...alarm,
          deviceSn: device.deviceId,
          alarmTime: stamp(begin),
          ...lasting(begin, temps),
          capturePicture: photos(...rooms),
          captureVideo: video,
        }
      })
  })

const after = (time: Date, minutes: number) => new Date(time.getTime() + minutes * 60_000)

/** The end and the readings of an alarm for which temperatures were measured, one each two minutes. */
const lasting = (begin: Date, temps?: number[]) =>
  temps && {
    updateTime: stamp(after(begin, temps.length * 2)),
    continueMinute: temps.length * 2,
    alarmTemps: JSON.stringify(temps.map((temp, i) => ({ temp, time: stamp(after(begin, i * 2)) }))),
  }

// ---- Warnings of IoT devices

const iotKinds = [
  { warnType: 1, deviceType: 41, warnTypeName: '留样冰箱', event: '冰箱门超时未关', deviceName: '留样冰箱A' },
  {
    warnType: 10,
    deviceType: STOVE_CAMERA,
    warnTypeName: '离人报警',
    linkageMode: 2,
    deviceName: '3号灶台离人监测仪',
  },
  {
    warnType: 6,
    deviceType: 46,
    warnTypeName: '紫外线灯',
    event: '灯管寿命不足',
    deviceName: '备餐间2号紫外线灯',
  },
  { warnType: 2, deviceType: 42, warnTypeName: '挡鼠板', event: '挡鼠板未归位', deviceName: '后门挡鼠板' },
  {
    warnType: 9,
    deviceType: 49,
    warnTypeName: '水浸预警',
    event: '地面积水',
    deviceName: '洗消间水浸传感器',
  },
  {
    warnType: 7,
    deviceType: 47,
    warnTypeName: '消毒柜',
    event: '柜门未关好',
    deviceName: '2号消毒柜',
  },
]

export const iotWarnings = (world: World) =>
  world.store.keep('iot warnings', () =>
    Array.from({ length: 38 }, (_, i) => ({
      ...iotKinds[i % iotKinds.length],
      id: world.id(7001 + i),
      warnTime: stamp(hoursAgo(0.3 + i * 5 + later(world))),
      isRead: i < byKind(world, 4, 2, 7) ? 0 : 1,
    })),
  )

/** Person-left warnings in detail: one with readings, one with a single temperature, one without any. */
export const leftStoves = (world: World) =>
  iotWarnings(world)
    .filter(({ deviceType }) => deviceType === STOVE_CAMERA)
    .map(({ id, isRead, warnTime, linkageMode, deviceName }, i) => {
      const readings = [
        { temperature: 104.8, ...lasting(timeOf(warnTime), [79.3, 88.6, 95.2, 104.8, 97.5]) },
        { temperature: 92.4, continueMinute: 3 },
        {},
      ]
      return {
        ...readings[i % 3],
        id,
        isRead,
        alarmTime: warnTime,
        createTime: warnTime,
        linkageType: linkageMode,
        deviceName,
        deviceSn: 'LR-30417',
        capturePicture: photos('3号灶台', '3号灶台 断气后'),
      }
    })

// ---- Warnings of the entrance, overdue stock, strangers

/** People who came into one of the account's stores with a raised temperature. */
export const epidemicWarnings = (world: World) =>
  world.keep('epidemic warnings', () =>
    shopsOf(world)
      .flatMap(({ shopId }) => overtempEvents(world.at(shopId)))
      .sort((one, other) => other.createTime.localeCompare(one.createTime))
      .map(({ shopName, deviceName, createTime }, i) => ({
        alarmType: i % 6 === 3 ? 8 : 1,
        deviceMold: 61,
        shopName,
        deviceName,
        personName: '王秀兰',
        alarmTime: createTime,
        isRead: i < 3 ? 0 : 1,
      })),
  )

const goods = [
  '菜籽油（非转基因压榨一级）20L',
  '东北珍珠米',
  '高筋面粉',
  '生抽酱油',
  '冻鸡腿',
  '番茄酱',
  '玉米淀粉',
]

export const stockWarnings = (world: World) =>
  world.keep('stock warnings', () =>
    ['滨江第一中学食堂', '星光&阳光幼儿园 #1 食堂', '长河小学食堂', '西兴中学食堂'].map((shopname, i) => ({
      id: 3001 + i,
      shopname,
      createTime: stamp(hoursAgo(9 + i * 26)),
      isRead: i < 2 ? 0 : 1,
      // The last warning has been dealt with, and has no items left.
      items: Array.from({ length: [13, 4, 1, 0][i] }, (_, n) => ({
        wlname: goods[n % goods.length],
        bddate: dayOf(daysAgo(24 + n)),
        fqty: n % 4 === 3 ? 0 : 20 + n * 5,
        gdqty: 8 + n,
        sevensaleqty: n % 3,
        subtract: n % 2 ? '库存可售天数超出最佳售卖期' : '库存积压，请尽快处理',
        safeday: n % 5 ? 6 - (n % 5) : null,
        maxdate: dayOf(daysAgo(2 + n)),
      })),
    })),
  )

/** People whom a door didn't know. */
export const strangersOf = (world: World) =>
  world.store.keep('strangers', () =>
    Array.from({ length: 12 }, (_, i) => ({
      alarmPlatformId: world.id(6001 + i),
      event: i % 3 ? '生人出入报警' : '',
      alarmTime: stamp(hoursAgo(2 + i * 9 + later(world))),
      deviceName: i % 2 ? '后门人脸摄像头' : '仓库门人脸摄像头',
      pointName: i % 4 === 1 ? '' : '出入口',
      deviceSn: `RL-${88010 + (i % 2)}`,
      image: photos(i % 2 ? '后门' : '仓库门'),
      faceImage: '/demo/face/生人.svg',
      isRead: i < byKind(world, 2, 0, 3) ? 0 : 1,
    })),
  )

// ---- All alarms that are counted by their types, from cameras, sensors and other devices

export const PERSON_LEFT = 3
export const STRANGER = 9

/** All alarms that are counted by their types, whatever raised them. */
function allAlarms(world: World) {
  const monitored = aiAlarms(world).map((alarm) => ({
    ...alarm,
    alarmPlatformId: alarm.alarmCustomerId,
    event: alarm.event ?? '灶台无人看管',
    category: 1,
  }))
  const sensed = leftStoves(world).map(({ id, isRead, ...alarm }) => ({
    ...alarm,
    alarmPlatformId: id,
    alarmType: PERSON_LEFT,
    isRead,
    category: 2,
  }))
  const strangers = strangersOf(world).map(({ image, ...alarm }) => ({
    ...alarm,
    alarmType: STRANGER,
    capturePicture: image,
    category: 1,
  }))
  return [...monitored, ...sensed, ...strangers]
    .map((alarm) => ({ ...alarm, createTime: alarm.alarmTime }))
    .sort((a, b) => b.alarmTime.localeCompare(a.alarmTime))
}
export const alarmsOf = (world: World, type: number | string) =>
  allAlarms(world).filter(({ alarmType }) => String(alarmType) === String(type))

/** Alarms that somebody has looked through, by their ids: no risk any more, but their page goes on listing them. */
export const handledAlarms = (world: World) => world.store.keep('handled alarms', () => new Set<number>())
export const openAlarms = (world: World, type: number) =>
  alarmsOf(world, type).filter(
    ({ isRead, alarmPlatformId }) => !isRead && !handledAlarms(world).has(alarmPlatformId),
  )
