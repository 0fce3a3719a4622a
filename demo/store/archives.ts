import type { World } from '../api.ts'
import { chance } from '../chance.ts'
import { dayOf, daysAgo, stamp, timeOf } from '../days.ts'
import { drawSignature } from '../pictures.ts'
import { settingsOf } from './shops.ts'
import { staffOf, type Staff } from './staff.ts'

/** One health check: type 1 is the routine one, 2 any other. */
export interface CheckRecord {
  id: number
  type: number
  inspectTime: string
  bloodPressureMin?: string
  bloodPressureMax?: string
  heartRate?: string
  inspectType?: string
  detailedDescribe?: string
  /** Object keys, joined by commas. */
  attachment?: string
}

/** A person's health file, without what the staff register holds. */
export interface HealthFile {
  bloodGroup: string
  emergencyContact: string
  emergencyContactPhone: string
  createTime: string
  updateTime: string
  staffSign: string
  staffStatusRecordList: { type: string; detailedDescribe: string }[]
  staffRoutineInspectRecordList: CheckRecord[]
  staffOtherInspectRecordList: CheckRecord[]
}

/** New people have an empty archive; the others were checked, some of them long ago. */
function newFile({ staffId, staffName, createTime }: Staff): HealthFile {
  const empty = {
    bloodGroup: '',
    emergencyContact: '',
    emergencyContactPhone: '',
    createTime,
    updateTime: createTime,
    staffSign: '',
    staffStatusRecordList: [],
    staffRoutineInspectRecordList: [],
    staffOtherInspectRecordList: [],
  }
  if (timeOf(createTime) > daysAgo(30)) return empty
  const ago = staffId % 9 === 8 ? 400 : 10 + (staffId % 7) * 12
  const pressure = 112 + Math.round(chance(staffId, 1) * 24)
  return {
    ...empty,
    bloodGroup: ['A', 'B', 'O', 'AB'][staffId % 4],
    emergencyContact: staffName[0] + ['建国', '秀英', '志明', '丽娟'][staffId % 4],
    emergencyContactPhone: `1390000${1000 + staffId}`,
    updateTime: stamp(daysAgo(ago, 15, 20)),
    staffSign: drawSignature(staffName),
    staffStatusRecordList: staffId % 5 ? [] : [{ type: '过敏史', detailedDescribe: '对青霉素过敏。' }],
    staffRoutineInspectRecordList: [
      {
        id: staffId + 100_000,
        type: 1,
        inspectTime: dayOf(daysAgo(ago)),
        bloodPressureMin: String(pressure - 42),
        bloodPressureMax: String(pressure),
        heartRate: String(62 + (staffId % 20)),
      },
    ],
    staffOtherInspectRecordList:
      staffId % 3 === 0
        ? [
            {
              id: staffId + 200_000,
              type: 2,
              inspectTime: dayOf(daysAgo(ago)),
              inspectType: '胸部X光',
              detailedDescribe: '未见异常',
              attachment: `/demo/paper/胸片报告.svg,/demo/paper/体检结论.svg`,
            },
          ]
        : [],
  }
}

/** What is kept under an archive's id, which is that of its person. */
export function healthFileOf(world: World, person: Staff) {
  const files = world.store.keep('health files', () => new Map<number, HealthFile>())
  if (!files.has(person.staffId)) files.set(person.staffId, newFile(person))
  return files.get(person.staffId)!
}

/** Everybody in the register has an archive; it waits for a report until the first check is in it. */
export const archivesOf = (world: World) =>
  staffOf(world).map((person) => {
    const file = healthFileOf(world, person)
    const checks = [...file.staffRoutineInspectRecordList, ...file.staffOtherInspectRecordList]
    const { staffId, staffName, staffNo, staffPhone, staffGender, staffAge, staffIdCard, faceImg } = person
    return {
      ...file,
      id: staffId,
      staffId,
      staffName,
      staffNo,
      staffPhone,
      staffGender,
      staffAge,
      staffIdCard,
      faceImg,
      staffPostName: person.postName,
      staffStatus: person.staffStatus,
      staffArchivesStatus: checks.length ? 1 : 0,
    }
  })

export type Archive = ReturnType<typeof archivesOf>[number]

/** By the store's own limits: 0 of a suitable age, 1 older, 2 over age. */
export function ageState(world: World, { staffGender, staffAge = 0 }: Archive) {
  const { manAgeMin, manAgeMax, womanAgeMin, womanAgeMax } = settingsOf(world)
  const [least, most] = staffGender === '男' ? [manAgeMin, manAgeMax] : [womanAgeMin, womanAgeMax]
  return staffAge > most ? 2 : Number(staffAge >= least)
}

/** Archives are to be renewed every half year. */
export const isOutdated = ({ updateTime }: Archive) => timeOf(updateTime) < daysAgo(183)
