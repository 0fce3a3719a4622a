/*
 * Makes up the attendance of a store's staff for 75 days and answers the attendance and morning
 * check pages from it. attendanceOf builds the rows once per store and keeps them, so a correction
 * to a row lasts. Health checks are not kept: checksOf derives them from the rows on every call.
 * Handlers narrow the rows by date first and then count them, page them or write them into a
 * workbook. The rows lie with the newest day first, and the monthly figures count on that order.
 */
import { byId, isAmong, numberOf, overwrite, paged, refuse, type Api, type World } from '../api.ts'
import { chance } from '../chance.ts'
import { dayOf, daysAgo, isBetween, stamp } from '../days.ts'
import { mayBeAway, shifts, workersOf, type Staff } from '../store/staff.ts'
import { saveWorkbook } from '../workbook.ts'

interface Attendance {
  id: number
  staffName: string
  staffNo: string
  /**
   * Empty when the person didn't come, whereas faceImg holds the register's picture on every row.
   */
  staffFace: string
  faceImg: string
  staffDept: string
  staffPost: string
  deptName: string
  postName: string
  /**
   * Degrees as text with one decimal, or empty when the person didn't come. checksOf takes an
   * empty value as "not checked".
   */
  temperature: string
  arrangeId: number
  arrangeName: string
  attendanceDate: string
  /** 1 in time, 2 late, 3 absent, 4 day off, 5 on leave */
  attendanceStatus: number
  /**
   * Hours and minutes as "07:42", or empty. Times are compared as text, which works only while
   * hours have two digits.
   */
  startTime: string
  endTime: string
}

const DAYS = 75

/**
 * 455 minutes become "07:35". Nothing wraps at midnight: 1450 would give "24:10".
 */
const clock = (minutes: number) =>
  [Math.floor(minutes / 60), minutes % 60].map((part) => String(part).padStart(2, '0')).join(':')
/**
 * Needs two-digit hours, since it cuts at fixed places: "06:40" gives 400.
 */
const minutesOf = (time: string) => Number(time.slice(0, 2)) * 60 + Number(time.slice(3))

/** Now and then somebody comes with a fever; today, too. */
const isIll = (ago: number, staffId: number) => (ago + staffId) % 23 === 0

/**
 * Only people who may be away can get 3, 4 or 5, and they are never late. A luck of 0.35 gives
 * such a person a day off (4) and anybody else status 1; 0.05 makes the first absent (3) and the
 * other late (2).
 */
function statusOf(date: Date, person: Staff) {
  const luck = chance(date.getDate(), date.getMonth(), person.staffId)
  if (mayBeAway(person)) return luck < 0.2 ? 3 : luck < 0.4 ? 4 : luck < 0.6 ? 5 : 1
  return luck < 0.06 ? 2 : 1
}

/** One person's day; `i` is the person's place in the register. */
function attendanceOn(world: World, ago: number, person: Staff, i: number, known?: number): Attendance {
  const date = daysAgo(ago)
  // The place in the register picks the shift, so a person has the same shift on each of the days
  // built together.
  const shift = shifts[i % shifts.length]
  const usual = known ?? statusOf(date, person)
  const present = usual < 3
  // Minutes from the start of the shift. With a shift from 08:00, late people come at 08:24, the
  // others between 07:42 and 08:00.
  const late = usual === 2 ? 24 : -Math.round(chance(ago, i) * 18)
  const due = clock(minutesOf(shift.startTime) + late)
  // People whose time today is still to come count as present, and in time.
  const now = stamp(new Date()).slice(11, 16)
  // Asked at 07:30, a person due at 08:24 today gets 07:30 as the start and status 1 instead of 2.
  const isEarly = present && !ago && due > now
  // The id joins day and place: 2 days ago at place 4 gives 205. It stays unique only while a day
  // has at most 100 places. An end time, six minutes after the shift, is set for past days only.
  return {
    id: world.id(ago * 100 + i + 1),
    staffName: person.staffName,
    staffNo: person.staffNo,
    staffFace: present ? person.faceImg : '',
    faceImg: person.faceImg,
    staffDept: person.deptName,
    staffPost: person.postName,
    deptName: person.deptName,
    postName: person.postName,
    temperature: present ? temperatureOf(ago, person.staffId) : '',
    arrangeId: shift.id,
    arrangeName: shift.arrangeName,
    attendanceDate: dayOf(date),
    attendanceStatus: isEarly ? 1 : usual,
    startTime: present ? (isEarly ? now : due) : '',
    endTime: present && ago ? clock(minutesOf(shift.endTime) + 6) : '',
  }
}

