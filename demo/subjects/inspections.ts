import type { Api } from '../api.ts'
import { chance } from '../chance.ts'
import { dayOf, daysAgo, isBetween } from '../days.ts'
import { drawIcon } from '../icons.ts'
import { pictures } from '../pictures.ts'
import type { Dept } from '../store/staff.ts'
import { inspectors } from './organisation.ts'

/** Who inspects stores, and where they belong. */
const staff = `
周敏 1111
杨帆 1111
许国强 1112
买买提·阿不都热合曼 1112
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
export function inspectorsOf(deptId: string) {
  const dept = find(inspectors, deptId)
  const depts = dept ? within(dept) : []
  return staff.filter((person) => depts.includes(person.dept))
}

/** The inspections of a kind that somebody made on a day so many days ago. */
const made = (person: number, type: number, ago: number) =>
  Math.max(0, Math.floor(chance(person, type, ago) * 10) - 7)

/** How the work of those who inspect stores was carried out. */
export default function inspections(api: Api) {
  api.get('/data/statistics/work/app/overview', ({ query }) => {
    const asked = inspectorsOf(query.deptIds).filter(({ name }) => name.includes(query.userName ?? ''))
    const days = Array.from({ length: 90 }, (_, ago) => ago).filter((ago) =>
      isBetween(dayOf(daysAgo(ago)), query.beginTime, query.endTime),
    )
    const counts = asked.map((person) =>
      days.reduce((sum, ago) => sum + made(staff.indexOf(person), Number(query.type), ago), 0),
    )
    const busy = counts.filter(Boolean).length
    return {
      totalUser: asked.length,
      checkedNum: counts.reduce((sum, count) => sum + count, 0),
      userPercent: asked.length ? `${+((busy / asked.length) * 100).toFixed(2)}%` : '',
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
