/*
 * Serves the health files of staff and the checks recorded in them. Lists and details read
 * archivesOf, while changes go to the file that healthFileOf gives for a person. Checks have ids
 * of their own that are searched across all files, so new ones must be numbered across all files
 * as well. Each change ends with touch, which renews the file's update time.
 */
import { byId, done, fits, isAmong, nextId, overwrite, paged, refuse, type Api, type World } from '../api.ts'
import { isBetween, stamp } from '../days.ts'
import { ageState, archivesOf, healthFileOf, type CheckRecord, type HealthFile } from '../store/archives.ts'
import { staffOf } from '../store/staff.ts'

export default function healthArchives(api: Api) {
  const find = (world: World, id: unknown) => {
    // Here the id is that of the person, from whom the file is reached.
    const person = byId(staffOf(world), 'staffId', id) ?? refuse('健康档案不存在')
    return healthFileOf(world, person)
  }
  const touch = (file: HealthFile) => (file.updateTime = stamp(new Date()))

  api.get('/staff/health/archives/staffArchivesPage', ({ world, query }) => {
    // The begin of the range may come under either name; startTime wins if both are given.
    const { staffName = '', staffAgeMin, staffAgeMax, startTime = query.beginTime, endTime } = query
    // A person without an age counts as 0: they pass while no minimum is given, and drop out with
    // any minimum above 0.
    const rows = archivesOf(world).filter(
      (archive) =>
        fits(archive, query, 'staffStatus') &&
        archive.staffName.includes(staffName) &&
        isAmong(query.staffAgeStatus, ageState(world, archive)) &&
        (archive.staffAge ?? 0) >= Number(staffAgeMin ?? 0) &&
        (archive.staffAge ?? 0) <= Number(staffAgeMax ?? 200) &&
        isBetween(archive.createTime, startTime, endTime),
    )
    return paged(rows, query)
  })
  api.get(
    '/staff/health/archives/staffArchivesDetail',
    ({ world, query }) => byId(archivesOf(world), 'id', query.archivesId) ?? refuse('健康档案不存在'),
  )

  // Saved whole: a check without an id is a new one.
  api.post('/staff/health/archives/updateStaffArchivesDetail', ({ world, body }) => {
    const file = find(world, body.id)
    overwrite(
      file,
      body,
      'bloodGroup',
      'emergencyContact',
      'emergencyContactPhone',
      'createTime',
      'staffSign',
    )
    // The request replaces the list, so a record that it leaves out is gone.
    file.staffStatusRecordList = body.staffStatusRecordList ?? []
    // Gathered from everyone's files and not just this one, since findCheck looks for an id among
    // all of them and takes the first match.
    const known = archivesOf(world).flatMap((one) => [
      ...one.staffRoutineInspectRecordList,
      ...one.staffOtherInspectRecordList,
    ])
    // One counter for both lists. If the next id is 40, two new routine checks get 40 and 41, and
    // a new one in the other list gets 42; checks that have an id don't use up a number.
    let next = nextId(world, known)
    const numbered = (checks: CheckRecord[] = []) =>
      checks.map((check) => ({ ...check, id: check.id ?? next++ }))
    file.staffRoutineInspectRecordList = numbered(body.staffRoutineInspectRecordList)
    file.staffOtherInspectRecordList = numbered(body.staffOtherInspectRecordList)
    touch(file)
    return done('保存成功')
  })

  /** The list that holds a check, and the file that holds the list. */
  function findCheck(world: World, { id, type }: CheckRecord) {
    // Type 1, as number or text, means the routine list; anything else means the other one.
    const name = Number(type) === 1 ? 'staffRoutineInspectRecordList' : 'staffOtherInspectRecordList'
    const files = staffOf(world).map((person) => healthFileOf(world, person))
    const file = files.find((one) => byId(one[name], 'id', id)) ?? refuse('检查记录不存在')
    // The list is the file's own array, so callers change the file by changing it. Ids are
    // compared as text because the request may send either form.
    return {
      file,
      checks: file[name],
      place: file[name].findIndex((check) => String(check.id) === String(id)),
    }
  }
  api.post('/staff/health/archives/updateOneStaffArchivesDetail', ({ world, body }) => {
    const { file, checks, place } = findCheck(world, body)
    // Replaced as a whole: fields that the request doesn't send are not carried over from the old
    // check.
    checks[place] = body
    touch(file)
    return done('修改成功')
  })
  api.post('/staff/health/archives/deleteOneStaffArchivesDetail', ({ world, body }) => {
    const { file, checks, place } = findCheck(world, body)
    // Works by position, so the place must be used before anything else alters the list.
    checks.splice(place, 1)
    touch(file)
    return done('删除成功')
  })
}
