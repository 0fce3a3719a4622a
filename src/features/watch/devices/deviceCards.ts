/*
 * Turns the rows of a room's devices into cards with a name, a connection state, tags, a battery
 * and readings. Climate sensors and gas detectors go through sensorCard, which reads limits and
 * the battery threshold from the settings in the row. Other rows go through statusCard: it
 * prepares common values, then lets the entry for the row's type in ownCards replace them, or
 * falls back to a general card. Grey ("quiet") tones mark what is unknown or was known last,
 * "serious" ones what is wrong now.
 */
import { isSame } from '@/services/codes'
import { timeformat } from '@/services/dates'
import { deviceKinds, isOfKind } from './kinds'
import { alarmsToday, gas, guests, humidity, temperature, told, used, type Reading } from './readings'
import {
  batteryOf,
  configOf,
  gasLimits,
  humidityLimits,
  isLow,
  isOnline,
  nameOf,
  temperatureLimits,
  typeLineOf,
  type DeviceRow,
} from './device'
import type { SensorRow, StatusRow } from './deviceRows'

/** A device on the page of its room. */
export interface DeviceCard {
  name: string
  online: boolean
  /** What is said of its connection. */
  state: string
  tags: string[]
  /** Its kind, when it was read, who has signed in. */
  line?: string
  battery?: { text: string; low: boolean }
  readings: Reading[]
  /** What is wrong with it now. */
  warning?: string
}

/**
 * An empty result of the formatting becomes "--" as well, hence || and not ??.
 */
const momentOf = (date?: string | null) => timeformat(date, 'MM.DD HH:mm:ss') || '--'

/** What the device is fitted to, a fridge say: several devices of a room may have the same name. */
const fittedTo = ({ bindDeviceTypeName }: DeviceRow) => (bindDeviceTypeName ? [bindDeviceTypeName] : [])

/**
 * Low stays false unless the caller has compared the charge with a threshold.
 */
const batteryText = (percent: number | string, low = false) => ({ text: `电量：${percent}%`, low })

// ---- Sensors of a room's climate

export function sensorCard(row: SensorRow): DeviceCard {
  // Missing or unreadable settings give an empty configuration: temperature and humidity then have
  // no bounds, while gas gets a maximum of 0.
  const config = configOf(row.sceneConfiguration)
  // A charge that wasn't reported counts as 100. It is marked low below only if there are
  // temperature or humidity rules too: 20 with a threshold of 20 is low, but not when that list is
  // empty.
  const battery = batteryOf(row.electricQuantity)
  const online = isOnline(row)
  return {
    name: nameOf(row),
    online,
    state: online ? '在线' : '已离线',
    tags: fittedTo(row),
    line: momentOf(row.date),
    battery:
      online && !isOfKind(row, deviceKinds.gasDetector)
        ? batteryText(battery, !!config.tempHumiRules?.length && isLow(battery, config))
        : undefined,
    readings: [
      ...(isOfKind(row, deviceKinds.climateSensor)
        ? [
            temperature(row, row.temValue, temperatureLimits(config)),
            humidity(row, row.humiValue, humidityLimits(config)),
          ]
        : []),
      ...(isOfKind(row, deviceKinds.gasDetector)
        ? [gas(row, row.gasConcentration, gasLimits(config), '燃气浓度')]
        : []),
      // Counted by the back end, whether the sensor is there or not.
      {
        label: '今日报警',
        icon: 'alarm',
        value: String(row.eventCount ?? 0),
        tone: online ? undefined : 'quiet',
      },
    ],
  }
}

// ---- All other devices

const ATTENTION = '请注意，尽快恢复正常'

/** The charge of the battery; nothing for a device that has neither reported one nor has rules. */
function batteryOfRow(row: StatusRow) {
  // Without settings there is no threshold, so a reported charge is shown as it came and a missing
  // one is left out. With settings, a missing charge shows as 100%.
  if (!row.sceneDeviceConfig) return row.electricQuantity ? batteryText(row.electricQuantity) : undefined
  const battery = batteryOf(row.electricQuantity)
  return batteryText(battery, isLow(battery, configOf(row.sceneDeviceConfig)))
}

/** What was known last stays when the device goes offline, in grey. */
const known = (row: StatusRow, reading: Reading): Reading =>
  isOnline(row) && reading.value !== '--' ? reading : { ...reading, tone: 'quiet' }

/** The alarm that goes on now takes the place of the day's number. */
const alarmNow = (row: StatusRow, value = row.event!): Reading => ({
  label: '请注意',
  value,
  icon: 'alarm',
  tone: 'serious',
})
/** A fridge tells for how long. */
const fridgeAlarm = (row: StatusRow, now: boolean): Reading =>
  now
    ? {
        label: row.event!,
        value: String(row.continueTime ?? '--'),
        unit: '分钟',
        icon: 'alarm',
        tone: 'serious',
      }
    : {
        label: '今日报警',
        icon: 'alarm',
        ...(Number(row.todayEventNumber)
          ? { value: String(row.todayEventNumber), tone: isOnline(row) ? 'warning' : 'quiet' }
          : { value: '--', tone: 'quiet' }),
      }
