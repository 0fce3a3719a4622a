/*
 * Turns patrols with problems into rectification records and lets the store answer them. The
 * records are made once through the world's store and keep a reference to their patrol, so answers
 * are written into the patrol's own topics. A record is open while its verifiedStatus is '00' or
 * '11'. A submission moves it to '10', which takes it off the open list and bars a second
 * submission.
 */
import { byId, fits, paged, refuse, type Api, type World } from '../api.ts'
import { isBetween } from '../days.ts'
import { describe, isProblem, patrolsOf, tablesOf, type Patrol, type Topic } from '../store/patrols.ts'

/** How far the newest rectifications are; older ones are closed in one of these ways. */
const newest = ['00', '11', '10', '00', '11', '00', '10']
/**
 * Repeats by position once newest is used up. Place 7 takes index 7 % 5 = 2 and becomes '20',
 * place 9 becomes '21', and place 10 starts over with '30'.
 */
const closed = ['30', '30', '20', '30', '21']

/** What the store has answered so far, and what the reviewer said to it. */
function answer(topics: Topic[], verifiedStatus: string) {
  // These two statuses stand for records without an answer, so their topics stay untouched.
  if (['00', '21'].includes(verifiedStatus)) return
  // At most the first five problems get an answer. With '11' the first three also get the
  // reviewer's remark and the next two are marked isRectify; for other statuses the spread of
  // false adds nothing.
  topics.slice(0, 5).forEach((topic, i) =>
    Object.assign(topic, {
      rectifiedRemarks: '已当场整改，并对当班人员进行了培训。',
      rectifiedImgs: '/demo/room/整改后1.svg,/demo/room/整改后2.svg',
      ...(verifiedStatus === '11' &&
        (i < 3
          ? { verifiedRemarks: '<p>照片看不清细节，请<strong>近距离</strong>重新拍摄。</p>' }
          : { isRectify: true })),
    }),
  )
}

/**
 * The place among the patrols with problems decides everything: the id is made from place + 1, the
 * status comes from the two lists, and the first two records start unread.
 */
function makeRectification(world: World, patrol: Patrol, place: number) {
  const verifiedStatus = newest[place] ?? closed[place % closed.length]
  answer(patrol.topics.filter(isProblem), verifiedStatus)
  return { rectifyRecordId: world.id(place + 1), verifiedStatus, isRead: place < 2 ? '0' : '1', patrol }
}
type Rectification = ReturnType<typeof makeRectification>

/** Every patrol that found problems asks for their rectification. */
const rectificationsOf = (world: World) =>
  world.store.keep('rectifications', () =>
    patrolsOf(world)
      .filter(({ mqStatus, topics }) => mqStatus === '1' && topics.some(isProblem))
      .map((patrol, place) => makeRectification(world, patrol, place)),
  )

const isOpen = ({ verifiedStatus }: Rectification) => ['00', '11'].includes(verifiedStatus)
/** Those that wait for the store. */
export const openRectifications = (world: World) => rectificationsOf(world).filter(isOpen)

/**
 * Taking patrol out of the record keeps the whole patrol out of the reply. With '10' or '30' every
 * problem counts as finished; otherwise only topics marked isRectify do, which are two for an '11'
 * record whose patrol has five problems.
 */
function summary(world: World, { patrol, ...rectification }: Rectification) {
  const { gradeEndTime, getScore, problemCount, ...rest } = describe(world, patrol)
  const { shopName, checkWay, checkType, userName, evaluationSuggestions, evaluationPicture } = rest
  return {
    ...rectification,
    shopId: world.shopId,
    shopName,
    checkWay,
    checkType,
    userName,
    evaluationSuggestions,
    evaluationPicture,
    checkTime: gradeEndTime,
    gradeGetScore: getScore,
    gradeProblemCount: problemCount,
    finishedRectifiedCount: ['10', '30'].includes(rectification.verifiedStatus)
      ? problemCount
      : patrol.topics.filter(({ isRectify }) => isRectify).length,
  }
}

/** What stores put right after patrols. */
export default function rectifications(api: Api) {
  const find = (world: World, id: unknown) => byId(rectificationsOf(world), 'rectifyRecordId', id)

  api.get('/business/shop/rectify/list', ({ world, query }) => {
    // Status '1' asks for open records, and any other value, or none, for the closed ones. The
    // time filter has to follow summary, which is where checkTime gets its name.
    const rows = rectificationsOf(world)
      .filter((one) => isOpen(one) === (query.status === '1') && fits(one, query, 'verifiedStatus'))
      .map((one) => summary(world, one))
      .filter(({ checkTime }) => isBetween(checkTime, query.beginTime, query.endTime))
      // The filter adds the kind of a patrol to its way.
      .filter(
        ({ checkWay, checkType }) => !query.checkType || Number(query.checkType) === checkWay + checkType,
      )
    return paged(rows, query)
  })
  // A record that needs no rectification any more has no data.
  api.get('/business/shop/rectify/detail/:id', ({ world, params }) => {
    const found = find(world, params.id)
    if (!found) return null
    // Opening the detail marks the record as read. It happens before summary, so this very reply
    // already says so.
    found.isRead = '1'
    return summary(world, found)
  })
  api.get('/business/rectify/table/list/:id', ({ world, params }) => {
    const patrol = find(world, params.id)?.patrol
    // The reply is null both for an unknown record and for one whose tables have no problems,
    // never an empty list.
    const tables = patrol && tablesOf(patrol).filter(({ problemCount }) => problemCount)
    return tables?.length ? tables.map(({ tableId, tableName }) => ({ tableId, tableName })) : null
  })
  api.get('/business/rectify/table/topic/page/:id/:tableId', ({ world, params, query }) => {
    const topics = find(world, params.id)?.patrol.topics ?? []
    const own = topics.filter((topic) => isProblem(topic) && String(topic.tableId) === params.tableId)
    // Renames the scores and reasons for this reply only; the spread makes new objects, so the
    // patrol's topics keep their own field names.
    return paged(
      own.map(({ totalScore, resultText, reasonText, ...topic }) => ({
        ...topic,
        tableTopicTotalScore: totalScore,
        tableTopicGetScore: Number(resultText),
        reasons: reasonText,
      })),
      query,
    )
  })

  api.post('/business/shop/rectify/submission', ({ world, body }) => {
    const found = find(world, body.rectifyRecordId) ?? refuse('整改记录不存在')
    // All refusals come before the first write, so a rejected submission leaves neither topics nor
    // status half changed.
    if (!isOpen(found)) refuse('该整改记录已提交，请勿重复提交')
    const answers: Topic[] = body.rectifyTableTopicList
    const unanswered = answers.find(({ rectifiedImgs }) => !rectifiedImgs)
    if (unanswered) refuse(`“${unanswered.tableTopicName.slice(0, 12)}…”缺少整改照片`)
    for (const { tableTopicId, rectifiedRemarks, rectifiedImgs, rectifiedThumbs } of answers) {
      const topic = found.patrol.topics.find((one) => one.tableTopicId === tableTopicId)
      if (topic) Object.assign(topic, { rectifiedRemarks, rectifiedImgs, rectifiedThumbs })
    }
    // Besides closing the record, this makes summary count all its problems as finished.
    found.verifiedStatus = '10'
  })
}
