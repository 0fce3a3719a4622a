/*
 * Keeps two kinds of disinfection data. Tableware records are entered by hand, can be edited until
 * they are checked, and live in a list of their own. Runs of lamps and cabinets are paged from a
 * shared store, to which people can add reports that are validated first.
 */
import { byId, fits, nextId, overwrite, paged, refuse, type Api, type World } from '../api.ts'
import { daysAgo, isBetween, stamp, timeOf, plainDay } from '../days.ts'
import { BY_LAMP, disinfectionsOf, reportedOf } from '../store/disinfections.ts'
import { nameOf } from '../store/staff.ts'

/**
 * The open record type lets an inserted record keep whatever other fields the form sent.
 */
interface Disinfection extends Record<string, unknown> {
  recordId: number
  checkStatus: number
}

/** The store's disinfection records, newest first. */
const recordsOf = (world: World) =>
  world.store.keep('disinfection', (): Disinfection[] =>
    [0, 1, 2].map((day) => ({
      recordId: world.id(803 - day),
      shopId: world.shopId,
      bowlCount: 420 - day * 15,
      plateCount: 380 + day * 10,
      chopstickCount: 460,
      otherCount: 36,
      disinfectionType: (day % 3) + 1,
      disinfectionTime: stamp(daysAgo(day + 1, 13, 40)).slice(0, 16),
      depositMode: '密闭保洁柜存放',
      operName: nameOf(world, '赵丽华'),
      checkStatus: day ? 1 : 0,
    })),
  )

const path = '/shop/qualification/tableware/disinfection/record'

export default function disinfection(api: Api) {
  const find = (world: World, id: unknown) =>
    byId(recordsOf(world), 'recordId', id) ?? refuse('消毒记录不存在')

  api.get(`${path}/shopId`, ({ world }) => recordsOf(world))
  api.get(`${path}/recordId`, ({ world, query }) => find(world, query.recordId))
  api.post(`${path}/insert`, ({ world, body }) => {
    const { bowlCount, plateCount, chopstickCount, otherCount } = body
    // One count other than zero is enough; the form is refused only when all four are missing or
    // zero.
    if (!(bowlCount || plateCount || chopstickCount || otherCount)) refuse('请填写消毒数量')
    const records = recordsOf(world)
    // The initial records use 803 down to 801, so with three of them the next takes 804, which
    // works as long as none are removed. Id and status follow the spread, so a new record starts
    // unchecked whatever the body says.
    records.unshift({ ...body, recordId: world.id(801 + records.length), checkStatus: 0 })
  })
  api.post(`${path}/update`, ({ world, body }) => {
    const record = find(world, body.recordId)
    // Checking locks a record: after that its counts, time and other details can't be changed.
    if (record.checkStatus === 1) refuse('已查验的记录不能修改')
    overwrite(record, body, 'bowlCount', 'plateCount', 'chopstickCount', 'otherCount')
    overwrite(record, body, 'disinfectionType', 'disinfectionTime', 'depositMode', 'operName')
  })
  api.post(`${path}/checkStatus`, ({ world, query }) => {
    find(world, query.recordId).checkStatus = 1
  })

  // What lamps and cabinets have done, and what people report of it.
  api.get('/videos/alarm/disinfect/page', ({ world, query }) =>
    paged(
      disinfectionsOf(world).filter(
        (run) =>
          fits(run, query, 'disinfectType') && isBetween(run.eventTime, query.beginTime, query.endTime),
      ),
      query,
    ),
  )
  api.get('/videos/alarm/ultraviolet/rays/save', ({ world, query }) => {
    const disinfectType = Number(query.disinfectType)
    // A lamp's report needs the room, any other kind needs the temperature.
    if (!(disinfectType === BY_LAMP ? query.sceneName : query.curTemp)) refuse('上报内容不完整')
    // Both times are put on the same day, so a run past midnight ends before it starts and is
    // refused below.
    const [eventTime, updateTime] = [query.beginTime, query.endTime].map(
      (time) => `${plainDay(query.recordDate)} ${time}`,
    )
    const minutes = (timeOf(updateTime).getTime() - timeOf(eventTime).getTime()) / 60_000
    // The negated comparison also catches NaN, which a plain test for zero or less would let
    // through.
    if (!(minutes > 0)) refuse('消毒时间有误')
    // The id is chosen against the whole list of runs, since the new report is shown among them
    // and not only among the reported ones.
    reportedOf(world).unshift({
      id: nextId(world, disinfectionsOf(world)),
      ...{ disinfectType, eventTime, updateTime, continueTime: Math.floor(minutes) },
      ...{ customSwitchName: '', shopSceneName: query.sceneName ?? '', curTemp: query.curTemp },
      recordMode: 2,
    })
  })
}
