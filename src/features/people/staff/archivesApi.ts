import { hasArrived } from '@/ui/forms/merge'
import { isSame, type Value } from '@/services/codes'
import { creates } from '@/services/creates'
import { uRequest, type Id, type PageReply, type PageRequest, type Reply } from '@/services/http'

/** A health archive as the list shows it. */
export interface ArchiveRow {
  id: Id
  staffName: string
  staffNo: string
  staffPostName?: string
  staffGender: string
  staffAge?: Value
  faceImg?: string
  createTime: string
  updateTime?: string
  /** 1 at work, 0 disabled. */
  staffStatus: Value
  /** 0: no health check was reported yet. */
  staffArchivesStatus?: Value
}

export interface ArchiveFilter {
  shopId: Id
  staffName?: string
  staffStatus?: Value
  /** 0 of a suitable age, 1 older, 2 over age. */
  staffAgeStatus?: Value
  staffAgeMin?: Value
  staffAgeMax?: Value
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
  type: Value
  inspectTime: string
  bloodPressureMin?: Value
  bloodPressureMax?: Value
  heartRate?: Value
  inspectType?: string
  detailedDescribe?: string
  /** Object keys of photos, joined by commas. */
  attachment?: string
}

export const isRoutine = ({ type }: HealthCheck) => isSame(type, 1)

/** Somebody's archive. It may hold more; whoever saves it sends everything back. */
export interface HealthArchive {
  staffName: string
  staffGender?: string
  staffAge?: Value
  staffNo?: string
  staffPhone?: string
  staffIdCard?: string
  faceImg?: string
  /** 0 disabled: then the archive is only read. */
  staffStatus?: Value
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
export const updateStaffArchivesDetail = (archive: HealthArchive) =>
  uRequest.post(`${PATH}/updateStaffArchivesDetail`, archive)

export const updateSingerDetail = (check: HealthCheck) =>
  uRequest.post(`${PATH}/updateOneStaffArchivesDetail`, check)

export const archiveChecks = (archive?: HealthArchive | null) => [
  ...(archive?.staffRoutineInspectRecordList ?? []),
  ...(archive?.staffOtherInspectRecordList ?? []),
]

/** A check as its archive has it now, or null if it was deleted. */
export async function checkNow(archivesId: Id, check: HealthCheck) {
  const reply = await staffArchivesDetail(archivesId)
  const isIt = (one: HealthCheck) => isSame(one.id, check.id) && isRoutine(one) === isRoutine(check)
  return { ...reply, data: archiveChecks(reply.data).find(isIt) ?? null }
}

export const deleteSingerDetail = ({ id, type }: HealthCheck) =>
  uRequest.post(`${PATH}/deleteOneStaffArchivesDetail`, { id, type })

interface Report {
  archivesId: Id
  checks: HealthCheck[]
  /** The checks that the archive had when the user began. */
  known: HealthCheck[]
}

const isIn = ({ checks, known }: Report, archive?: HealthArchive | null) =>
  hasArrived(known, [...known, ...checks], archiveChecks(archive))

const saveWith = creates(
  (archive: HealthArchive, { checks }: Report) =>
    updateStaffArchivesDetail({
      ...archive,
      staffRoutineInspectRecordList: [
        ...(archive.staffRoutineInspectRecordList ?? []),
        ...checks.filter(isRoutine),
      ],
      staffOtherInspectRecordList: [
        ...(archive.staffOtherInspectRecordList ?? []),
        ...checks.filter((check) => !isRoutine(check)),
      ],
    }),
  {
    async find(_archive, report) {
      const reply = await staffArchivesDetail(report.archivesId)
      return { ...reply, data: isIn(report, reply.data) }
    },
  },
)

/** Adds checks to an archive as it is now, since it is saved whole: others may have written into it meanwhile. */
export async function addChecks(report: Report): Promise<Reply> {
  const reply = await staffArchivesDetail(report.archivesId)
  if (reply.code !== 200) return reply
  if (!reply.data) return { code: 404, message: '暂无数据', data: null }
  // An earlier try may have arrived after all.
  return isIn(report, reply.data) ? reply : saveWith(reply.data, report)
}
