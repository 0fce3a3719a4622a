/*
 * Serves the lists of a store's devices and looks after its screens. A device list picks devices
 * by kind, turns them into the app's rows through describe, then searches and pages them through
 * asked; the order matters, because the search reads the update time that describe adds. The type
 * list reuses the same kinds without describing anything. Screens are kept in the world's store:
 * their page works on copies, while the update writes to the kept objects that a later list or
 * preview reads.
 */
import { byId, done, overwrite, paged, refuse, type Api, type Call, type World } from '../api.ts'
import { openDashboard } from '../dashboards.ts'
import { hoursAgo, isBetween, stamp } from '../days.ts'
import { openWarnings } from '../figures.ts'
import {
  CAMERA,
  FACE_TERMINAL,
  GATEWAY_OF_SWITCHES,
  LAMP,
  devicesOf,
  roomsOf,
  serialOf,
  STOVE_CAMERA,
  type Device,
} from '../store/rooms.ts'
import { nameOf } from '../store/staff.ts'
import { airSwitchesOf } from '../store/switches.ts'
import { thisMorning } from './checks.ts'
import { openRectifications } from './rectifications.ts'

const CAMERAS = [5, CAMERA, STOVE_CAMERA, 64]
const SAMPLE_TERMINAL = 42
const GATEWAY = 49
const TRACE_TERMINAL = 63

/**
 * The name alone decides, not the type, so renaming a device can move it between the doors and the
 * entrances.
 */
const isEntrance = ({ deviceName }: Device) => deviceName.includes('测温门禁')

/** Which devices a list of the app shows. */
const isOfKind: Record<string, (device: Device) => boolean> = {
  cameras: ({ deviceType }) => CAMERAS.includes(deviceType),
  doors: (device) => device.deviceType === FACE_TERMINAL && !isEntrance(device),
  entrances: isEntrance,
  // Sensors are whatever is left over: a type that is neither a camera nor a face terminal appears
  // here without further changes.
  sensors: ({ deviceType }) => ![...CAMERAS, FACE_TERMINAL].includes(deviceType),
}

/** A device as the lists describe it. */
function describe(world: World, device: Device, place: number) {
  // The numeric type becomes typeId because the row's own deviceType carries the type's name.
  // shopSceneId is taken out of the rest and serves only to find the room's name.
  const { deviceId, deviceName, deviceType: typeId, typeName, shopSceneId, ...state } = device
  const devices = devicesOf(world)
  // Looked up for each device but read only for those with a battery, so a store with such devices
  // must also have a gateway.
  const gateway = devices.find(({ deviceType }) => deviceType === GATEWAY)!
  // The place in the list sets the age: the first row is 0.2 hours old, the second 7.2, the third
  // 14.2. The same device can therefore show another time in a list that is filtered differently.
  const updateTime = stamp(hoursAgo(0.2 + place * 7))
  // The remaining state comes first so that the named fields win. A type 42 device whose id starts
  // with "AB" gets the model "AB-242".
  const all = {
    ...state,
    deviceId,
    deviceSn: deviceId,
    dudizDeviceId: deviceId,
    deviceName,
    typeId,
    typeName,
    deviceType: typeName,
    deviceTypeName: typeName,
    deviceModel: `${deviceId.slice(0, 2)}-${200 + typeId}`,
    sceneName: roomsOf(world).find((room) => room.shopSceneId === shopSceneId)?.sceneName,
    updateTime,
    createTime: '2026-08-18 09:00:00',
  }
  // Devices with a battery are connected to the gateway.
  const accessDevice = device.electricQuantity
    ? {
        deviceName: gateway.deviceName,
        deviceSn: gateway.deviceId,
        deviceTypeName: gateway.typeName,
        updateTime,
      }
    : undefined
  // Chooses by the numeric type, since deviceType in the row is already a name. Only the default
  // case passes on accessDevice.
  switch (typeId) {
    case 15:
      return { ...all, channelMount: 1, linkageType: 4 }
    // The new deviceType must follow the spread to replace the name; typeName and deviceTypeName
    // keep the device's own.
    case STOVE_CAMERA:
      return { ...all, deviceType: '动火热成像摄像机', channelMount: 2, linkageType: 2, linkageMode: 2 }
    case GATEWAY_OF_SWITCHES: {
      // Read once, so the channel count and the listed switches agree.
      const outlets = airSwitchesOf(world)
      return { ...all, channelCnt: outlets.length, linkageTypeName: '手动控制', airSwitchItems: outlets }
    }
    case SAMPLE_TERMINAL:
      return {
        ...all,
        version: '2.4.1',
        loginStatus: 1,
        nearLoginPerson: nameOf(world, '陈慧'),
        foodCharacteristic: '已录入 128 道',
      }
    case TRACE_TERMINAL:
      return { ...all, version: '1.9.0', loginStatus: 0, nearLoginPerson: nameOf(world, '周敏') }
    case LAMP:
      return { ...all, deviceType: '智能物联网关', showServiceLife: 1, serviceLife: 820 }
    // Lists devices by the same battery test that decides accessDevice, so both ends of the
    // connection match. Ports are named by position from 1, and the third one is shown with status
    // 0 whatever its device says.
    case GATEWAY:
      return {
        ...all,
        depenceDeviceList: devices
          .filter(({ electricQuantity }) => electricQuantity)
          .map((one, i) => ({
            dudizDeviceId: one.deviceId,
            deviceName: `端口${i + 1}`,
            typeName: one.typeName,
            deviceStatus: i === 2 ? 0 : one.deviceStatus,
          })),
      }
    default:
      return { ...all, channelMount: 1, accessDevice }
  }
}

