/*
 * Decides what the page of a device shows, by the kind of the device. A table keyed by device code
 * holds, for each kind, a function that makes readings from what the page knows, and where needed
 * a rule table, a chart of 15 days and a mark that no alarms come. The lookup turns the code into
 * a number first, so "29" and 29 find the same entry, and a code without an entry gets no readings
 * and the table of lasting rules. Nothing is fetched or kept here: readings and rows are worked
 * out anew from the arguments of each call.
 */
import { isSame, type Value } from '@/services/codes'
import type { DeviceDetail } from './api'
import { deviceKinds } from './kinds'
import { alarmsToday, gas, humidity, temperature, told, used, type Reading } from './readings'
import { configOf, gasLimits, humidityLimits, isOnline, temperatureLimits, type SceneConfig } from './device'
import type { StatusRow } from './deviceRows'

/** What the page of a device knows: the device, the card that it was opened from, and what stands open. */
export interface Known {
  device: DeviceDetail
  card: StatusRow
  /** Null: nothing stands open. Undefined: not known yet. */
  opened?: { eventName?: string; continueTime?: Value | null } | null
}

/** A rule in words, in the colour of its grade. */
export interface RuleRow {
  cells: string[]
  grade?: Value | null
}
interface RuleTable {
  heads: string[]
  rows: (config: SceneConfig) => RuleRow[]
}

/**
 * Numbers the rules before it drops those that are switched off, so a name tells the place in the
 * saved list: radios 1, 0, 1 leave 规则1 and 规则3. Filtering first would rename the third to 规则2. The
 * name given here replaces one that the rule brings along, and a missing list gives no rows.
 */
const on = <Rule extends { radio?: Value | null }>(rules?: Rule[] | null) =>
  (rules ?? []).map((rule, i) => ({ ...rule, name: `规则${i + 1}` })).filter(({ radio }) => isSame(radio, 1))

const climateRules: RuleTable = {
  heads: ['规则名称', '详情', '事件名称'],
  // The unit hangs on the label alone: one with 温度 in it gives ℃, and any other, or none, gives
  // %RH.
  rows: ({ tempHumiRules }) =>
    on(tempHumiRules).map(({ event = '', value, label, eventGrade }) => ({
      cells: [`${event}规则`, `${value ?? '--'}${label?.includes('温度') ? '℃' : '%RH'}`, event],
      grade: eventGrade,
    })),
}
const gasRules: RuleTable = {
  heads: ['规则名称', '详情', '事件名称'],
  // These rules don't pass through the filter for switched-off ones, so each is listed. A "high"
  // rule has only a lower bound: low 10 reads 高于10%, while another type with low 5 and high 10
  // reads 5%~10%.
  rows: ({ concentrationRules }) =>
    (concentrationRules ?? []).map(({ eventLabel = '', type, low, high, event = '', eventGrade }) => ({
      cells: [eventLabel, type === 'high' ? `高于${low}%` : `${low}%~${high}%`, event],
      grade: eventGrade,
    })),
}
const fridgeRules: RuleTable = {
  heads: ['规则名称', '温度上限', '持续时长', '报警内容'],
  // The temperature bound is common to the whole fridge, so it repeats in each row; only the
  // duration and the event are the rule's own.
  rows: ({ rules, commonConfig }) =>
    on(rules).map(({ name, duration, event = '', eventGrade }) => ({
      cells: [name, `超过${commonConfig?.tempHigh ?? '--'}℃`, `${duration ?? '--'}分钟`, event],
      grade: eventGrade,
    })),
}
const lastingRules: RuleTable = {
  heads: ['规则名称', '详情', '事件名称'],
  rows: ({ rules }) =>
    on(rules).map(({ name, duration, event = '', eventGrade }) => ({
      cells: [name, `${duration ?? '--'}分钟`, event],
      grade: eventGrade,
    })),
}
/** A camera's rules can't be switched off. */
const eventRules = (head: string, all = true): RuleTable => ({
  heads: ['规则名称', head],
  // With all set, each rule is copied with its radio at 1, so that the shared filter lets it
  // through and still numbers it. The rules in the configuration stay unchanged.
  rows: ({ rules }) =>
    on(all ? rules?.map((rule) => ({ ...rule, radio: 1 })) : rules).map(
      ({ name, event = '', eventGrade }) => ({
        cells: [name, event],
        grade: eventGrade,
      }),
    ),
})

/** Whether something stands open, as its contact tells. */
const opening =
  (describe: (opened: NonNullable<Known['opened']>) => string) =>
  ({ device, opened }: Known): Reading[] => {
    // Null and undefined must stay apart: null reads 正常, while undefined leaves the state empty,
    // which is drawn as "--".
    const state = opened ? describe(opened) : opened === null ? '正常' : undefined
    // Something that stands open is shown even if the device has gone offline, so a status of 1 is
    // passed in its place. The other two states go by the device's real status, and 正常 appears
    // only while it is online.
    const known = told(opened ? { deviceStatus: 1 } : device, state, { label: '当前状态', icon: 'door' })
    return [opened ? { ...known, tone: 'serious' } : known]
  }
const byEvent = opening(({ eventName }) => eventName || '--')

/**
 * Shared by both kinds of fridges. The temperature is told without limits, so it doesn't turn red
 * here.
 */
const fridge = {
  readings: ({ device }: Known) => [
    told(device, device.tempValue, { label: '当前温度', icon: 'temperature' }, '℃'),
  ],
  rules: fridgeRules,
  days: { title: '近15天留样冰箱温度统计', type: '4', unit: '℃' },
}