/** Everybody's attendance on the last days; corrections stay. New people have their first day off. */
function attendanceOf(world: World): Attendance[] {
  // The outer index is the number of days back, so today's rows come first.
  const rows = world.store.keep('attendance', () =>
    Array.from({ length: DAYS }, (_, ago) =>
      workersOf(world).map((person, i) => attendanceOn(world, ago, person, i)),
    ).flat(),
  )
  // Somebody who got a row is no longer a newcomer, so repeated calls add nobody twice.
  const newcomers = workersOf(world).filter(
    ({ staffNo, attendance }) => attendance === '1' && !rows.some((row) => row.staffNo === staffNo),
  )
  // Put in front to keep the newest day first. The place is worked out from the staff number, 530
  // giving 29, and the 4 overrules the status that would be drawn.
  rows.unshift(
    ...newcomers.map((person) => attendanceOn(world, 0, person, numberOf(person.staffId) - 501, 4)),
  )
  return rows
}

/**
 * The usual values stay at or below 36.9 and so under the limit of isNormal, while 37.6 lies above
 * it. Change the two together.
 */
const temperatureOf = (ago: number, staffId: number) =>
  isIll(ago, staffId) ? '37.6' : (36.1 + chance(staffId, ago) * 0.8).toFixed(1)

/**
 * This test and the next rely on the order of the status codes: 1 and 2 came, 3 was due but
 * absent, 4 and 5 were not due.
 */
const isPresent = ({ attendanceStatus }: Attendance) => attendanceStatus < 3
const isDue = ({ attendanceStatus }: Attendance) => attendanceStatus < 4
/**
 * Number drops a trailing zero: 17 of 18 give "94.4%", 18 of 18 give "100%" and not "100.0%".
 */
const share = (part: number, whole: number) =>
  whole ? `${Number(((part / whole) * 100).toFixed(1))}%` : '0%'

/**
 * The empty first entry lets the number of a check, from 1 to 3, serve as the index.
 */
const checkTimes = ['', '06:40', '11:05', '19:30']

/**
 * One of the day's health checks. Nearly everybody who came was checked; a corrected attendance doesn't add a check.
 * Today's first check is done at any hour, the others come in their time.
 */
function checksOf(rows: Attendance[], check = 1) {
  const now = stamp(new Date())
  // The chance hangs on the row's id and the check, so figures and lists leave out the same people
  // as long as chance repeats itself for the same arguments. Checks follow each other by two
  // minutes: the third row of the first check gets 06:44. The last filter drops checks that are
  // still to come.
  return rows
    .filter((row) => row.temperature && chance(row.id, check) > 0.03)
    .map((row, i) => {
      const due = `${row.attendanceDate} ${clock(minutesOf(checkTimes[check]) + i * 2)}:12`
      const time = check === 1 && due > now ? now : due
      const palmPic = `/demo/palm/${row.staffName}.svg`
      return { ...row, palmPic, checkTime: time, attendanceTime: time }
    })
    .filter(({ checkTime }) => checkTime <= now)
}

const isNormal = ({ temperature }: { temperature: string }) => Number(temperature) <= 37.2

/**
 * Here attendanceCount means people checked, not people present, though the number due still comes
 * from the attendance rows.
 */
function checkFigures(rows: Attendance[], check?: number) {
  const checks = checksOf(rows, check)
  const normalCount = checks.filter(isNormal).length
  return {
    shouldAttendanceCount: rows.filter(isDue).length,
    attendanceCount: checks.length,
    normalCount,
    abnormalCount: checks.length - normalCount,
    checkPersons: checks.length,
  }
}

/** Who was checked this morning, and how many of them had no fever. */
export function thisMorning(world: World) {
  const today = dayOf(new Date())
  const { attendanceCount, normalCount } = checkFigures(
    attendanceOf(world).filter(({ attendanceDate }) => attendanceDate === today),
  )
  return { attendanceCount, normalCount }
}

/**
 * The counts add up: 20 rows with two days off and one absence give 18 due, 17 present, 1 missing,
 * 2 on leave and a rate of "94.4". The rate has no percent sign, so callers add it.
 */
function attendanceFigures(rows: Attendance[]) {
  const due = rows.filter(isDue).length
  const present = rows.filter(isPresent).length
  return {
    shouldAttendanceCount: due,
    attendanceCount: present,
    unAttendanceCount: due - present,
    leaveCount: rows.length - due,
    attendanceRate: share(present, due).replace('%', ''),
  }
}

/**
 * Indexed by attendanceStatus, so the order must follow its codes; late (2) reads 异常.
 */
const states = ['', '正常', '异常', '缺勤', '休息', '请假']

