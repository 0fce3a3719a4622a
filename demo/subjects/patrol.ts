/*
 * Serves patrol records, their check tables and topics, and changes to the remarks on them. Reads
 * start from patrolsOf and go through describe for records or tablesOf for tables, and the longer
 * lists leave through paged. The remark routes write into the patrol and topic objects they find,
 * so later requests see the change as long as patrolsOf hands out the same objects. Closing a
 * patrol's remarks sets the flag that isClosed checks before an edit.
 */
import { byId, fits, paged, refuse, type Api, type World } from '../api.ts'
import { hoursAgo, isBetween, isInMonth, stamp } from '../days.ts'
import { checkTables } from '../store/checkTables.ts'
import { describe, isProblem, patrolsOf, tablesOf, type Patrol, type Topic } from '../store/patrols.ts'

const findPatrol = (world: World, id: unknown) => byId(patrolsOf(world), 'gradeRecordId', id)
/**
 * Unlike findPatrol, this ends the request when the id is unknown, so callers can use the result
 * without a check.
 */
const patrolOf = (world: World, id: unknown) => findPatrol(world, id) ?? refuse('巡店记录不存在')

/**
 * Builds a topic filter from a comma-separated list: '2,3' keeps topics whose topicType is '2' or
 * '3'. Without a list it keeps them all.
 */
const hasCard = (types: string | undefined) => (topic: Topic) =>
  !types || types.split(',').includes(topic.topicType)

/** Remarks can be changed until the supervisor closes them, or for a day. */
const isClosed = (patrol: Patrol) => patrol.remarkModify === 1 || patrol.gradeEndTime <= stamp(hoursAgo(24))

/** The store's patrols as a list asks for them. */
function listed(world: World, query: Record<string, string>) {
  const rows = patrolsOf(world)
    .filter((patrol) => fits(patrol, query, 'checkWay', 'checkType'))
    .filter(({ userName }) => userName.includes(query.userName ?? ''))
    .filter(({ gradeEndTime }) => isBetween(gradeEndTime, query.startTime, query.endTime))
    .map((patrol) => describe(world, patrol))
  // Sorting in place is harmless to the stored order, because filter and map have already made a
  // new array. A missing score sorts as 0, and any other orderBy leaves the order of patrolsOf.
  if (query.orderBy === '1') rows.sort((a, b) => (b.getScore ?? 0) - (a.getScore ?? 0))
  if (query.orderBy === '2') rows.sort((a, b) => b.problemCount - a.problemCount)
  return rows
}

/** Patrol records with their check tables. */
export default function patrol(api: Api) {
  api.get('/checks/grade/record/shop/app/page', ({ world, query }) => paged(listed(world, query), query))
  api.get(
    '/checks/grade/record/shop/app/num',
    ({ world, query }) =>
      listed(world, query).filter(({ gradeEndTime }) => isInMonth(gradeEndTime, query.yearMonth)).length,
  )

  // A record that the user may not see has no data.
  api.get('/checks/grade/record/detail/:id', ({ world, params }) => {
    const patrol = findPatrol(world, params.id)
    return patrol && describe(world, patrol)
  })
  api.get('/checks/grade/table/list/:id', ({ world, params }) => tablesOf(patrolOf(world, params.id)))
  api.get('/checks/grade/table/app/points/deducted/list/:id', ({ world, params }) =>
    tablesOf(patrolOf(world, params.id)).filter(({ problemCount }) => problemCount),
  )
  api.get('/checks/grade/table/topic/app/points/deducted/page', ({ world, query }) =>
    paged(
      patrolOf(world, query.gradeRecordId)
        .topics.filter((topic) => isProblem(topic) && String(topic.tableId) === query.tableId)
        .filter(hasCard(query.topicType)),
      query,
    ),
  )

  api.post('/checks/grade/table/detail', ({ world, body }) =>
    byId(tablesOf(patrolOf(world, body.gradeRecordId)), 'tableId', body.tableId),
  )
  api.post('/checks/grade/table/category/list', ({ world, body }) => {
    const { topics } = patrolOf(world, body.gradeRecordId)
    const table = byId(checkTables, 'tableId', body.tableId)
    // An unknown table gives an empty list. The category's name doubles as its tableCategoryId,
    // which the topic page compares with categoryName, so the two must stay the same.
    // gradeTableCategoryId is only a position, so the first category of every table has 6000.
    return Object.keys(table?.categories ?? {}).map((categoryName, i) => {
      const own = topics.filter(
        (topic) => topic.tableId === table?.tableId && topic.categoryName === categoryName,
      )
      return {
        gradeTableCategoryId: 6000 + i,
        tableCategoryId: categoryName,
        categoryName,
        problemCount: own.filter(isProblem).length,
        totalCount: own.length,
      }
    })
  })
  api.get('/checks/grade/table/topic/page', ({ world, query }) =>
    paged(
      patrolOf(world, query.gradeRecordId)
        .topics.filter((topic) => String(topic.tableId) === query.tableId)
        .filter((topic) => topic.categoryName === query.tableCategoryId)
        .filter((topic) => !query.isProblem || isProblem(topic))
        .filter(hasCard(query.topicType)),
      query,
    ),
  )

  api.put('/business/grade/record/update/remarks', ({ world, body }) => {
    const patrol = patrolOf(world, body.gradeRecordId)
    // Must come before the loop, so that a closed patrol is refused before any topic has changed.
    if (isClosed(patrol)) refuse('本次巡店备注已关闭，无法修改')
    for (const edit of body.topicUpdateList) {
      // The thumbnails may arrive under either name; remarksThumbs wins when it is present. All
      // three fields are overwritten, so a remark left out of an edit is cleared, and edits for
      // unknown topics are skipped.
      const { gradeTableTopicId, remarks, remarksImgs, remarksThumbs = edit.remarksImgsThumb } = edit
      const topic = patrol.topics.find((one) => one.gradeTableTopicId === gradeTableTopicId)
      if (topic) Object.assign(topic, { remarks, remarksImgs, remarksThumbs })
    }
  })
  api.put('/business/grade/record/update/remarks/status', ({ world, body }) => {
    patrolOf(world, body.gradeRecordId).remarkModify = 1
  })
}
