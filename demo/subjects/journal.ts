import { byId, done, paged, refuse, type Api, type Call, type World } from '../api.ts'
import { daysAgo, isBetween, isInMonth, stamp } from '../days.ts'
import { contentOf, dueRules, journalsOf, rulesOf, type Journal } from '../store/journals.ts'
import { blank, templates } from '../store/journalTemplates.ts'
import { shopsOf } from '../store/shops.ts'
import { tell } from './notice.ts'

const opened = (world: World) => world.keep('journals read', () => new Set<number>())
const isRead = (world: World, { logRecordId, createTime }: Journal) =>
  opened(world).has(logRecordId) || createTime < stamp(daysAgo(3))
const isWaiting = ({ needVerify, verifyStatus }: Journal) => !!needVerify && !verifyStatus
/** Supervisors review. */
const mayReview = ({ account }: World, journal: Journal) => account.is_dudao === '1' && isWaiting(journal)

function describe(world: World, { logContent: _, ...journal }: Journal) {
  return {
    ...journal,
    userName: journal.createBy,
    isRead: Number(isRead(world, journal)),
    permissionFlag: mayReview(world, journal),
  }
}

/** Where a text is looked for, by the number of the search. */
const searched = ({ logRecordName, createBy, userPost }: Journal) => [
  `${logRecordName} ${createBy} ${userPost}`,
  logRecordName,
  createBy,
]

/** The journals that a query asks for. The older list asks for all of them with the tab of those that wait. */
function find({ world, query }: Call) {
  const { tab, verifyStatus, shopId, key, searchType = '1' } = query
  const inTab = (journal: Journal) =>
    tab === '4'
      ? mayReview(world, journal)
      : tab === '3'
        ? journal.verifyStatus > 0
        : tab !== '2' || !verifyStatus || isWaiting(journal)
  const shops = shopsOf(world).map((shop) => shop.shopId)
  return journalsOf(world).filter(
    (journal) =>
      inTab(journal) &&
      (shopId ? String(journal.shopId) === shopId : shops.includes(journal.shopId)) &&
      (!query.templateId || String(journal.templateId) === query.templateId) &&
      isBetween(journal.createTime, query.beginTime, query.endTime) &&
      (query.onlyUnread !== 'true' || !isRead(world, journal)) &&
      (!key || searched(journal)[Number(searchType) - 1].includes(key)),
  )
}

const row = ({ id, title }: (typeof templates)[number]) => ({ logTemplateId: id, logTemplateTitle: title })
const templateOf = (id: unknown) => byId(templates, 'id', id) ?? refuse('日志模板不存在')
const hasRule = (world: World, templateId: unknown) => !!byId(rulesOf(world), 'templateId', templateId)
const withPeriod = (world: World, id: number) => ({
  ...row(templateOf(id)),
  periodType: byId(rulesOf(world), 'templateId', id)?.submitPeriodType,
})

/** Self-check journals: their templates, who submits them, and how they are reviewed. */
export default function journal(api: Api) {
  api.get('/logs/template/need', ({ world }) =>
    dueRules(world, world.shopId).map(({ templateId }) => withPeriod(world, templateId)),
  )
  api.get('/logs/template/option', () => templates.map(row))
  // For a user without journals, the back end sends null.
  api.get('/logs/record/last', ({ world, account }) => {
    const own = journalsOf(world).filter(({ createBy }) => createBy === account.nickName)
    const ids = [...new Set(own.map(({ templateId }) => templateId))]
    return ids.length ? ids.slice(0, 6).map((id) => withPeriod(world, id)) : null
  })
  api.get('/logs/template/precheck', ({ world, query }) => hasRule(world, query.temId))
  api.get('/logs/template', ({ query }) => {
    const template = templateOf(query.templateId)
    const imgUploadType = 'cameraOnly' in template ? '1' : 0
    return { logTemplate: JSON.stringify(blank(template)), imgUploadType }
  })

  api.post('/logs/record/add', ({ world, account, body }) => {
    const { id, title, needVerify } = templateOf(body.logTemplateId)
    if (!hasRule(world, id)) refuse('该模板的提交规则已停用，无法提交', 5001)
    if (!shopsOf(world).some(({ shopId }) => shopId === Number(body.shopId))) refuse('请先选择门店', 5000)
    const { component } = JSON.parse(body.logContent) as ReturnType<typeof blank>
    // Older versions of the app don't know the seventh kind.
    const empty = component.findIndex(({ id, data }) => data.required && ![2, 7].includes(id) && !data.text)
    if (empty >= 0) refuse(`第${empty + 1}项为必填项，请补充后重新提交`, 5000)
    const journals = journalsOf(world)
    journals.unshift({
      logRecordId: journals.length + 1,
      templateId: id,
      logRecordName: title,
      shopId: Number(body.shopId),
      createTime: stamp(new Date()),
      createBy: account.nickName,
      userPost: account.roleName,
      needVerify,
      verifyStatus: 0,
      verifyUserName: '',
      verifyTime: '',
      verifyRemark: '',
      logContent: body.logContent,
    })
    return done('提交成功')
  })

  api.get('/logs/record/app/page', (call) =>
    paged(
      find(call).map((journal) => describe(call.world, journal)),
      call.query,
    ),
  )
  api.get(
    '/logs/record/app/num',
    (call) => find(call).filter(({ createTime }) => isInMonth(createTime, call.query.yearMonth)).length,
  )
  api.get('/logs/record', ({ world, query }) => {
    const found = byId(journalsOf(world), 'logRecordId', query.recordId) ?? refuse('日志不存在或已被删除')
    opened(world).add(found.logRecordId)
    return { ...describe(world, found), logContent: contentOf(found) }
  })
  api.post('/logs/record/approval', ({ world, account, body }) => {
    const found = byId(journalsOf(world), 'logRecordId', body.logRecordId) ?? refuse('日志不存在或已被删除')
    if (!mayReview(world, found)) refuse('该记录已审核')
    Object.assign(found, {
      verifyStatus: Number(body.flag),
      verifyRemark: body.verifyRemark ?? '',
      verifyUserName: account.nickName,
      verifyTime: stamp(new Date()),
      logContent: body.logContent,
    })
    const result = found.verifyStatus === 1 ? '审核通过' : '退回，请查看原因并重新提交'
    tell(world.at(found.shopId), {
      ...{ messageType: 1, routerType: '7', messageTitle: '自检日志已审核', reader: found.createBy },
      messageContent: `《${found.logRecordName}》已由${account.nickName}${result}。`,
      variables: { recordId: found.logRecordId },
    })
  })
}
