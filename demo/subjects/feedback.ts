import { byId, done, fits, paged, refuse, type Api, type Call, type World } from '../api.ts'
import { stamp } from '../days.ts'
import {
  ADVICE,
  COMPLAINT,
  feedbackBetween,
  feedbackOf,
  ofCategory,
  waitingFeedback,
  type FeedbackLog,
} from '../store/feedback.ts'

/** The rows that a list's filters leave, of all categories. */
function wanted({ world, query }: Call) {
  const { complaintBeginTime, complaintEndTime, feedbackId = '', isAppHandle } = query
  return feedbackBetween(world, complaintBeginTime, complaintEndTime).filter(
    (log) =>
      fits(log, query, 'handleStatus', 'replyStatus', 'complaintSource', 'overtimeStatus', 'isPublicize') &&
      (!isAppHandle || waitingFeedback(world).includes(log)) &&
      (!feedbackId || log.feedbackList?.some((type) => type.includes(feedbackId))),
  )
}

const find = (world: World, id: unknown) => byId(feedbackOf(world), 'logId', id) ?? refuse('该反馈不存在')

/** A reply to a complaint goes to the review, any other one settles the matter. */
function answer({ world, account, body }: Call, again: boolean) {
  const log = find(world, body.logId)
  if (!waitingFeedback(world).includes(log)) refuse('该反馈已有人处理，请刷新后查看')
  if (!body.handleContent) refuse('请输入回复内容')
  const isComplaint = log.complaintCategory === COMPLAINT
  if (isComplaint && again !== !!log.handleContent) refuse('回复状态已变化，请刷新后重试')
  const reply = {
    replyUser: account.nickName,
    replyPost: account.roleName,
    replyTime: stamp(new Date()),
    replyContent: body.handleContent,
    replyImage: body.handleImage ?? '',
  }
  if (log.examineStatus === '2') log.replyList.pop()
  log.replyList.push(reply)
  Object.assign(log, {
    handleContent: reply.replyContent,
    handleImage: reply.replyImage,
    handleUser: reply.replyUser,
    handleUserName: reply.replyPost,
    handleTime: reply.replyTime,
    replyStatus: 1,
    isPublicize: Number(body.isPublicize ?? 0),
    ...(isComplaint ? { examineStatus: '0' } : { handleStatus: 1 }),
  })
  return done(isComplaint ? '回复成功，等待审核' : '回复成功')
}

const percent = (part: number, whole: number) => (whole ? Math.round((part / whole) * 100) : 0)

/** How often each name occurs, the most frequent first. */
function ranked(names: string[]) {
  const count = (name: string) => names.filter((one) => one === name).length
  return [...new Set(names)].map((name) => ({ name, num: count(name) })).sort((a, b) => b.num - a.num)
}

function addFigures(api: Api) {
  const counted = ({ world, query }: Call) =>
    ofCategory(
      query.complaintCategory,
      feedbackBetween(world, query.complaintBeginTime, query.complaintEndTime),
    )

  api.get('/complain/log/feedback/reply', (call) => {
    const logs = counted(call)
    const count = (fit: (log: FeedbackLog) => boolean) => logs.filter(fit).length
    const rates = (counts: Record<string, number>) =>
      Object.fromEntries(
        Object.entries(counts).flatMap(([name, value]) => [
          [name, value],
          [`${name}Rate`, percent(value, logs.length)],
        ]),
      )
    return call.query.complaintCategory === String(COMPLAINT)
      ? rates({
          noReply: count(({ replyStatus }) => replyStatus === 0),
          reply: count(({ replyStatus }) => replyStatus === 1),
          endReply: count(({ replyStatus }) => replyStatus === 2),
        })
      : rates({
          noReply: count(({ handleStatus }) => !handleStatus),
          reply: count(({ handleStatus }) => !!handleStatus),
        })
  })
  api.get('/complain/log/handling/quality', (call) => {
    const stars = counted(call).flatMap(({ evaluateStar }) => Number(evaluateStar) || [])
    const rows = ['one', 'two', 'three', 'four', 'five'].flatMap((name, i) => {
      const count = stars.filter((star) => star === i + 1).length
      return [
        [`${name}Star`, count],
        [`${name}StarRate`, percent(count, stars.length)],
      ]
    })
    const total = stars.reduce((sum, star) => sum + star, 0)
    return {
      ...Object.fromEntries(rows),
      avgScore: stars.length ? total / stars.length : 0,
      totalNum: stars.length,
    }
  })
  api.get('/complain/log/feedback/rank', (call) => {
    const names = counted(call).flatMap(({ feedbackList }) => feedbackList ?? [])
    // No list at all instead of an empty one.
    if (!names.length) return null
    return ranked(names).map(({ name, num }) => ({
      feedbackTypeName: name,
      feedbackNum: num,
      feedbackRate: percent(num, names.length),
    }))
  })
  api.get('/complain/log/feedback/stall/rank', (call) =>
    ranked(counted(call).map(({ feedbackStallName }) => feedbackStallName)).map(({ name, num }) => ({
      stallName: name,
      feedbackNum: num,
    })),
  )
}

/** Complaints, advice and praise of diners, and what the store makes of them. */
export default function feedback(api: Api) {
  api.get('/complain/log/shopId', (call) => {
    const { complaintCategory } = call.query
    return paged(complaintCategory ? ofCategory(complaintCategory, wanted(call)) : wanted(call), call.query)
  })
  api.get('/feedback/risk/feedbackRiskList', ({ world, query }) => {
    const late = waitingFeedback(world).filter((log) => log.overtimeStatus && fits(log, query, 'replyStatus'))
    return paged(
      // The home tab doesn't count these, so none of them is a serious risk or a warning.
      late.map((log) => ({ ...log, eventGrade: 1 })),
      query,
    )
  })
  api.get('/complain/log/shop/log/info', ({ world, query }) => find(world, query.logId))
  api.get('/complain/log/complaint/num', (call) => {
    const { complaintCate } = call.query
    const logs = wanted(call)
    return { complaintCount: complaintCate ? ofCategory(complaintCate, logs).length : logs.length }
  })
  api.get('/complain/log/advice/num', (call) => {
    // Advice has no types.
    const logs = wanted({ ...call, query: { ...call.query, feedbackId: '' } })
    return { adviceCount: ofCategory(ADVICE, logs).length }
  })

  api.post('/complain/log/handle', (call) => answer(call, false))
  api.post('/complain/log/handle/ask', (call) => answer(call, true))
  api.post('/complain/log/advice/handle', ({ world, account, query }) => {
    const log = find(world, query.logId)
    if (log.handleStatus) refuse('该反馈已有人处理，请刷新后查看')
    Object.assign(log, {
      handleStatus: 1,
      replyStatus: 2,
      handleUser: account.nickName,
      handleUserName: account.roleName,
      handleTime: stamp(new Date()),
    })
    return done('已忽略')
  })
  api.post('/complain/log/isPublicize', ({ world, query }) => {
    const log = find(world, query.logId)
    if (!log.handleStatus) refuse('该反馈还未处理，不能公示')
    log.isPublicize = Number(query.isPublicize)
    return done(log.isPublicize ? '公示成功' : '已取消公示')
  })
  addFigures(api)
}
