import { creates } from '@/services/creates'
import { uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** What is disinfected: a room by its lamp, or tableware in a cabinet. */
export const ROOM = 1
export const TABLEWARE = 2
type Kind = typeof ROOM | typeof TABLEWARE

/** One time that a lamp or a cabinet was on. */
export interface DisinfectionRun {
  id: Id
  eventTime?: string
  /** When it was over. */
  updateTime?: string
  /** In minutes. */
  continueTime?: number | string
  /** The device's name. */
  customSwitchName?: string | null
  shopSceneName?: string | null
  /** In degrees. */
  curTemp?: number | string | null
  /** 1 told by the device, 2 reported by hand. */
  recordMode?: number | string
  recordModeName?: string | null
}

interface RunQuery extends PageRequest {
  shopId: number
  /** "YYYY.MM.DD" */
  beginTime: string
  endTime: string
  type: 1
  disinfectType: Kind
}

interface RunReport {
  shopId: number
  disinfectType: Kind
  /** "YYYY.MM.DD" */
  recordDate: string
  /** "HH:mm:ss" */
  beginTime: string
  endTime: string
  /** The room, of a lamp. */
  sceneName?: string
  /** The temperature as it was typed, of a cabinet. */
  curTemp?: string
}

export const disinfectList = (query: RunQuery) =>
  uRequest.get<PageReply<DisinfectionRun> | null>('/videos/alarm/disinfect/page', query)

export const disinfectUpload = creates(
  (report: RunReport) => uRequest.get('/videos/alarm/ultraviolet/rays/save', report),
  { entry: (report) => report },
)