/**
 * The tone must be spread after the result of told to replace its tone. When the condition fails,
 * the spread adds nothing and told's own tone remains.
 */
const fridgeTemperature = (row: StatusRow): Reading => ({
  ...told(row, row.curTemp, { label: '冰箱温度', icon: 'temperature' }, '℃'),
  ...(isOnline(row) && row.event && { tone: 'serious' }),
})
/**
 * A state other than 1 or 0 is passed on as null, so an unknown door shows "--" and not a closed
 * one. An open door is serious while the fridge is online; offline it keeps the tone that told
 * gives it.
 */
function doorOf(row: StatusRow): Reading {
  const isOpen = isSame(row.doorState, 1)
  const state = isOpen ? '门已打开' : isSame(row.doorState, 0) ? '门已关闭' : null
  const door = told(row, state, { label: '冰箱状态', icon: 'door' })
  return isOpen && isOnline(row) ? { ...door, tone: 'serious' } : door
}

/**
 * A missing status reads as not signed in.
 */
const signedIn = ({ loginStatus, nearLoginPerson }: StatusRow) =>
  `${isSame(loginStatus, 1) ? '已登录' : '未登录'} · 最近登录人${nearLoginPerson || '--'}`

/** A temperature sensor's own bounds, else those of its rules. */
const ownLimits = (row: StatusRow) =>
  row.tempMax === undefined && row.tempMin === undefined
    ? temperatureLimits(configOf(row.sceneDeviceConfig))
    : temperatureLimits({
        tempHumiRules: [
          { value: row.tempMax, radio: row.tempMaxRadio },
          { value: row.tempMin, radio: row.tempMinRadio },
        ],
      })

/**
 * Spread into a card, this replaces the name from nameOf: the device keeps its own name even when
 * it is fitted to something, and its kind becomes a tag.
 */
const byItsName = ({ deviceName, typeName }: StatusRow) => ({
  name: deviceName,
  tags: typeName ? [typeName] : [],
})

function meter(row: StatusRow, kind: 'power' | 'water') {
  // The row may lack these figures; the time then reads "--" and the readings show no values.
  const use = kind === 'power' ? row.powerUseMap : row.waterUseMap
  return { line: use?.updateTime || '--', readings: used(row, use, kind) }
}
/**
 * For kinds with one reading of their own beside the day's alarms.
 */
function watcher(row: StatusRow, reading: Reading) {
  return {
    ...byItsName(row),
    state: isOnline(row) ? '在线' : '离线',
    readings: [reading, alarmsToday(row, row.todayEventNumber)],
  }
}