export default function checks(api: Api) {
  const rowsOf = (world: World, query: Record<string, string>) =>
    attendanceOf(world).filter((row) => isBetween(row.attendanceDate, query.beginTime, query.endTime))

  /** The rows of each day of a span, the earliest day first. */
  const daysOf = (world: World, query: Record<string, string>) => {
    const rows = rowsOf(world, query)
    // A Set keeps the order in which dates first appear, so reversing the newest-first rows is
    // enough.
    const dates = [...new Set(rows.map((row) => row.attendanceDate))].reverse()
    return dates.map((date) => ({ date, rows: rows.filter((row) => row.attendanceDate === date) }))
  }

  api.get('/shop/morning/check/today/statistic', ({ world, query }) =>
    checkFigures(rowsOf(world, query), Number(query.checkModel || 1)),
  )
  // Only isHealth "2" asks for people with a fever; any other value, or none, gives those without.
  api.get('/shop/morning/check/detail/attendance', ({ world, query }) =>
    paged(
      checksOf(rowsOf(world, query), Number(query.checkModel || 1)).filter(
        (check) => isNormal(check) === (query.isHealth !== '2'),
      ),
      query,
    ),
  )
  api.get('/shop/morning/check/month/statistics', ({ world, query }) =>
    daysOf(world, query).map(({ date, rows }) => {
      const figures = checkFigures(rows)
      return { date, info: share(figures.attendanceCount, figures.shouldAttendanceCount), ...figures }
    }),
  )
  for (const path of ['log/day/statistics/export', 'log/statistics/export'])
    api.get(`/shop/morning/check/web/${path}`, ({ world, query }) => {
      // Without a checkModel the first two checks go into one sheet, one after the other.
      const checks = query.checkModel ? [Number(query.checkModel)] : [1, 2]
      const rows = checks.flatMap((check) => checksOf(rowsOf(world, query), check))
      // Without rows the answer is an empty text and no workbook is saved.
      if (!rows.length) return ''
      return saveWorkbook('晨检报表', [
        ['日期', '姓名', '部门', '岗位', '体温（℃）', '检查时间', '结果'],
        ...rows.map((row) => [
          row.attendanceDate,
          row.staffName,
          row.staffDept,
          row.staffPost,
          Number(row.temperature),
          row.checkTime.slice(11, 16),
          isNormal(row) ? '正常' : '发热',
        ]),
      ])
    })

  api.get('/shop/attendance/detail/todayAttendance', ({ world, query }) =>
    attendanceFigures(rowsOf(world, query)),
  )
  api.get('/shop/attendance/detail/attendanceStatisticsDetail', ({ world, query }) => {
    // This page may send its first day under either name; beginTime wins if both are there.
    const days = { beginTime: query.beginTime ?? query.startTime, endTime: query.endTime }
    return paged(
      rowsOf(world, days).filter(
        (row) =>
          row.staffName.includes(query.staffName ?? '') &&
          isAmong(query.attendanceStatus, row.attendanceStatus) &&
          isAmong(query.attendanceName, row.arrangeName),
      ),
      query,
    )
  })
  api.get('/shop/attendance/detail/todayAttendanceMonth', ({ world, query }) =>
    daysOf(world, query).map(({ date, rows }) => {
      const figures = attendanceFigures(rows)
      return { date, info: `${figures.attendanceRate}%`, ...figures }
    }),
  )
  api.get('/shop/attendance/detail/month/statistic/overview', ({ world, query }) =>
    attendanceFigures(rowsOf(world, query)),
  )
  // Both paths give the same sheet, one line per person and day; the month isn't summed up.
  for (const path of ['day', 'month'])
    api.get(`/shop/attendance/detail/app/${path}/statistics/export`, ({ world, query }) => {
      const rows = rowsOf(world, { beginTime: query.startTime, endTime: query.endTime })
      if (!rows.length) return ''
      return saveWorkbook('考勤报表', [
        ['日期', '姓名', '工号', '班别', '状态', '上班时间', '下班时间'],
        ...rows.map((row) => [
          row.attendanceDate,
          row.staffName,
          row.staffNo,
          row.arrangeName,
          states[row.attendanceStatus],
          row.startTime,
          row.endTime,
        ]),
      ])
    })

  // Hands out the kept row itself, not a copy, which is why the update below lasts.
  const find = (world: World, id: unknown) => byId(attendanceOf(world), 'id', id) ?? refuse('考勤记录不存在')

  api.get('/shop/attendance/detail/attendanceById', ({ world, query }) => find(world, query.id))
  api.post('/shop/attendance/detail/update', ({ world, body }) => {
    const { attendanceStatus } = body
    const row = find(world, body.id)
    // Must come before the test for lateness, which reads the new start time.
    overwrite(row, body, 'startTime', 'endTime')
    const shift = shifts.find(({ id }) => id === row.arrangeId)
    // A row sent as in time turns late if it starts after its shift: 08:05 against 08:00 gives 2.
    // Other statuses are stored as sent.
    const late = Number(attendanceStatus) === 1 && shift && row.startTime > shift.startTime
    row.attendanceStatus = late ? 2 : Number(attendanceStatus)
  })
}
