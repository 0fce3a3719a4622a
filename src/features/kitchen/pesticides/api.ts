import { isSame, type Value } from '@/services/codes'
import { creates } from '@/services/creates'
import { writeDay } from '@/services/dates'
import { fieldsOf, rowsOf, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** A sample that was tested for pesticides. The back end may tell more of it; all of that is sent back. */
export interface Detection {
  id?: Id
  yangpinbiaohao: string
  yangpinmingcheng: string
  /** The value as text, with its "%". */
  jiancezhi: string
  /** "合格" or "不合格", as the back end judges. */
  jiancejieguo: string
  jianceriqi: string
  /** 0 where somebody reported it, else the device that did. */
  deviceId: Id
  /** 1 with a photo of the test report. */
  monitoringReport: Value | null | undefined
  monitoringReportPicture?: string | null
  shopName?: string | null
}

/** Statistics are asked for like the first page of the list. */
interface DetectionQuery extends PageRequest {
  shopId: Id
  /** "YYYY.MM.DD" */
  beginTime: string
  endTime: string
  jiancejieguo?: '合格' | '不合格'
}

const path = '/business/nongyao'

export const nongyaoDetectionPage = (query: DetectionQuery) =>
  uRequest.get<PageReply<Detection> | null>(`${path}/detection/page`, query)

export interface DetectionCounts {
  total?: number
  pass?: number
  /** With its unit. */
  rate?: string
}

export const nongyaoDetectionStatistics = (query: DetectionQuery) =>
  fieldsOf(uRequest.get<DetectionCounts | null>(`${path}/detection/statistics`, query))

export const nongyaoDetectionPie = (query: DetectionQuery) =>
  uRequest.get<{ name: string; value: Value | null | undefined }[] | null>(`${path}/detection/pie`, query)

/** A sample as somebody reports it. */
export interface Sample {
  /** "YYYY-MM-DD HH:mm:ss" */
  jianceriqi: string
  yangpinmingcheng: string
  /** In percent, without the sign. */
  jiancezhi: string
  /** When the entry was begun, in milliseconds: it tells samples apart. */
  time: number
}

export interface DetectionReport {
  shopId: Id
  paramsList: Sample[]
  monitoringReport: 0 | 1
  monitoringReportPicture: string
}

export const saveAdd = creates((report: DetectionReport) =>
  uRequest.post(`${path}/add/detection`, report, { accept: 'application/json, text/plain, */*' }),
)

/** What nobody changes of a test. Of several that were reported together, some of it may be the same. */
const lasting = ['id', 'yangpinbiaohao', 'yangpinmingcheng'] as const
/** One of the two may lack the seconds. */
const isSameTime = (...times: (string | undefined)[]) => {
  const [shorter, longer] = times.map(String).sort()
  return longer.startsWith(shorter)
}

/** A test as the list of its day shows it now; nothing if it doesn't. */
export async function detectionNow(shopId: Id, test: Detection) {
  const day = writeDay(test.jianceriqi, 'YYYY.MM.DD')
  const query = { shopId, beginTime: day, endTime: day, current: 1, size: 9999 }
  const { data } = await rowsOf(nongyaoDetectionPage(query))
  const now = data.find(
    (row) =>
      isSameTime(row.jianceriqi, test.jianceriqi) && lasting.every((name) => isSame(row[name], test[name])),
  )
  return now && { ...now, jianceriqi: test.jianceriqi }
}

export const saveNc = (record: Detection) => uRequest.get(`${path}/update/detection`, record)