export interface DetailKind {
  readings: (known: Known) => Reading[]
  rules?: RuleTable
  /** Such devices raise no alarms. */
  noAlarms?: boolean
  /** The last 15 days: their title, the unit of their figures, and what is asked for or what a meter counts. */
  days?: {
    title: string
    unit: string
    type?: string
    used?: string
    /** Its humidity can be seen, too. */
    humidity?: boolean
  }
}

/** What the page of each kind of devices shows. */
const pages: Record<number, DetailKind> = {
  [deviceKinds.faceTerminal]: {
    // The number of faces is shown whether or not the terminal is online; the alarms read "--"
    // while it is offline.
    readings: ({ device }) => [
      { label: '已授权人脸', icon: 'person', value: String(device.authorizePeople ?? '--') },
      alarmsToday(device, device.todayEventNumber),
    ],
    rules: eventRules('事件名称'),
  },
  [deviceKinds.doorContact]: {
    readings: opening(({ continueTime }) => `已打开${continueTime ?? '--'}分钟`),
    rules: lastingRules,
  },
  [deviceKinds.climateSensor]: {
    readings: ({ device }) => [
      temperature(device, device.tempValue, temperatureLimits(configOf(device.sceneConfiguration))),
      humidity(device, device.humiValue, humidityLimits(configOf(device.sceneConfiguration))),
    ],
    rules: climateRules,
    days: { title: '近15天温湿度数据', type: '2', unit: '℃', humidity: true },
  },
  [deviceKinds.contact]: { readings: byEvent, rules: lastingRules },
  [deviceKinds.remoteSwitch]: { readings: () => [] },
  [deviceKinds.grating]: { readings: byEvent, rules: lastingRules },
  [deviceKinds.gasDetector]: {
    readings: ({ device }) => [
      gas(device, device.gasConcentration, gasLimits(configOf(device.sceneConfiguration)), '当前浓度'),
    ],
    rules: gasRules,
    days: { title: '近15天可燃气浓度探测统计', type: '3', unit: '%' },
  },
  [deviceKinds.sampleFridge]: fridge,
  [deviceKinds.smartFridge]: fridge,
  [deviceKinds.sampleTerminal]: {
    // None of these depends on the terminal being online. A login status other than 1, a missing
    // one too, reads 未登录.
    readings: ({ device }) => [
      { label: '登录状态', icon: 'person', value: isSame(device.loginStatus, 1) ? '已登录' : '未登录' },
      { label: '版本号', icon: 'version', value: device.version ? `V${device.version}` : '--' },
      { label: '最近登录人', icon: 'person', value: device.nearLoginPerson || '--' },
      { label: '菜品特征', icon: 'dish', value: String(device.foodCharacteristic ?? '--') },
    ],
    noAlarms: true,
  },
  [deviceKinds.stoveCamera]: {
    readings: ({ device }) => [
      told(device, device.tempValue, { label: '当前温度', icon: 'temperature' }, '℃'),
      alarmsToday(device, device.todayEventNumber),
    ],
    rules: eventRules('报警内容'),
  },
  [deviceKinds.disinfection]: {
    // Both values and the online status come from the card that the page was opened from, not from
    // the device's details.
    readings: ({ card }) => [
      told(card, card.disinfectStatus, { label: '当前状态', icon: 'disinfection' }),
      told(card, card.disinfectTime, { label: '今日消毒', icon: 'disinfection' }, 'min'),
    ],
    noAlarms: true,
  },
  [deviceKinds.powerMeter]: {
    readings: ({ card }) => used(card, card.powerUseMap, 'power'),
    noAlarms: true,
    days: { title: '近15天用电数据', used: '用电量', unit: 'kw·h' },
  },
  [deviceKinds.waterMeter]: {
    readings: ({ card }) => used(card, card.waterUseMap, 'water'),
    noAlarms: true,
    days: { title: '近15天用水数据', used: '用水量', unit: 'm³' },
  },
  [deviceKinds.thermometer]: {
    readings: ({ device }) => [
      temperature(device, device.tempValue, temperatureLimits(configOf(device.sceneConfiguration))),
    ],
    rules: climateRules,
    days: { title: '近15天温度数据', type: '2', unit: '℃' },
  },
  [deviceKinds.presenceSensor]: {
    readings: ({ device }) => {
      // 1 is somebody and 0 nobody; anything else gives null, so an unknown status is drawn as
      // "--" instead of passing for an empty room.
      const isThere = isSame(device.userLegacyStatus, 1)
      const state = isThere ? '有人' : isSame(device.userLegacyStatus, 0) ? '无人' : null
      const person = told(device, state, { label: '人员进入状态', icon: 'person' })
      // The red tone needs an online device, since it would otherwise replace the quiet tone of an
      // unknown "--". A count of 0 becomes null and reads "--" here, where alarmsToday would show
      // 0.
      return [
        isThere && isOnline(device) ? { ...person, tone: 'serious' } : person,
        told(device, Number(device.todayEventNumber) || null, { label: '今日报警', icon: 'alarm' }),
      ]
    },
    rules: eventRules('事件名称', false),
  },
  [deviceKinds.coldRoomDoor]: { readings: byEvent, rules: lastingRules },
}

/** Of a device that nobody has described yet, only its rules are shown. */
export const detailKind = (deviceType: Value | null): DetailKind =>
  pages[Number(deviceType)] ?? { readings: () => [], rules: lastingRules }
