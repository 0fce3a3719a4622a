import type { Plan } from '@/features/watch/lamps/api'
import type { Id } from '@/services/http'
import type { DeviceRow, Value } from './device'

type Text = string | null

/** A sensor of a room's climate. */
export interface SensorRow extends DeviceRow {
  /** When it was read last. */
  date?: Text
  temValue?: Value
  humiValue?: Value
  /** Percent. */
  gasConcentration?: Value
  /** Today's alarms. */
  eventCount?: Value
  sceneConfiguration?: Text
}

/** What a meter has counted, in kWh or m³. */
export type Use = { updateTime?: Text } & Partial<Record<'year' | 'month' | 'day', Value>>
/** Today's guests. */
export type Flow = Partial<Record<'enterNum' | 'leaveNum' | 'passNum', Value>>

/** A part of what a camera sees, with the people in it; whoever saves regions sends all their fields back. */
export interface Region {
  regionName: string
  stallId?: Id | null
  stallName?: Text
  regionPeopleNumber?: Value
}

/** Any other device. Each kind fills its own part of these. */
export interface StatusRow extends DeviceRow {
  /** Today's alarms, and the one that goes on now. */
  todayEventNumber?: Value
  event?: Text
  /** The minutes that it has lasted. */
  continueTime?: Value
  sceneDeviceConfig?: Text
  curTemp?: Value

  // Cameras and face terminals.
  /** 4 counts people, 5 watches how many stand in each region. */
  linkageType?: Value
  passengerFlowMap?: Flow | null
  passengerStallNum?: Value
  passengerDensityList?: Region[] | null
  authorizePeople?: Value
  /** 1 somebody is there, 0 nobody. */
  userLegacyStatus?: Value

  // Sample fridges.
  /** The unit that opens the door. */
  accessDevice?: { deviceStatus?: Value } | null
  /** 1 open, 0 closed. */
  doorState?: Value
  setTemp?: Value

  // Terminals.
  version?: Text
  /** 1 somebody is signed in. */
  loginStatus?: Value
  nearLoginPerson?: Text
  foodCharacteristic?: Value
  inventoryNum?: Value
  pickingNum?: Value
  pickingStall?: Value

  // Disinfection.
  disinfectStatus?: Text
  disinfectTime?: Value
  disinfectTimeTotal?: Value
  /** The serial number that a lamp is switched and planned by. */
  bindDeviceSn?: string
  /** 1 burning. */
  mgStatus?: Value
  /** The hours that are left. */
  serviceLife?: Value
  planList?: Plan[] | null

  // Meters.
  powerUseMap?: Use | null
  waterUseMap?: Use | null

  // Temperature sensors: their own bounds, where the back end sends them.
  date?: Text
  tempMax?: Value
  tempMin?: Value
  tempMaxRadio?: Value
  tempMinRadio?: Value
}

/** One switch of a remote switch. */
export interface RemoteSwitch {
  /** Its name for the back end, and the one that is shown. */
  switchName: string
  customSwitchName: string
  /** 1 on. */
  switchStatus: Value
  deviceSn: string
}

/** One switch behind an air-switch gateway. */
export interface AirSwitch {
  switchId: Id
  switchName: string
  /** The appliance on it; 0 without one. */
  bindDevice?: Value
  /** 1 has power. */
  switchStatus: Value
  /** In kWh. */
  powerConsumption?: Value
  /** 1 the appliance runs. */
  powerStatus?: Value
}

/** A remote switch, or a gateway with air switches. */
export interface SwitchRow extends DeviceRow {
  deviceTypeName?: Text
  linkageTypeName?: Text
  /** 1 the user may cut the power. */
  operatePermission?: Value
  switchList?: RemoteSwitch[] | null
  airSwitchItems?: AirSwitch[] | null
}
export const isGateway = ({ deviceTypeName }: SwitchRow) => deviceTypeName === '智能空开网关'

/** "开关一" to "开关十"; those behind the tenth have no number. */
export const switchNumber = (place: number) => '开关' + ('一二三四五六七八九十'[place] ?? '')
