import { isSame, type Value } from '@/services/codes'
import { parseJson } from '@/services/json'

/** Figures come as numbers or as text. */
type Text = string | null

/** What every device of a room tells of itself. */
export interface DeviceRow {
  /** Its serial number, which may hold a "+". */
  deviceId: string
  deviceName: string
  /** The code of its kind. */
  deviceType: Value
  typeName?: Text
  /** The kind of thing that it is fitted to, a fridge say. */
  bindDeviceTypeName?: Text
  /** 1 online. */
  deviceStatus?: Value | null
  /** The battery, in percent. */
  electricQuantity?: Value | null
}

interface Rule {
  /** What is reported when the rule is broken. */
  event?: string
  /** 1 is the gravest, then 2. */
  eventGrade?: Value | null
}
/** The settings that a device judges by. */
export interface SceneConfig {
  /** By their places: the highest and the lowest temperature, the highest and the lowest humidity. */
  tempHumiRules?: (Rule & { label?: string; value?: Value | null; radio?: Value | null })[] | null
  /** The high alarm, then the low one; in percent. */
  concentrationRules?:
    (Rule & { eventLabel?: string; type?: string; low?: Value | null; high?: Value | null })[] | null
  /** What must not last longer than so many minutes. */
  rules?: (Rule & { duration?: Value | null; radio?: Value | null })[] | null
  /** The battery's lowest charge, and the temperature of a sample fridge. */
  commonConfig?: { electric?: Value | null; tempHigh?: Value | null } | null
}

/** The configuration in a device's JSON text; an empty one if it has none or it can't be read. */
export const configOf = (text?: Text) => parseJson<SceneConfig>(text, {})

export const isOnline = ({ deviceStatus }: Pick<DeviceRow, 'deviceStatus'>) => isSame(deviceStatus, 1)

/** What a device is called: one that is fitted to something is known by its kind. */
export const nameOf = ({ bindDeviceTypeName, typeName, deviceName }: DeviceRow) =>
  (bindDeviceTypeName && typeName) || deviceName
export const typeLineOf = ({
  bindDeviceTypeName,
  typeName,
}: Pick<DeviceRow, 'bindDeviceTypeName' | 'typeName'>) =>
  [bindDeviceTypeName, typeName].filter(Boolean).join('-')

const numberOf = (value?: Value | null) => Number(value) || 0

/** What a reading may be; without a bound, whatever it is on that side. */
export interface Limits {
  min?: number
  max?: number
}
const boundOf = (rule?: { value?: Value | null; radio?: Value | null }) =>
  isSame(rule?.radio, 1) ? numberOf(rule?.value) : undefined
export const temperatureLimits = ({ tempHumiRules }: SceneConfig): Limits => ({
  max: boundOf(tempHumiRules?.[0]),
  min: boundOf(tempHumiRules?.[1]),
})
export const humidityLimits = ({ tempHumiRules }: SceneConfig): Limits => ({
  max: boundOf(tempHumiRules?.[2]),
  min: boundOf(tempHumiRules?.[3]),
})
/** Any more gas than this is an alarm; without rules, any gas at all. */
export const gasLimits = ({ concentrationRules }: SceneConfig): Limits => ({
  max: numberOf(concentrationRules?.[1]?.low),
})

/** A sensor's reading. Sensors send 0 when they have measured nothing. */
export const readingOf = (value?: Value | null) => numberOf(value) || undefined

export const isAbnormal = (
  device: Pick<DeviceRow, 'deviceStatus'>,
  reading: number | undefined,
  { min = -Infinity, max = Infinity }: Limits,
) => isOnline(device) && reading !== undefined && (reading > max || reading < min)

/** The battery in percent. Whatever has reported no charge counts as full. */
export const batteryOf = (value?: Value | null) => (numberOf(value) > 0 ? numberOf(value) : 100)
export const isLow = (battery: number, { commonConfig }: SceneConfig) =>
  battery <= numberOf(commonConfig?.electric)