interface Screen {
  deviceId: number
  /**
   * The key by which the update and the preview find a screen; deviceId isn't used for that here.
   */
  uuid: string
  deviceName: string
  userStatus: '展示中' | '未展示' | '未绑定'
  /** 58 belongs to a room. */
  deviceType: number
  /**
   * Absent while no dashboard is bound. The update and the preview both refuse such a screen.
   */
  dashboardId?: number
  shopSceneName?: string
  /**
   * Not every screen has one, which is why the screens are searched by uuid instead.
   */
  deviceSn?: string
  appVersion?: string
  dashboardName?: string
  /** The running slogan. */
  propaganda?: string
  backgroundUrl?: string
}

/** The screens that the store's guests and staff see. */
export const screensOf = (world: World) =>
  world.store.keep('screens', (): Screen[] => [
    {
      deviceId: 1,
      uuid: serialOf(world, 'PX-7001'),
      deviceName: '就餐大厅公示屏',
      userStatus: '展示中',
      deviceType: 57,
      dashboardId: 1,
      deviceSn: serialOf(world, 'PX-7001'),
      appVersion: '3.2.1',
      dashboardName: '食堂大屏1',
      propaganda: '今日菜品新鲜现做，欢迎监督！',
      backgroundUrl: '/demo/room/食堂大屏.svg',
    },
    {
      deviceId: 2,
      uuid: serialOf(world, 'PX-7002'),
      deviceName: '一号窗口菜单屏',
      userStatus: '未展示',
      deviceType: 57,
      dashboardId: 2,
      appVersion: '3.0.4',
      dashboardName: '菜单屏',
      propaganda: '',
    },
    {
      deviceId: 3,
      uuid: serialOf(world, 'PX-7003'),
      deviceName: '备餐间看板',
      userStatus: '展示中',
      deviceType: 58,
      shopSceneName: '备餐间',
    },
    {
      deviceId: 4,
      uuid: serialOf(world, 'PX-7004'),
      deviceName: '新到的显示屏',
      userStatus: '未绑定',
      deviceType: 57,
    },
  ])

/** The rows that a list's filter asks for. */
function asked<Row extends { deviceName: string; updateTime: string }>(
  rows: Row[],
  { query }: Call,
  serial: keyof Row,
) {
  // A missing keyword becomes empty text, which every name contains, so it filters nothing out.
  const { keyWords = '', beginTime, endTime } = query
  const found = rows.filter(
    (row) =>
      (row.deviceName.includes(keyWords) || String(row[serial]).includes(keyWords)) &&
      isBetween(row.updateTime, beginTime, endTime),
  )
  // Paging comes last, so that pages are cut from the matching rows and not from the whole list.
  return paged(found, query)
}

