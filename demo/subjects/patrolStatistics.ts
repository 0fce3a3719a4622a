/*
 * Answers two statistics requests from the patrols of a single store, the first that shopsOf
 * returns. Both routes go through find, which gives an empty list when the query's structure or
 * shop name leaves that store out. Otherwise it filters by kind, department, user and time. The
 * detail route then counts zeros, while the other replies with an empty object.
 */
import type { Api, Call } from '../api.ts'
import { isBetween } from '../days.ts'
import { isProblem, patrolsOf } from '../store/patrols.ts'
import { shopsOf } from '../store/shops.ts'
import { inspectorsOf } from './inspections.ts'
import { inspectors, shopsBelow } from './organisation.ts'

/**
 * Patrols with checkWay 20 are matched under this kind whatever their checkType is, so they don't
 * show up under their own type.
 */
const VIDEO = '4'

/** The patrols that a query asks for. They are those of the first store. */
function find({ world, query }: Call) {
  const [store] = shopsOf(world)
  // includes compares objects by identity, so shopsBelow has to return the very objects that
  // shopsOf returns, not copies.
  const isAsked = shopsBelow(world, query.structureId).includes(store)
  if (!isAsked || !store.shopName.includes(query.shopName ?? '')) return []
  // Whoever belongs to none of the departments is counted for all of them.
  const isOfDept = (name: string) =>
    query.deptId === String(inspectors[0].id) || inspectorsOf(query.deptId).some((one) => one.name === name)
  return patrolsOf(world).filter(
    ({ checkWay, checkType, userName, gradeEndTime }) =>
      (checkWay === 20 ? VIDEO : String(checkType)) === query.checkType &&
      isOfDept(userName) &&
      userName.includes(query.userName ?? '') &&
      isBetween(gradeEndTime, query.beginTime, query.endTime),
  )
}

/**
 * The plus turns 12.50 into 12.5, so 1 of 8 reads 12.5%. An empty whole gives 0%.
 */
const share = (part: number, whole: number) => `${whole ? +((part / whole) * 100).toFixed(2) : 0}%`
const cards = { normal: '1', yellow: '2', red: '3', blue: '4' }

/** How many patrols there were, and what they found. */
export default function patrolStatistics(api: Api) {
  api.get('/data/statistics/check/detail', (call) => {
    const patrols = find(call)
    // All patrols belong to one store, so the number of shops is 1 as soon as there is a patrol
    // and 0 otherwise.
    const shopNum = Math.min(patrols.length, 1)
    return {
      shopNum,
      userNum: new Set(patrols.map(({ userName }) => userName)).size,
      checkNum: patrols.length,
      percent: share(shopNum, shopsOf(call.world).length),
    }
  })
  api.get('/data/statistics/check/important', (call) => {
    const problems = find(call).flatMap(({ topics }) => topics.filter(isProblem))
    // Where nothing was found nothing is counted.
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
