import { isOneOf, type Value } from '@/services/codes'

/** What a device is, by the back end's codes. */
export const deviceKinds = {
  /** Counts guests, or how many stand in each region. */
  guestCamera: 15,
  faceTerminal: 16,
  doorContact: 25,
  /** Temperature and humidity. */
  climateSensor: 29,
  contact: 30,
  remoteSwitch: 31,
  grating: 32,
  gasDetector: 33,
  /** Its door can be opened from afar. */
  sampleFridge: 34,
  /** It can be set to a temperature, too, and tells whether its door is open. */
  smartFridge: 38,
  sampleTerminal: 42,
  /** Watches how hot a cooking area gets, and whether somebody is there. */
  stoveCamera: 48,
  gateway: 49,
  /** How far a room's disinfection is. */
  disinfection: 50,
  powerMeter: 54,
  waterMeter: 55,
  thermometer: 56,
  /** The switch of an ultraviolet lamp. */
  lamp: 60,
  goodsTerminal: 63,
  /** Sees whether somebody is there. */
  presenceSensor: 64,
  coldRoomDoor: 65,
}

export const isOfKind = ({ deviceType }: { deviceType?: Value | null }, ...codes: number[]) =>
  isOneOf(deviceType, ...codes)
