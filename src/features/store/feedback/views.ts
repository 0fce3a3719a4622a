import { isSame } from '@/services/codes'
import type { FeedbackLog } from './api'
import { ADVICE, COMPLAINT, isSentOnline, PRAISE, sourceOf } from './rules'

type FactName = 'target' | 'phone' | 'person' | 'source' | 'time'

/** What the pages of complaints, advice and praise do differently. From one to the next, each may show any kind. */
export interface DetailView {
  title: string
  /** The facts in their order, by their labels. */
  facts: (category: FeedbackLog['complaintCategory']) => Record<string, FactName>
  /** Ready-made replies for each category. */
  templates: Record<string, string[]>
  placeholder?: string
  /** Warns of feedback that has waited too long. */
  warns?: boolean
  /** Replies are reviewed, and all of them are shown; else there is one. */
  reviewed?: boolean
}

export const complaintReplies = ['感谢您的反馈，我们尽快处理', '好的，我们马上核实', '非常抱歉，我们马上改进']
export const praiseReplies = (first: string) => [
  first,
  '好评暖心，我们会更好！',
  '美味得到认可，我们倍感荣幸',
]
const templates = {
  [COMPLAINT]: complaintReplies,
  [ADVICE]: ['感谢您的建议，我们后续改进', '感谢您的认可，我们会持续优化菜品', '感谢您的认可，欢迎多多品尝'],
}

export const complaintView: DetailView = {
  title: '问题反馈详情',
  facts(category) {
    const tip = isSame(category, COMPLAINT) ? '反馈' : '建议'
    return {
      反馈对象: 'target',
      联系方式: 'phone',
      [`${tip}人`]: 'person',
      反馈方式: 'source',
      [`${tip}时间`]: 'time',
    }
  },
  templates,
  warns: true,
  reviewed: true,
}

export const adviceView: DetailView = {
  title: '建议详情',
  facts: () => ({
    建议对象: 'target',
    联系方式: 'phone',
    建议人: 'person',
    反馈方式: 'source',
    建议时间: 'time',
  }),
  templates,
}

export const praiseView: DetailView = {
  title: '就餐好评详情',
  facts(category) {
    const tip = isSame(category, COMPLAINT) ? '反馈' : isSame(category, ADVICE) ? '建议' : '好评'
    return {
      '好评对象：': 'target',
      [`${tip}人：`]: 'person',
      '联系方式：': 'phone',
      '反馈方式：': 'source',
      [`${tip}时间：`]: 'time',
    }
  },
  templates: { [PRAISE]: praiseReplies('感谢您的认可，欢迎常来') },
  placeholder: '点击输入回复内容',
  warns: true,
}

/** What the feedback is about: a stall, or what the diner calls it. */
function targetOf({ feedbackStallName: stall, complaintTarget: target }: FeedbackLog) {
  return stall === '其他' && target ? `${stall}-${target}` : stall || target
}

export function factsOf(log: FeedbackLog, { facts }: DetailView) {
  const values: Record<FactName, string | undefined> = {
    target: targetOf(log),
    phone: log.complaintPhone,
    person: log.complaintUserName,
    source: sourceOf(log),
    time: log.complaintTime,
  }
  return Object.entries(facts(log.complaintCategory))
    .filter(([, name]) => name !== 'phone' || isSentOnline(log))
    .map(([label, name]) => ({ label, value: values[name] || '-' }))
}
