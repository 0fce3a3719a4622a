import { getNewClientConfig } from '@/services/clientConfig'
import { isSame, isSet } from '@/services/codes'
import type { Reply } from '@/services/http'
import { noAnswer } from '@/services/http'
import { dayDetail, dayTopicList } from './api'
import { dailyNoRead, dailyRead } from './messageApi'
import { checkSign } from './signature'
import { groupTopics, newEntry, savedEntry, type TopicEntry, type TopicGroup } from './topics'

/** A report while somebody fills it in. */
export interface ReportForm {
  groups: TopicGroup<TopicEntry>[]
  checkPersonSign: string
  shopManagerSign: string
  /** The topics on which the back end's judgement stands; nothing where the user judges them all. */
  standing?: TopicEntry['topicId'][]
}

const ANSWER_MODE = 7

/** Whether the back end judges what it can compare with its own data. */
async function isJudged() {
  const reply = await getNewClientConfig(ANSWER_MODE).catch(noAnswer)
  return reply?.code === 200 && isSame(reply.data?.[0]?.configValue ?? 1, 1)
}

// Without its topics no report can be filled in: sent like that, it would pass for a day that was checked.
export async function newReport(shopId: number): Promise<Reply<Partial<ReportForm> | null>> {
  const [reply, judged] = await Promise.all([dayTopicList(shopId), isJudged()])
  if (!reply.data?.length) return { ...reply, data: null }
  const topics = reply.data.map((topic) => newEntry(topic, judged))
  // What the back end should have judged and hasn't is left to the user; else nobody could submit the report.
  const standing = topics.filter(({ isConfigure, status }) => isSet(isConfigure) && status)
  return {
    ...reply,
    data: {
      groups: groupTopics(topics),
      checkPersonSign: checkSign.read(),
      standing: judged ? standing.map(({ topicId }) => topicId) : undefined,
    },
  }
}

export async function savedReport(id: string): Promise<Reply<Partial<ReportForm> | null>> {
  const reply = await dayDetail(id)
  const { topics, checkPersonSign } = reply.data ?? {}
  if (!topics?.length) return { ...reply, data: null }
  return { ...reply, data: { groups: groupTopics(topics.map(savedEntry)), checkPersonSign } }
}

/** With its report submitted, the store needs no reminder of it. */
export async function dropReminder(shopId: number) {
  const { data } = await dailyNoRead(shopId)
  if (data) await dailyRead(data.shopMessageId)
}
