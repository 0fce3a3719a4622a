import type { Api, Call, World } from '../api.ts'
import { isBetween } from '../days.ts'
import { drawIcon } from '../icons.ts'
import { pictures } from '../pictures.ts'
import { patrolsOf } from '../store/patrols.ts'
import { shopsOf } from '../store/shops.ts'
import type { Dept } from '../store/staff.ts'
import { inspectors } from './organisation.ts'
import { papersOf } from './patrol-spot-checks.ts'

/** Who inspects stores, and where they belong. */
const staff = `
周敏 1111
杨帆 1111
许国强 1112
买买提江 1112
何静 112
沈立 112
高云 120
罗平 120
曹阳 130`
  .trim()
  .split('\n')
  .map((line) => {
    const [name, dept] = line.split(' ')
    return { name, dept: Number(dept) }
  })

const within = (dept: Dept): number[] => [dept.id, ...(dept.children ?? []).flatMap(within)]
const find = (depts: Dept[], id: string): Dept | undefined =>
  depts.flatMap((dept) => [dept, ...(dept.children ?? [])]).find((dept) => String(dept.id) === id) ??
  depts.map((dept) => dept.children && find(dept.children, id)).find(Boolean)

/** Those who belong to a department or to one below it. */
function inspectorsOf(deptId: string) {
  const dept = find(inspectors, deptId)
  const depts = dept ? within(dept) : []
  return staff.filter((person) => depts.includes(person.dept)).map(({ name }) => name)
}

const VIDEO = '4'
const PAPER = '6'

/** The patrols of a kind in some stores, each with its store. */
export const patrolsOfKind = (world: World, kind: string, shops = shopsOf(world)) =>
  shops.flatMap(({ shopId }) =>
    patrolsOf(world.at(shopId))
      .filter(({ checkWay, checkType }) => (checkWay === 20 ? VIDEO : String(checkType)) === kind)
      .map((patrol) => ({ ...patrol, shopId })),
  )

/** Who made the inspections of a kind, and when. */
const inspectionsOf = (world: World, kind: string) =>
  kind === PAPER
    ? shopsOf(world)
        .flatMap(({ shopId }) => papersOf(world.at(shopId)))
        .map(({ createBy, createTime }) => ({ name: createBy, time: createTime }))
    : patrolsOfKind(world, kind).map(({ userName, gradeEndTime }) => ({ name: userName, time: gradeEndTime }))

/** Tells whether the work of an inspector at a time is asked for. */
export function isAsked(query: Call['query'], deptId: string) {
  const names = inspectorsOf(deptId)
  // People without a department are counted for all of them.
  const isOfDept = (name: string) => deptId === String(inspectors[0].id) || names.includes(name)
  return (name: string, time: string) =>
    isOfDept(name) && name.includes(query.userName ?? '') && isBetween(time, query.beginTime, query.endTime)
}

/** How the work of those who inspect stores was carried out. */
export default function inspections(api: Api) {
  api.get('/data/statistics/work/app/overview', ({ world, query }) => {
    const counts = isAsked(query, query.deptIds)
    const made = inspectionsOf(world, query.type).filter(({ name, time }) => counts(name, time))
    const busy = new Set(made.map(({ name }) => name))
    const known = inspectorsOf(query.deptIds).filter((name) => name.includes(query.userName ?? ''))
    const all = new Set([...known, ...busy])
    return {
      totalUser: all.size,
      checkedNum: made.length,
      userPercent: all.size ? `${+((busy.size / all.size) * 100).toFixed(2)}%` : '',
    }
  })

  const icons = {
    chouchaxundian: 'deep/walk',
    mendianzijian: 'fine/list-check',
    richangjiancha: 'warning/eye-check',
    shipinchoucha: 'violet/video',
  }
  for (const [name, icon] of Object.entries(icons)) {
    const bytes = new TextEncoder().encode(drawIcon(`/demo/icon/${icon}.svg`))
    pictures.save(`/demo/static/icons/${name}.png`, { bytes, type: 'image/svg+xml' })
  }
}
