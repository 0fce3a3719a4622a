import { JSON_TYPE, uRequest, type Id, type PageReply, type PageRequest, type Reply } from '@/services/http'

/** A health archive as the list shows it. */
export interface ArchiveRow {
  id: Id
  staffName: string
  staffNo: string
  staffPostName?: string
  staffGender: string
  staffAge?: Id
  faceImg?: string
  createTime: string
  updateTime?: string
  /** 1 at work, 0 disabled. */
  staffStatus: Id
  /** 0: no health check was reported yet. */
  staffArchivesStatus?: Id
}

export interface ArchiveFilter {
  shopId: Id
  staffName?: string
  staffStatus?: Id
  /** 0 of a suitable age, 1 older, 2 over age. */
  staffAgeStatus?: Id
  staffAgeMin?: Id
  staffAgeMax?: Id
  /** The days on which an archive was opened: the first one travels twice, with dots and, as `startTime`, with dashes. */
  beginTime?: string
  startTime?: string
  endTime?: string
}

/** One health check. */
export interface HealthCheck {
  /** A new one has none yet. */
  id?: Id
  /** 1 routine, anything else another check. */
  type: Id
  inspectTime: string
  bloodPressureMin?: Id
  bloodPressureMax?: Id
  heartRate?: Id
  inspectType?: string
  detailedDescribe?: string
  /** Object keys of photos, joined by commas. */
  attachment?: string
}

/** Somebody's archive. It may hold more; whoever saves it sends everything back. */
export interface HealthArchive {
  staffName: string
  staffGender?: string
  staffAge?: Id
  staffNo?: string
  staffPhone?: string
  staffIdCard?: string
  faceImg?: string
  /** 0 disabled: then the archive is only read. */
  staffStatus?: Id
  bloodGroup?: string
  emergencyContact?: string
  emergencyContactPhone?: string
  createTime?: string
  /** What the person has had. */
  staffStatusRecordList?: { type: string; detailedDescribe: string }[] | null
  /** Object key of the person's signature. */
  staffSign?: string
  staffRoutineInspectRecordList?: HealthCheck[] | null
  staffOtherInspectRecordList?: HealthCheck[] | null
}

const PATH = '/staff/health/archives'

export const staffArchivesList = (query: ArchiveFilter & PageRequest) =>
  uRequest.get<PageReply<ArchiveRow> | null>(`${PATH}/staffArchivesPage`, query)

export const staffArchivesDetail = (archivesId: Id) =>
  uRequest.get<HealthArchive | null>(`${PATH}/staffArchivesDetail`, { archivesId })

/** Saves the whole archive. */
const updateStaffArchivesDetail = (archive: HealthArchive) =>
  uRequest.post(`${PATH}/updateStaffArchivesDetail`, archive, JSON_TYPE)

export const updateSingerDetail = (check: HealthCheck) =>
  uRequest.post(`${PATH}/updateOneStaffArchivesDetail`, check, JSON_TYPE)

export const deleteSingerDetail = ({ id, type }: HealthCheck) =>
  uRequest.post(`${PATH}/deleteOneStaffArchivesDetail`, { id, type }, JSON_TYPE)

/** Changes an archive as it is now, since it is saved whole: others may have written into it meanwhile. */
export async function changeArchive(
  archivesId: Id,
  change: (archive: HealthArchive) => Partial<HealthArchive>,
): Promise<Reply> {
  const reply = await staffArchivesDetail(archivesId)
  if (reply.code !== 200) return reply
  if (!reply.data) return { code: 404, message: '暂无数据', data: null }
  return updateStaffArchivesDetail({ ...reply.data, ...change(reply.data) })
}
