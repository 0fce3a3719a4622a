/*
 * Answers two statistics requests over patrols of many shops. Both routes first run find, which
 * narrows the shops by structure and name, takes their patrols of the asked check type and then
 * applies the test that isAsked builds. One route counts shops, users and patrols, the other
 * groups the problem topics by card. Nothing is stored here.
 */
import type { Api, Call } from '../api.ts'
import { isProblem } from '../store/patrols.ts'
import { shopsOf } from '../store/shops.ts'
import { isAsked, patrolsOfKind } from './inspections.ts'
import { shopsBelow } from './organisation.ts'

/** The patrols that a query asks for. */
function find({ world, query }: Call) {
  const shops = shopsBelow(world, query.structureId).filter(({ shopName }) =>
    shopName.includes(query.shopName ?? ''),
  )
  const counts = isAsked(query, query.deptId)
  return patrolsOfKind(world, query.checkType, shops).filter(({ userName, gradeEndTime }) =>
    counts(userName, gradeEndTime),
  )
}

/**
 * Gives a percentage as text with at most two decimals. The unary plus drops trailing zeros: 1 of
 * 3 is 33.33%, 1 of 8 is 12.5%. A whole of zero gives 0% instead of dividing.
 */
const share = (part: number, whole: number) => `${whole ? +((part / whole) * 100).toFixed(2) : 0}%`
const cards = { normal: '1', yellow: '2', red: '3', blue: '4' }

/** How many patrols there were, and what they found. */
export default function patrolStatistics(api: Api) {
  api.get('/data/statistics/check/detail', (call) => {
    const patrols = find(call)
    const shopNum = new Set(patrols.map(({ shopId }) => shopId)).size
    return {
      shopNum,
      userNum: new Set(patrols.map(({ userName }) => userName)).size,
      checkNum: patrols.length,
      percent: share(shopNum, shopsOf(call.world).length),
    }
  })
  api.get('/data/statistics/check/important', (call) => {
    const problems = find(call).flatMap(({ topics }) => topics.filter(isProblem))
    // Without problems, the reply has no counts.
    if (!problems.length) return {}
    const counts = Object.entries(cards).flatMap(([name, card]) => {
      const found = problems.filter(({ topicType }) => topicType === card)
      return [
        [`${name}Num`, found.length],
        [`${name}DistinctNum`, new Set(found.map(({ tableTopicId }) => tableTopicId)).size],
        [`${name}Percent`, share(found.length, problems.length)],
      ]
    })
    return { ...Object.fromEntries(counts), total: problems.length }
  })
}