export default function devices(api: Api) {
  const paths = {
    cameras: '/videos/shop/device/page/new',
    doors: '/videos/shop/access/device/page',
    sensors: '/videos/dudiz/device/page',
    entrances: '/videos/antiepidemic/device/page',
  }
  // Each key of the paths must also be a key of isOfKind, because the handler looks up its filter
  // by that key.
  for (const [kind, path] of Object.entries(paths))
    api.get(path, (call) => {
      // Query values are text, so the numeric type is turned into text before comparing. Without a
      // type the whole kind is listed.
      const { deviceType } = call.query
      const rows = devicesOf(call.world)
        .filter(
          (device) => isOfKind[kind](device) && (!deviceType || String(device.deviceType) === deviceType),
        )
        .map((device, i) => describe(call.world, device, i))
      return asked(rows, call, 'deviceSn')
    })

  // The position is the categoryId: 1 means cameras and 4 means entrances. Reordering these names
  // would change what the ids select.
  const categories = ['', 'cameras', 'sensors', 'doors', 'entrances']
  api.get('/shop/scene/device/device/type/list', ({ world, query }) => {
    // Category 0, a missing id or one out of range finds no filter, and the answer is an empty
    // list rather than an error.
    const isAsked = isOfKind[categories[Number(query.categoryId)]]
    const found = isAsked ? devicesOf(world).filter(isAsked) : []
    // A device's type may have several names; the first one stands for all.
    return found
      .filter((device, i) => found.findIndex(({ deviceType }) => deviceType === device.deviceType) === i)
      .map(({ deviceType, typeName }) => ({ typeId: deviceType, typeName }))
  })

  api.get('/shop/dashboard/device/page', (call) => {
    // Each screen is copied, so the added fields don't end up in the store. The ages run 2, 32, 62
    // and 92 hours for four screens.
    const rows = screensOf(call.world).map((screen, i) => ({
      ...screen,
      typeName: screen.deviceType === 58 ? '场景看板' : '公示屏',
      deviceModel: 'PX-55',
      updateTime: stamp(hoursAgo(2 + i * 30)),
    }))
    return asked(rows, call, 'uuid')
  })
  api.get('/shop/dashboard/device/list', ({ world }) => screensOf(world))
  api.get('/shop/dashboard/device/update', ({ world, query }) => {
    // The lines below count on refuse never returning, as they use the screen without another
    // check.
    const screen = byId(screensOf(world), 'uuid', query.uuid) ?? refuse('设备不存在，请刷新后重试')
    if (!screen.dashboardId) refuse('该设备未绑定数据驾驶舱，无法保存')
    // Only these two fields can be changed here. The write goes to the kept screen itself, so the
    // preview shows the new name and slogan.
    overwrite(screen, query, 'dashboardName', 'propaganda')
    return done('保存成功')
  })
  api.get('/shop/dashboard/device/app/device/status', ({ world }) => {
    const screens = screensOf(world)
    const count = (status: Screen['userStatus']) =>
      screens.filter(({ userStatus }) => userStatus === status).length
    // A screen that is bound but not showing counts in the second figure only. The four initial
    // screens give "2/4" in use and "3/4" bound.
    return {
      useStatus: `${count('展示中')}/${screens.length}`,
      bindStatus: `${screens.length - count('未绑定')}/${screens.length}`,
    }
  })
  api.get('/shop/dashboard/device/getUUIdToken', ({ world, query }) => {
    // This query spells its parameter uuId, unlike the update, which reads uuid.
    const screen = screensOf(world).find(({ uuid }) => uuid === query.uuId)
    // The optional access covers two cases at once: an unknown screen and one without a dashboard.
    if (!screen?.dashboardId) refuse('该设备没有可预览的大屏')
    // The dashboard receives a function, not finished values, so the figures are those of the
    // moment it is called.
    const token = openDashboard(() => {
      const { attendanceCount, normalCount } = thisMorning(world)
      return {
        name: screen.dashboardName ?? '',
        slogan: screen.propaganda ?? '',
        tiles: [
          ['晨检人数', attendanceCount],
          ['体温正常', normalCount],
          ['待整改', openRectifications(world).length],
          ['未处理报警', openWarnings(world).length],
        ],
      }
    })
    // Replies with JSON as text, carrying its own code and data, where the other handlers return
    // plain values.
    return JSON.stringify({ code: 200, data: { token } })
  })
}
