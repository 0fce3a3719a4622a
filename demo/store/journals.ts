import type { World } from '../api.ts'
import { chance } from '../chance.ts'
import { daysAgo, hoursAgo, stamp, timeOf } from '../days.ts'
import { blank, templates, type Question, type Template } from './journalTemplates.ts'
import { allShops } from './shops.ts'

/** When a template has to be submitted. */
const rule = (logRuleId: number, templateId: number, createTime: string, times: object) => ({
  logRuleId,
  logRuleName: `${templates.find(({ id }) => id === templateId)!.title}提交规则`,
  templateId,
  createTime,
  createBy: '周敏',
  userName: '周敏',
  userPost: '督导',
  userDept: '食品安全部',
  submitPeriodType: 1,
  submitBeginPeriod: '1,2,3,4,5,6,7',
  submitBeginTime: 6,
  submitEndPeriod: '1,2,3,4,5,6,7',
  submitEndTime: 20,
  ...times,
})
export type Rule = ReturnType<typeof rule>

export const rulesOf = (world: World) =>
  world.company.keep('journal rules', () => [
    rule(61, 31, stamp(daysAgo(100, 9)), {}),
    rule(62, 32, stamp(daysAgo(80, 9)), { submitBeginTime: 0 }),
    // From Monday to Wednesday of the following week.
    rule(63, 33, stamp(daysAgo(100, 10)), {
      submitPeriodType: 2,
      submitBeginPeriod: '1',
      submitBeginTime: 8,
      submitEndPeriod: '13',
    }),
    rule(64, 34, stamp(daysAgo(130, 10)), {
      submitPeriodType: 3,
      submitBeginPeriod: '31',
      submitBeginTime: 8,
      submitEndPeriod: '5',
    }),
  ])

export interface Period {
  begin: Date
  /** Until then a journal is in time. */
  end: Date
  /** When the following period begins. */
  next: Date
}

/** The period that a day opens; that of a month stands at its first day. */
function periodOn(rule: Rule, day: Date) {
  const [year, month, date] = [day.getFullYear(), day.getMonth(), day.getDate()]
  const [first, last] = [Number(rule.submitBeginPeriod), Number(rule.submitEndPeriod)]
  const begin = (on: number) => new Date(year, month, on, rule.submitBeginTime)
  const end = (on: number, months = 0) => new Date(year, month + months, on, rule.submitEndTime)
  const weekday = day.getDay() || 7

  if (rule.submitPeriodType === 1)
    return rule.submitBeginPeriod.includes(String(weekday)) && { begin: begin(date), end: end(date) }
  if (rule.submitPeriodType === 2) {
    // 11 to 17 are the days of the following week.
    const lastDay = last > 10 ? last - 3 : last < first ? last + 7 : last
    return weekday === first && { begin: begin(date), end: end(date + lastDay - first) }
  }
  // The 31st of a shorter month is the 1st of the next one.
  return date === 1 && { begin: begin(first), end: end(last, last < first ? 1 : 0) }
}

/** A rule's periods, from the one in which it was made to the present one. */
export function periodsOf(rule: Rule): Period[] {
  const made = timeOf(rule.createTime)
  const days = Math.round((Date.now() - made.getTime()) / 86_400_000)
  const all = Array.from({ length: days + 100 }, (_, i) => periodOn(rule, daysAgo(days + 50 - i)))
  const periods = all.filter((period) => !!period)
  return periods
    .slice(0, -1)
    .map((period, i) => ({ ...period, next: periods[i + 1].begin }))
    .filter(({ begin, next }) => next > made && begin.getTime() <= Date.now())
}

/** A submitted journal. */
export interface Journal {
  logRecordId: number
  templateId: number
  logRecordName: string
  shopId: number
  createTime: string
  createBy: string
  userPost: string
  needVerify: number
  /** 0 awaits its review, 1 passed, 2 failed. */
  verifyStatus: number
  verifyUserName: string
  verifyTime: string
  verifyRemark: string
  /** What was submitted; else the usual answers. */
  logContent?: string
}

const writers = [
  ['陈慧', '店长'],
  ['李建平', '档口领料员'],
  ['王秀兰', '普通员工'],
]
const managers = [
  '方志远',
  '邱红梅',
  '罗建华',
  '孔令芳',
  '石磊',
  '汤小燕',
  '卢国平',
  '洪丽',
  '邵军',
  '金晓东',
  '葛敏',
]

