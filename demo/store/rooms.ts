import type { World } from '../api.ts'

/** A room with smart equipment. */
export interface Room {
  shopSceneId: number
  sceneName: string
  /** 59 receives goods, 62 counts guests, 1 is any other. */
  shopSceneTypeId: number
}

const rooms: Room[] = [
  { shopSceneId: 31, sceneName: '后厨冷藏区', shopSceneTypeId: 1 },
  { shopSceneId: 32, sceneName: '烹饪间', shopSceneTypeId: 1 },
  { shopSceneId: 33, sceneName: '备餐间', shopSceneTypeId: 1 },
  { shopSceneId: 34, sceneName: '验收区', shopSceneTypeId: 59 },
  { shopSceneId: 35, sceneName: '切配间', shopSceneTypeId: 1 },
  { shopSceneId: 36, sceneName: '面点间', shopSceneTypeId: 1 },
  { shopSceneId: 37, sceneName: '洗消间', shopSceneTypeId: 1 },
  { shopSceneId: 38, sceneName: '干货库', shopSceneTypeId: 1 },
  { shopSceneId: 39, sceneName: '就餐大厅', shopSceneTypeId: 62 },
]

// The codes of kinds of devices that other files use.
export const CAMERA = 15
export const FACE_TERMINAL = 16
export const REMOTE_SWITCH = 31
export const STOVE_CAMERA = 48
export const LAMP = 60
export const GATEWAY_OF_SWITCHES = 61

export interface Device {
  /** Its serial number, which may hold a "+". */
  deviceId: string
  deviceName: string
  /** The code of its kind; `typeName` says what that is. */
  deviceType: number
  typeName: string
  /** What it is fitted to, a cold room say. */
  bindDeviceTypeName?: string
  shopSceneId: number
  shopSceneName: string
  /** 1 online, 0 offline. */
  deviceStatus: number
  /** Percent, where it runs on a battery. */
  electricQuantity?: number
}

/** Serial number, name, kind, room; the battery's charge; what it is fitted to. */
const register: [string, string, number, string, number, number?, string?][] = [
  ['DS-20337', '热厨间摄像头', STOVE_CAMERA, 'AI摄像头', 32],
  ['DS-20338', '切配间摄像头', STOVE_CAMERA, 'AI摄像头', 35],
  ['DS-20339', '洗消间夜视摄像头', STOVE_CAMERA, 'AI摄像头', 37],
  ['DS-20340', '打餐窗口摄像头', CAMERA, '客流摄像机', 39],
  ['DS-20341', '排队区密度摄像头', CAMERA, '客流摄像机', 39],
  ['LR-30415', '1号灶台离人监测仪', 64, '离人监测仪', 32],
  ['LR-30416', '2号灶台离人监测仪', 64, '离人监测仪', 32],
  ['LR-30417', '3号灶台离人监测仪', 64, '离人监测仪', 32],
  ['RL+88010', '后门人脸摄像头', FACE_TERMINAL, '人脸终端', 34],
  ['RL+88011', '仓库门人脸摄像头', FACE_TERMINAL, '人脸终端', 38],
  ['RL+88012', '员工通道测温门禁', FACE_TERMINAL, '测温门禁', 35],
  ['RL+88013', '正门测温门禁', FACE_TERMINAL, '测温门禁', 39],
  ['WS-50101', '干货库温湿度传感器', 29, '温湿度传感器', 38, 86],
  ['WS-50102', '冷藏库温湿度传感器', 29, '温湿度传感器', 31, 64],
  ['WS-50103', '冷冻库温度传感器', 56, '温度传感器', 31, 12, '冷冻库'],
  ['YG-60201', '面点间烟感', 33, '烟感', 36],
  ['YG-60202', '烹饪间燃气探测器', 33, '燃气探测器', 32],
  ['BX-70301', '留样冰箱A', 38, '留样冰箱', 33],
  ['BX-70302', '留样冰箱B', 34, '留样冰箱', 33],
  ['ZD-70401', '备餐间留样终端', 42, '留样终端', 33],
  ['ZD-70402', '验收溯源终端', 63, '溯源终端', 34],
  ['ZW-80501', '备餐间紫外线灯', LAMP, '紫外线灯', 33],
  ['ZW-80504', '备餐间2号紫外线灯', LAMP, '紫外线灯', 33],
  ['XD-80505', '备餐间消毒状态', 50, '消毒状态', 33],
  ['MC-80506', '冷冻库门磁', 65, '冷库门磁', 31, 58],
  ['MC-80507', '后门门磁', 25, '门磁', 34, 47],
  ['DS-80502', '后门挡鼠板', 30, '挡鼠板', 34, 73],
  ['SJ-80503', '洗消间水浸传感器', 32, '水浸传感器', 37, 91],
  ['KG-60303', '备餐间远程开关', REMOTE_SWITCH, '远程开关', 33],
  ['DB-90601', '后厨电表', 54, '电表', 32],
  ['SB-90602', '洗消间水表', 55, '水表', 37],
  ['KK-60301', '切配间空开网关', GATEWAY_OF_SWITCHES, '智能空开网关', 35],
  ['WG-60302', '后厨物联网关', 49, '物联网关', 31],
  ['WK-50105', '热厨间温湿度摄像机', 5, '温湿度摄像机', 32],
  ['WK-50106', '冷藏区温湿度摄像机', 5, '温湿度摄像机', 31],
]

/** This store has no smart equipment yet. */
const PLAIN = 4
/** Kinds of devices that a store doesn't have. */
const lacking: Record<number, string[] | undefined> = {
  2: ['温湿度摄像机'],
  3: ['AI摄像头', '测温门禁'],
}

export const roomsOf = (world: World) =>
  world.store.keep('rooms', () =>
    (world.shopId === PLAIN ? [] : rooms).map((room) => ({
      ...room,
      shopSceneId: world.id(room.shopSceneId),
    })),
  )

/** The serial number of a store's device, from that of the same device in the first store. */
export const serialOf = (world: World, serial: string) =>
  serial.replace(/\d+$/, (number) => String(world.id(Number(number))))

/** Sensors of a room's climate and air, and what can be switched in it. All others only tell their state. */
export const isSensor = ({ deviceType }: Device) => deviceType === 29 || deviceType === 33
export const isSwitch = ({ deviceType }: Device) =>
  deviceType === REMOTE_SWITCH || deviceType === GATEWAY_OF_SWITCHES

/** The store's devices, some of them offline: other ones in each store. */
export const devicesOf = (world: World) =>
  world.store.keep('devices', () =>
    (world.shopId === PLAIN ? [] : register)
      .map(
        (
          [deviceId, deviceName, deviceType, typeName, room, electricQuantity, bindDeviceTypeName],
          i,
        ): Device => ({
          deviceId: serialOf(world, deviceId),
          deviceName,
          deviceType,
          typeName,
          bindDeviceTypeName,
          shopSceneId: world.id(room),
          shopSceneName: rooms.find(({ shopSceneId }) => shopSceneId === room)!.sceneName,
          deviceStatus: (i + world.shopId) % 11 === 9 ? 0 : 1,
          electricQuantity,
        }),
      )
      .filter(({ typeName }) => !lacking[world.shopId]?.includes(typeName)),
  )

/** The cameras that watch what people do. */
export const camerasOf = (world: World) => devicesOf(world).filter(({ typeName }) => typeName === 'AI摄像头')
