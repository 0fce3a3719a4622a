/*
 * Turns the groups of a store's devices into cards. `statusCards` goes through the shown types in
 * their order and picks the groups of each, so types that aren't listed drop out. A type in
 * `readingsOf` becomes a card of facts about one device; the others become rows, one for each
 * device, made by `rowOf`. Codes are looked up as text in tables, so a number and its text give
 * the same result.
 */
import type { Value } from '@/services/codes'
import type { Tone } from '@/ui/StatusTag.vue'
import type { StatusDevice, StatusGroup, StatusReading } from '@/features/watch/devices/statusApi'

/** What a device shows: its name, and its state as a mark. */
interface DeviceLine {
  id: StatusDevice['id']
  name: string
  icon: StatusIcon
  /**
   * Left undefined when the code has no entry, so the row has a name but no mark.
   */
  state?: State
}
type State = [text: string, tone: Tone]
export type StatusIcon =
  'guard' | 'grating' | 'cabinet' | 'tank' | 'room' | 'door' | 'lamp' | 'fridge' | 'tester' | 'device'

/**
 * Named because they are keys in two tables, `sensors` and `storeroomStates`, which have to agree.
 */
const [GUARD, GRATING] = [2, 3]
/** By `warnType`. */
const sensors: Record<string, { name: string; icon: StatusIcon }> = {
  1: { name: '留样冰箱', icon: 'fridge' },
  [GUARD]: { name: '挡鼠板', icon: 'guard' },
  [GRATING]: { name: '防潮光栅', icon: 'grating' },
  4: { name: '传菜门', icon: 'door' },
  5: { name: '备餐间', icon: 'room' },
  6: { name: '紫外线灯', icon: 'lamp' },
}
const unknownSensor = { name: '-', icon: 'device' } as const

type States = Record<string, State>
/**
 * States by `warnType` first and code second, since the same code reads differently: 1 is 已归位 for
 * one sensor and 正常 for the other.
 */
const storeroomStates: Record<string, States> = {
  [GUARD]: { 0: ['未闭合', 'serious'], 1: ['已归位', 'deep'] },
  [GRATING]: { 0: ['物品触墙', 'serious'], 1: ['正常', 'deep'] },
}
const roomStates: States = { 0: ['关闭', 'serious'], 1: ['开启', 'deep'] }
const cabinetStates: States = {
  1: ['消毒中', 'deep'],
  2: ['待机', 'neutral'],
  3: ['传感器错误', 'serious'],
}
/**
 * Codes 1 and 2 read the same; 0 has no entry and shows no state.
 */
const soakStates: States = {
  1: ['放水中', 'deep'],
  2: ['放水中', 'deep'],
  3: ['浸泡中', 'deep'],
  4: ['等待浸泡', 'neutral'],
  5: ['传感器错误', 'serious'],
  6: ['浸泡完成', 'fine'],
}
/**
 * A missing code becomes the text 'undefined' or 'null', which no table has, so it gives no state
 * rather than that of 0.
 */
const stateOf = (states: States | undefined, code: Value | null | undefined) => states?.[String(code)]

/** How the devices of a group are shown, by its type. */
const rowOf: Record<string, (device: StatusDevice) => Omit<DeviceLine, 'id'>> = {
  // A sensor may have a name without states: `warnType` 1 reads 留样冰箱 with no mark.
  8: ({ warnType, warnStatus }) => ({
    ...(sensors[String(warnType)] ?? unknownSensor),
    state: stateOf(storeroomStates[String(warnType)], warnStatus),
  }),
  // An empty channel counts as missing too, therefore not `??` as for the tanks below, where a
  // `sensorNo` of 0 is kept.
  9: ({ fchannel, fstatus }) => ({
    name: fchannel || '0号消毒柜',
    icon: 'cabinet',
    state: stateOf(cabinetStates, fstatus),
  }),
  11: ({ sensorNo, sensorStatus }) => ({
    name: `${sensorNo ?? '-'}号浸泡池`,
    icon: 'tank',
    state: stateOf(soakStates, sensorStatus),
  }),
  // The state doesn't depend on the sensor: one that is unknown reads '-' and can still be 开启.
  10: ({ warnType, warnStatus }) => ({
    ...(sensors[String(warnType)] ?? unknownSensor),
    state: stateOf(roomStates, warnStatus),
  }),
}

/**
 * A plain test for falsy values would turn a reading of 0 into a dash. The unit is added only to a
 * value: 0 gives 0℃, '' gives '-'.
 */
const orDash = (value: string | number | null | undefined, unit = '') =>
  value === undefined || value === null || value === '' ? '-' : `${value}${unit}`

/** What the one device of a group tells, by the group's type. */
const readingsOf: Record<string, { icon: StatusIcon; facts: (reading: StatusReading) => Fact[] }> = {
  12: {
    icon: 'fridge',
    // A missing mode has to be caught first, since all codes but 0 read 冷冻.
    facts: ({ tmp, humidity, workMode }) => [
      { label: '温度：', value: orDash(tmp, '℃') },
      { label: '湿度：', value: orDash(humidity, '%') },
      {
        label: '工作模式：',
        value: orDash(workMode) === '-' ? '-' : String(workMode) === '0' ? '冷藏' : '冷冻',
      },
    ],
  },
  13: {
    icon: 'tester',
    facts: ({ cnt, time }) => [
      { label: '检测总数：', value: orDash(cnt) },
      { label: '最近检测日期：', value: orDash(time) },
    ],
  },
}
interface Fact {
  label: string
  value: string
}

/** The types that are shown, in their order. */
const shownTypes = ['8', '9', '11', '10', '12', '13']

/** The cards of a store's devices: each with rows, or with the reading of its one device. */
export const statusCards = (groups: StatusGroup[]) =>
  shownTypes.flatMap((type) =>
    groups
      .filter((group) => String(group.type) === type)
      .map(({ device: title, items }) => {
        // Found for 12 and 13 only; the other shown types go on to the rows.
        const reading = readingsOf[type]
        // Without items the facts are still made, from an empty reading, and all show a dash.
        if (reading)
          return { title, icon: reading.icon, facts: reading.facts((items ?? {}) as StatusReading) }
        // Items that aren't a list give no rows, but the card with its title stays.
        const devices = Array.isArray(items) ? items : []
        // A type added to `shownTypes` needs an entry in `readingsOf` or `rowOf`; with neither,
        // its first device would make this call throw.
        return { title, rows: devices.map((device) => ({ id: device.id, ...rowOf[type](device) })) }
      }),
  )