function makeJournal(
  { id, title, needVerify }: Template,
  shopId: number,
  time: Date,
): Omit<Journal, 'logRecordId'> {
  const luck = chance(id, shopId, time.getDate(), time.getMonth())
  const reviewed = needVerify && time < daysAgo(1)
  const failed = reviewed && luck < 0.2
  const [createBy, userPost] = shopId === 1 ? writers[Math.floor(luck * 3)] : [managers[shopId - 2], '店长']
  return {
    templateId: id,
    logRecordName: title,
    shopId,
    createTime: stamp(time),
    createBy,
    userPost,
    needVerify,
    verifyStatus: failed ? 2 : reviewed ? 1 : 0,
    verifyUserName: reviewed ? '周敏' : '',
    verifyTime: reviewed ? stamp(new Date(time.getTime() + 3.4 * 3_600_000)) : '',
    verifyRemark: failed ? '照片拍得太远，看不清台面和地面，请按标准图片重新拍摄。' : '',
  }
}

/**
 * When a store submitted in a period: mostly in time, sometimes late or not at all. Once the next period has begun, a
 * journal counts for that one, and nothing can be late for this one.
 */
function timeIn({ begin, end, next }: Period, luck: number) {
  const last = end < next ? end : next
  if (luck < (last < next ? 0.06 : 0.14)) return undefined
  const [from, to, part] = luck < 0.14 ? [last, next, luck / 0.14] : [begin, last, luck]
  return new Date(from.getTime() + (to.getTime() - from.getTime()) * part)
}

/** What all stores have submitted, the newest first. */
export const journalsOf = (world: World): Journal[] =>
  world.company.keep('journals', () => {
    const submitted = rulesOf(world).flatMap((rule) =>
      periodsOf(rule).flatMap((period) =>
        allShops(world).map(({ shopId }) => ({
          rule,
          shopId,
          time: timeIn(period, chance(rule.logRuleId, shopId, period.begin.getTime() / 3_600_000)),
          isOver: period.next.getTime() <= Date.now(),
        })),
      ),
    )
    const template = (id: number) => templates.find((one) => one.id === id)!
    const journals = [
      ...submitted
        // The first store still has to submit its journals of the current periods.
        .filter(({ time, shopId, isOver }) => time && time < new Date() && (isOver || shopId > 1))
        .map(({ rule, shopId, time }) => makeJournal(template(rule.templateId), shopId, time!)),
      // But it has submitted one journal today.
      makeJournal(template(32), 1, new Date(Math.max(hoursAgo(0.4).getTime(), daysAgo(0).getTime()))),
      { ...makeJournal(template(35), 1, daysAgo(150, 10, 12)), createBy: '陈慧', userPost: '店长' },
    ]
    return journals
      .sort((one, other) => one.createTime.localeCompare(other.createTime))
      .map((journal, i) => ({ logRecordId: i + 1, ...journal }))
      .reverse()
  })

/** Some journals hold lists of keys, some pictures have no thumbnail, and results come as numbers or as text. */
function fillIn({ item, usual }: Question, { logRecordId, verifyStatus }: Journal, place: number) {
  const count = item.id === 2 ? Number(usual) : item.id === 7 ? 1 : 0
  const keys = Array.from({ length: count }, (_, i) => `/demo/room/现场照片${place + 1}-${i + 1}.svg`)
  const thumbs = keys.map((key, i) => ((logRecordId + i) % 5 ? key : ''))
  const failed = verifyStatus === 2 && place === logRecordId % 3
  const result = failed ? 2 : 1
  return {
    ...item,
    ...(verifyStatus && { verifiedStatus: logRecordId % 2 ? result : String(result), verifyRemark: '' }),
    data: {
      ...item.data,
      text: item.id === 2 ? (logRecordId % 3 ? '' : '台面已复查。') : usual,
      ...(count && {
        imageList: logRecordId % 4 ? keys.join(',') : keys,
        imageThumbList: logRecordId % 4 ? thumbs.join(',') : thumbs,
      }),
    },
  }
}

/** The filled template as JSON text. */
export function contentOf(journal: Journal) {
  if (journal.logContent) return journal.logContent
  const template = templates.find(({ id }) => id === journal.templateId)!
  const component = template.questions.map((question, place) => fillIn(question, journal, place))
  return JSON.stringify({ ...blank(template), component })
}

/** The rules under which a store has still to submit in the present period. */
export const dueRules = (world: World, shopId: string | number) =>
  rulesOf(world).filter((rule) => {
    const begin = stamp(periodsOf(rule).at(-1)!.begin)
    return !journalsOf(world).some(
      (journal) =>
        journal.templateId === rule.templateId &&
        String(journal.shopId) === String(shopId) &&
        journal.createTime >= begin,
    )
  })
