import type { Plan } from '@/features/watch/lamps/api'
import type { Value } from '@/services/codes'
import type { Id } from '@/services/http'
import type { DeviceRow } from './device'

type Text = string | null

/** A sensor of a room's climate. */
export interface SensorRow extends DeviceRow {
  /** When it was read last. */
  date?: Text
  temValue?: Value | null
  humiValue?: Value | null
  /** Percent. */
  gasConcentration?: Value | null
  /** Today's alarms. */
  eventCount?: Value | null
  sceneConfiguration?: Text
}

/** What a meter has counted, in kWh or m³. */
export type Use = { updateTime?: Text } & Partial<Record<'year' | 'month' | 'day', Value | null>>
/** Today's guests. */
export type Flow = Partial<Record<'enterNum' | 'leaveNum' | 'passNum', Value | null>>

/** A part of what a camera sees, with the people in it; whoever saves regions sends all their fields back. */
export interface Region {
  regionId?: Id
  regionName: string
  stallId?: Id | null
  stallName?: Text
  regionPeopleNumber?: Value | null
}

/** Any other device. Each kind fills its own part of these. */
export interface StatusRow extends DeviceRow {
  /** Today's alarms, and the one that goes on now. */
  todayEventNumber?: Value | null
  event?: Text
  /** The minutes that it has lasted. */
  continueTime?: Value | null
  sceneDeviceConfig?: Text
  curTemp?: Value | null

  // Cameras and face terminals.
  /** 4 counts people, 5 watches how many stand in each region. */
  linkageType?: Value | null
  passengerFlowMap?: Flow | null
  passengerStallNum?: Value | null
  passengerDensityList?: Region[] | null
  authorizePeople?: Value | null
  /** 1 somebody is there, 0 nobody. */
  userLegacyStatus?: Value | null

  // Sample fridges.
  /** The unit that opens the door. */
  accessDevice?: { deviceStatus?: Value | null } | null
  /** 1 open, 0 closed. */
  doorState?: Value | null
  setTemp?: Value | null

  // Terminals.
  version?: Text
  /** 1 somebody is signed in. */
  loginStatus?: Value | null
  nearLoginPerson?: Text
  foodCharacteristic?: Value | null
  inventoryNum?: Value | null
  pickingNum?: Value | null
  pickingStall?: Value | null

  // Disinfection.
  disinfectStatus?: Text
  disinfectTime?: Value | null
  disinfectTimeTotal?: Value | null
  /** The serial number that a lamp is switched and planned by. */
  bindDeviceSn?: string
  /** 1 burning. */
  mgStatus?: Value | null
  /** The hours that are left. */
  serviceLife?: Value | null
  planList?: Plan[] | null

  // Meters.
  powerUseMap?: Use | null
  waterUseMap?: Use | null

  // Temperature sensors: their own bounds, where the back end sends them.
  date?: Text
  tempMax?: Value | null
  tempMin?: Value | null
  tempMaxRadio?: Value | null
  tempMinRadio?: Value | null
}

/** One switch of a remote switch. */
export interface RemoteSwitch {
  /** Its name for the back end, and the one that is shown. */
  switchName: string
  customSwitchName: string
  /** 1 on. */
  switchStatus: Value | null
  deviceSn: string
}

/** One switch behind an air-switch gateway. */
export interface AirSwitch {
  switchId: Id
  switchName: string
  /** The appliance on it; 0 without one. */
  bindDevice?: Value | null
  /** 1 has power. */
  switchStatus: Value | null
  /** In kWh. */
  powerConsumption?: Value | null
  /** 1 the appliance runs. */
  powerStatus?: Value | null
}

/** A remote switch, or a gateway with air switches. */
export interface SwitchRow extends DeviceRow {
  deviceTypeName?: Text
  linkageTypeName?: Text
  /** 1 the user may cut the power. */
  operatePermission?: Value | null
  switchList?: RemoteSwitch[] | null
  airSwitchItems?: AirSwitch[] | null
}
export const isGateway = ({ deviceTypeName }: SwitchRow) => deviceTypeName === '智能空开网关'

/** "开关一" to "开关十"; those behind the tenth have no number. */
export const switchNumber = (place: number) => '开关' + ('一二三四五六七八九十'[place] ?? '')