/** What each kind tells in its own way; all others show their name, their battery and the day's alarms. */
const ownCards: Record<number, (row: StatusRow) => Partial<DeviceCard>> = {
  // The tags are written after byItsName because the later key wins; they repeat its tags so that
  // the kind isn't lost. Any linkageType but 4 is labelled as density and has no readings here.
  [deviceKinds.guestCamera]: (row) => ({
    ...byItsName(row),
    state: isOnline(row) ? '在线' : '离线',
    tags: [...byItsName(row).tags, isSame(row.linkageType, 4) ? '客流统计' : '密度检测'],
    readings: isSame(row.linkageType, 4) ? guests(row.passengerFlowMap) : [],
  }),
  [deviceKinds.faceTerminal]: (row) =>
    watcher(row, told(row, row.authorizePeople, { label: '已授权人员', icon: 'person' })),
  // An event counts here even when the fridge is offline: with a continueTime of 12 the card still
  // says 12 minutes in a serious tone and warns, while the temperature turns grey.
  [deviceKinds.sampleFridge]: (row) => ({
    ...byItsName(row),
    readings: [fridgeTemperature(row), fridgeAlarm(row, !!row.event)],
    warning: row.event ? ATTENTION : undefined,
  }),
  [deviceKinds.smartFridge]: (row) => {
    // Unlike the sample fridge, this one must be online for its event to count. Reading and
    // warning share the result, so they can't disagree; offline, the day's number takes the place
    // of the alarm.
    const now = isOnline(row) && !!row.event
    return {
      ...byItsName(row),
      readings: [fridgeTemperature(row), doorOf(row), fridgeAlarm(row, now)],
      warning: now ? ATTENTION : undefined,
    }
  },
  [deviceKinds.sampleTerminal]: (row) => ({
    ...byItsName(row),
    state: isOnline(row) ? '在线' : '离线',
    tags: [...byItsName(row).tags, ...(row.version ? [`V${row.version}`] : [])],
    line: signedIn(row),
    readings: [
      known(row, { label: '菜品特征', value: String(row.foodCharacteristic ?? '--'), icon: 'dish' }),
    ],
  }),
  [deviceKinds.stoveCamera]: (row) =>
    watcher(row, told(row, row.curTemp, { label: '场景温度', icon: 'temperature' }, '℃')),
  // Name, state and battery aren't set here, so statusCard's common name and state stand and no
  // battery is shown.
  [deviceKinds.disinfection]: (row) => ({
    line: typeLineOf(row),
    readings: [
      told(row, row.disinfectStatus, { label: '当前状态', icon: 'disinfection' }),
      told(row, row.disinfectTime, { label: '今日消毒', icon: 'disinfection' }, 'min'),
    ],
  }),
  [deviceKinds.powerMeter]: (row) => meter(row, 'power'),
  [deviceKinds.waterMeter]: (row) => meter(row, 'water'),
  // Bounds of the row's own win as soon as one of them isn't undefined; even a null one keeps the
  // rules in the settings from being used. Without settings, a missing charge shows as 0%, not as
  // 100%.
  [deviceKinds.thermometer]: (row) => ({
    state: isOnline(row) ? '在线' : '离线',
    tags: fittedTo(row),
    line: momentOf(row.date),
    battery: batteryText(row.sceneDeviceConfig ? batteryOf(row.electricQuantity) : row.electricQuantity || 0),
    readings: [temperature(row, row.curTemp, ownLimits(row)), alarmsToday(row, row.todayEventNumber)],
  }),
  [deviceKinds.lamp]: (row) => ({
    state: isOnline(row) ? '在线' : '离线',
    line: typeLineOf(row),
    readings: [],
  }),
  // The three figures carry no tone, whether the terminal is online or not.
  [deviceKinds.goodsTerminal]: (row) => ({
    ...byItsName(row),
    state: isOnline(row) ? '在线' : '离线',
    tags: [...byItsName(row).tags, ...(row.version ? [row.version] : [])],
    line: signedIn(row),
    readings: [
      { label: '入库原料', value: String(row.inventoryNum ?? '--'), icon: 'goods' },
      { label: '出库原料', value: String(row.pickingNum ?? '--'), icon: 'goods' },
      { label: '出库档口', value: String(row.pickingStall ?? '--'), icon: 'goods' },
    ],
  }),
  [deviceKinds.presenceSensor]: (row) => {
    // Neither 1 nor 0 gives "--", which known then turns grey even if the sensor is online.
    const state = isSame(row.userLegacyStatus, 1) ? '有人' : isSame(row.userLegacyStatus, 0) ? '无人' : '--'
    // Offline, the last known state is the only reading. Online, an event puts a fixed text in
    // place of the day's number; an empty event counts as none.
    return {
      state: isOnline(row) ? '在线' : '离线',
      tags: row.typeName ? [row.typeName] : [],
      readings: [
        known(row, { label: '人员进入状态', value: state, icon: 'person' }),
        ...(!isOnline(row)
          ? []
          : [row.event ? alarmNow(row, '人员遗留风险') : alarmsToday(row, row.todayEventNumber)]),
      ],
    }
  },
  // The battery is shown offline too, unlike on the general card, but the readings are dropped.
  [deviceKinds.coldRoomDoor]: (row) => ({
    state: isOnline(row) ? '在线' : '离线',
    line: typeLineOf(row),
    battery: batteryOfRow(row),
    readings: !isOnline(row)
      ? []
      : [row.event ? alarmNow(row, '冷库长时间未关门') : alarmsToday(row, row.todayEventNumber)],
  }),
}

export function statusCard(row: StatusRow): DeviceCard {
  const online = isOnline(row)
  const all = { name: nameOf(row), online, state: online ? '在线' : '已离线', tags: [] }
  // Number makes the types "38" and 38 find the same entry.
  const own = ownCards[Number(row.deviceType)]
  // The order matters: the kind's own values replace the common ones, and the empty list stands in
  // if an entry gives no readings.
  if (own) return { ...all, readings: [], ...own(row) }
  // A running alarm hides the battery. Offline, battery and readings both go, and the warning
  // names the lost connection even if there is an event.
  return {
    ...all,
    line: typeLineOf(row),
    battery: online && !row.event && !isOfKind(row, deviceKinds.gasDetector) ? batteryOfRow(row) : undefined,
    readings: !online ? [] : [row.event ? alarmNow(row) : alarmsToday(row, row.todayEventNumber)],
    warning: !online ? '已离线，请尽快恢复正常' : row.event ? ATTENTION : undefined,
  }
}

/** Two of these stand side by side. */
export const isSmall = (row: StatusRow) => !(Number(row.deviceType) in ownCards)
