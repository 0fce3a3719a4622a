import { isSame } from '@/services/codes'
import { parseJson } from '@/services/json'
import type { Choice } from '@/ui/forms/choices'
import type { DailyTopic } from './api'

export const FAILED = 2
export const LEFT_OUT = 3
export const answers: (Choice<number> & { serious?: boolean })[] = [
  { text: '合格', value: 1 },
  { text: '不合格', value: FAILED, serious: true },
  { text: '合理缺项', value: LEFT_OUT },
]

type Figures = Record<string, number | string | undefined>

/** A topic while somebody judges it. */
export interface TopicEntry extends Omit<DailyTopic, 'questionInfo'> {
  status: number
  problemRemakes: string
  measure: string
  /** The explanation, or what will be done about it, is missing. */
  error: boolean
  measureError: boolean
  questionInfo: Figures | ''
}

export interface TopicGroup<Topic> {
  topicType: DailyTopic['topicType']
  topicTitle: string
  topics: (Topic & { index: number })[]
}

/** Topics of a kind stand together, numbered as they were served; the kinds follow their numbers. */
export function groupTopics<Topic extends Pick<DailyTopic, 'topicType' | 'topicTypeName'>>(topics: Topic[]) {
  const groups: TopicGroup<Topic>[] = []
  topics.forEach((topic, i) => {
    const { topicType, topicTypeName: topicTitle } = topic
    let group = groups.find((one) => isSame(one.topicType, topicType))
    if (!group) groups.push((group = { topicType, topicTitle, topics: [] }))
    group.topics.push({ ...topic, index: i + 1 })
  })
  const place = ({ topicType }: TopicGroup<Topic>) =>
    /^\d+$/.test(String(topicType)) ? Number(topicType) : Infinity
  return groups.sort((one, other) => place(one) - place(other) || 0)
}

/** All topics in the order in which they are shown. */
export const topicsOf = <Topic>(groups: TopicGroup<Topic>[]) => groups.flatMap(({ topics }) => topics)

/** What the back end has found out about a topic, in words. */
export function summaryOf({ isConfigure, questionInfo }: Pick<TopicEntry, 'isConfigure' | 'questionInfo'>) {
  if (!questionInfo) return ''
  const figure = (name: string) => questionInfo[name] ?? '-'
  switch (Number(isConfigure)) {
    case 1:
      return `设备数：${figure('onlineTotal')}/${figure('deviceTotal')}；离线率：${figure('offlineRate')}%`
    case 2:
      return `供货商：${figure('supplierTotal')}家；营业执照异常：${figure('businessAbnormal')}家；经营许可证异常：${figure('licenseAbnormal')}家`
    case 3:
      return `从业人员：${figure('staffCnt')}人；信息缺失：${figure('notHasFaceCnt')}人；健康证异常：${figure('healthAbnormalCnt')}人`
    default:
      return ''
  }
}

/** A topic of a saved report, to be judged on. */
export const savedEntry = (topic: DailyTopic): TopicEntry => ({
  ...topic,
  status: Number(topic.status) || 0,
  problemRemakes: topic.problemRemakes ?? '',
  measure: topic.measure ?? '',
  error: false,
  measureError: false,
  questionInfo: parseJson<Figures | ''>(topic.questionInfo, ''),
})

/** A topic of a new report. Where the back end's judgement doesn't count, the user begins from nothing. */
export function newEntry(topic: DailyTopic, judged: boolean): TopicEntry {
  const entry = savedEntry({
    ...topic,
    status: judged ? topic.status : 0,
    problemRemakes: '',
    measure: '',
  })
  return entry.status === FAILED ? { ...entry, problemRemakes: summaryOf(entry) } : entry
}

/** Marks what failed topics don't explain, and tells whether there is any. */
export function markUnexplained(topics: TopicEntry[]) {
  for (const topic of topics) {
    topic.error = topic.status === FAILED && !topic.problemRemakes
    topic.measureError = topic.status === FAILED && !topic.measure
  }
  return topics.some(({ error, measureError }) => error || measureError)
}
