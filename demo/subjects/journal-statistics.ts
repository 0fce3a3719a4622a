import { byId, paged, refuse, type Api, type Call, type World } from '../api.ts'
import { dayOf, stamp } from '../days.ts'
import { journalsOf, periodsOf, rulesOf, type Period, type Rule } from '../store/journals.ts'
import { regionOf, shopsBelow } from './organisation.ts'

interface Times {
  begin: string
  end: string
  next: string
}

/** What stores submitted under a rule in a period, in time or late, and which of them didn't. */
function countPeriod(world: World, rule: Rule, { begin, end, next }: Times, structureId?: string) {
  const shops = shopsBelow(world, structureId)
  const journals = journalsOf(world).filter(
    ({ templateId, shopId, createTime }) =>
      templateId === rule.templateId &&
      createTime >= begin &&
      createTime < next &&
      byId(shops, 'shopId', shopId),
  )
  const rows = journals.map(({ shopId, createBy, userPost, createTime }) => ({
    shopName: byId(shops, 'shopId', shopId)!.shopName,
    createBy,
    userPost,
    createTime,
    duplicated: journals.filter((other) => other.shopId === shopId).length > 1,
  }))
  return {
    inTime: rows.filter(({ createTime }) => createTime <= end),
    late: rows.filter(({ createTime }) => createTime > end),
    missing: shops
      .filter(({ shopId }) => !byId(journals, 'shopId', shopId))
      .map(({ shopId, shopName }) => ({ shopName, structureName: regionOf(world, shopId) })),
  }
}

/** A row of the lists: counts of 0 are left out. */
function describe(world: World, rule: Rule, { begin, end, next }: Period) {
  const times = { begin: stamp(begin), end: stamp(end), next: stamp(next) }
  const { inTime, late, missing } = countPeriod(world, rule, times)
  const days = [...new Set([begin, end].map((time) => dayOf(time).replaceAll('-', '.')))]
  return {
    ...rule,
    period: days.join('-'),
    normal: inTime.length,
    delay: late.length || undefined,
    undo: missing.length || undefined,
  }
}

const ruleOf = (world: World, id: unknown) =>
  byId(rulesOf(world), 'logRuleId', id) ?? refuse('提交规则不存在')

/** The period that the app has reckoned from its rule. */
function asked({ world, query }: Call) {
  const [begin, end, next] = [query.periodBeginTime, query.periodEndTime, query.nextBeginTime].map((time) =>
    time.replaceAll('.', '-'),
  )
  return countPeriod(world, ruleOf(world, query.logRuleId), { begin, end, next }, query.structureId)
}

/** Who submits journals in time, late or not at all. */
export default function journalStatistics(api: Api) {
  api.get('/logs/statistics/page', ({ world, query }) =>
    paged(
      rulesOf(world).map((rule) => describe(world, rule, periodsOf(rule).at(-1)!)),
      query,
    ),
  )
  api.get('/logs/statistics/history/page', ({ world, query }) => {
    const rule = ruleOf(world, query.ruleId)
    const page = paged(periodsOf(rule).slice(0, -1).reverse(), query)
    return { ...page, records: page.records.map((period) => describe(world, rule, period)) }
  })
  api.get('/logs/rule/app', ({ world, query }) => ruleOf(world, query.ruleId))
  api.get('/logs/statistics/record/page', (call) =>
    paged(asked(call)[call.query.tab === '2' ? 'late' : 'inTime'], call.query),
  )
  api.get('/logs/statistics/notsubmit/page', (call) => paged(asked(call).missing, call.query))
}
