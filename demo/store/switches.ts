import type { World } from '../api.ts'
import { hoursAgo, stamp } from '../days.ts'
import { GATEWAY_OF_SWITCHES, REMOTE_SWITCH, devicesOf } from './rooms.ts'
import { nameOf } from './staff.ts'

/** One switch of a remote switch. */
export interface RemoteSwitch {
  id: number
  deviceSn: string
  /** Its name for the device, and the one that people gave it. */
  switchName: string
  customSwitchName: string
  /** Since when it is on. */
  onSince?: Date
  offSince?: Date
  autoOffMinute: number
}

export const remoteSwitchesOf = (world: World) =>
  world.store.keep('remote switches', () =>
    devicesOf(world)
      .filter(({ deviceType }) => deviceType === REMOTE_SWITCH)
      .flatMap(({ deviceId }) =>
        ['照明灯', '排风扇', '保温台'].map((customSwitchName, i): RemoteSwitch => ({
          id: world.id(8401 + i),
          deviceSn: deviceId,
          switchName: `switch_${i + 1}`,
          customSwitchName,
          onSince: i === 1 ? undefined : hoursAgo(0.4 + i),
          offSince: i === 1 ? hoursAgo(3) : undefined,
          autoOffMinute: 60 * (i + 1),
        })),
      ),
  )

/** What somebody did to a remote switch: 1 on and 2 off from afar, 3 on and 4 off by hand. */
export interface SwitchEvent {
  id: number
  switchCustomName: string
  switchMethod: number
  createTime: string
}
export const switchEventsOf = (world: World) =>
  world.store.keep('switch events', () =>
    Array.from({ length: 34 }, (_, i): SwitchEvent => ({
      id: world.id(8500 - i),
      switchCustomName: ['照明灯', '排风扇', '保温台'][i % 3],
      switchMethod: [3, 2, 1, 4][i % 4],
      createTime: stamp(hoursAgo(0.4 + i * 5.3)),
    })),
  )

/** Turns a switch, and writes that down. */
export function turnSwitch(world: World, one: RemoteSwitch, on: boolean) {
  one.onSince = on ? new Date() : undefined
  one.offSince = on ? undefined : new Date()
  const events = switchEventsOf(world)
  events.unshift({
    id: events[0].id + 1,
    switchCustomName: one.customSwitchName,
    switchMethod: on ? 1 : 2,
    createTime: stamp(new Date()),
  })
}

/** One switch behind a gateway that can cut the power. */
export interface AirSwitch {
  switchId: number
  gateway: string
  switchName: string
  /** 1 has power. */
  switchStatus: number
  /** The appliance on it; 0 without one. */
  bindDevice: string | number
  powerConsumption: number
  /** When it was last operated from afar: after that it is locked for a minute. */
  operated?: Date
}

export const airSwitchesOf = (world: World) =>
  world.store.keep('air switches', () =>
    devicesOf(world)
      .filter(({ deviceType }) => deviceType === GATEWAY_OF_SWITCHES)
      .flatMap(({ deviceId }) =>
        [
          { switchName: '切菜机插座', switchStatus: 1, powerConsumption: 12.6, bindDevice: '多功能切菜机' },
          { switchName: '绞肉机插座', switchStatus: 0, powerConsumption: 3.2, bindDevice: '绞肉机' },
          { switchName: '操作台备用插座', switchStatus: 0, powerConsumption: 0, bindDevice: 0 },
        ].map((one, i): AirSwitch => ({ switchId: world.id(8601 + i), gateway: deviceId, ...one })),
      ),
  )

/** The seconds until a switch may be operated again. */
export const lockedFor = ({ operated }: AirSwitch) =>
  Math.max(0, Math.ceil(60 - (Date.now() - (operated?.getTime() ?? 0)) / 1000))

export interface AirSwitchEvent {
  logId: number
  switchId: number
  createBy: string
  /** 0 cut the power. */
  operateStatus: number
  /** 1 at the device, 2 from afar, 3 by another device. */
  operateMode: number
  createTime: string
}
export const airSwitchEventsOf = (world: World) =>
  world.store.keep('air switch events', () =>
    Array.from({ length: 40 }, (_, i): AirSwitchEvent => ({
      logId: world.id(8800 - i),
      switchId: world.id(8601 + (i % 3)),
      createBy: i % 4 ? nameOf(world, '陈慧') : '',
      operateStatus: Math.floor(i / 3) % 2,
      operateMode: i % 4 ? 2 : 1 + 2 * (i % 8 ? 1 : 0),
      createTime: stamp(hoursAgo(1 + i * 6)),
    })),
  )
