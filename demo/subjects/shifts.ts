/*
 * Keeps a store's shifts and lets them be listed, added and changed. The list is built once per
 * world from the usual shifts, with the workers dealt out in turn, plus one that is switched off.
 * The handlers then change that same list in place, so a later request sees what an earlier one
 * did. Adding and renaming share one check of the name.
 */
import { byId, nextId, overwrite, paged, refuse, type Api, type World } from '../api.ts'
import { shifts as usual, workersOf } from '../store/staff.ts'

/** The store's shifts with the ids of their staff. */
const shiftsOf = (world: World) =>
  world.store.keep('shifts', () => [
    ...usual.map((shift, i) => ({
      ...shift,
      id: world.id(shift.id),
      status: 1,
      staffIds: workersOf(world)
        .filter((_, person) => person % usual.length === i)
        .map(({ staffId }) => staffId),
    })),
    {
      id: world.id(3),
      arrangeName: '夜宵值班',
      startTime: '',
      endTime: '',
      status: 0,
      staffIds: [502, 505].map((id) => world.id(id)),
    },
  ])

export default function shifts(api: Api) {
  api.get('/arrange/manage/arrangePage', ({ world, query }) => {
    // The bare ids are taken out of each row and replaced by their number and the full records of
    // the staff.
    const rows = shiftsOf(world).map(({ staffIds, ...shift }) => ({
      ...shift,
      arrangeNum: staffIds.length,
      staffList: workersOf(world).filter(({ staffId }) => staffIds.includes(staffId)),
    }))
    return paged(rows, query)
  })

  // When a shift is edited its id is passed in, so it may keep its own name. A new one has no id
  // yet and is compared with all the others.
  function checkName(world: World, name: string, id?: number) {
    if (!name) refuse('班别名称不能为空')
    if (shiftsOf(world).some((shift) => shift.arrangeName === name && shift.id !== id))
      refuse('班别名称已存在')
  }

  api.post('/arrange/manage/add', ({ world, body }) => {
    const { arrangeName, startTime = '', endTime = '' } = body
    checkName(world, arrangeName)
    // The new shift is pushed onto the kept list itself, and the next id is derived from that list
    // beforehand. It starts switched on and without staff.
    const all = shiftsOf(world)
    all.push({ id: nextId(world, all), arrangeName, startTime, endTime, status: 1, staffIds: [] })
  })

  // One of three changes: on or off, its staff, or name and times together.
  api.post('/arrange/manage/update', ({ world, body }) => {
    // The lines below use the shift unchecked and so rely on refuse not returning.
    const shift = byId(shiftsOf(world), 'id', body.id) ?? refuse('班别不存在')
    // Compared with undefined because 0 is a proper value that switches the shift off. Staff ids
    // arrive as text with commas: 502,505 becomes two numbers.
    if (body.status !== undefined) shift.status = body.status
    else if (body.staffIds) shift.staffIds = String(body.staffIds).split(',').map(Number)
    else {
      checkName(world, body.arrangeName, shift.id)
      overwrite(shift, body, 'arrangeName', 'startTime', 'endTime')
    }
  })

  api.post('/business/staff/arrange/staff', ({ world }) => workersOf(world))

  api.post('/shop/qualification/morningCheck/attendance/insert', ({ body }) => {
    if (!body.attendanceShift || !body.attendanceStaff) refuse('请填写考勤班次和考勤人员')
  })
}
