import { keysInPlace, type Keys } from '@/services/files'
import type { RectifyRecord, RectifyTopicReply } from './api'

/** A problem while the store works on it. */
export interface RectifyTopic extends Omit<RectifyTopicReply, 'rectifiedImgs' | 'rectifiedThumbs'> {
  rectifiedRemarks: string
  rectifiedImgs: string[]
  /** In the order of the photos; an empty text for one without. */
  rectifiedThumbs: string[]
  /** The store has answered it. */
  isRectify: boolean
  /** The back end counts it among the finished ones already. */
  isCounted?: boolean
}

/** A check table with its problems, as far as they were loaded. */
export interface RectifyTable {
  tableId: number | string
  tableName: string
  /** The text of its tab. */
  tableNameSlice: string
  children: RectifyTopic[]
  /** The next page. */
  current: number
  hasMore: boolean
  /** How many problems it has, and the last page read, as the back end says. */
  total?: number
  currentPage?: number
}

export const textOf = (keys: Keys) => keysInPlace(keys).join(',')

/** Drafts hold topics, too, and some versions of the app kept lists where others kept text. */
export const restoreTopic = (topic: RectifyTopicReply | RectifyTopic): RectifyTopic => ({
  ...topic,
  remarksImgs: textOf(topic.remarksImgs),
  remarksThumbs: textOf(topic.remarksThumbs),
  rectifiedRemarks: topic.rectifiedRemarks ?? '',
  rectifiedImgs: keysInPlace(topic.rectifiedImgs),
  rectifiedThumbs: keysInPlace(topic.rectifiedThumbs),
  isRectify: topic.isRectify ?? false,
})

/** The tables of a draft. */
export const restoreTables = (tables: RectifyTable[]): RectifyTable[] =>
  tables.map((table) => ({ ...table, children: table.children.map(restoreTopic) }))

/** A topic as the back end sends it. */
export const openTopic = (topic: RectifyTopicReply): RectifyTopic => ({
  ...restoreTopic(topic),
  isCounted: topic.isRectify ?? false,
})

export const openTable = (table: Pick<RectifyTable, 'tableId' | 'tableName'>): RectifyTable => ({
  tableId: table.tableId,
  tableName: table.tableName,
  tableNameSlice: `${(table.tableName ?? '').slice(0, 3)}...`,
  children: [],
  current: 1,
  hasMore: true,
})

/** The table as drafts keep it: other versions of the app draw its footer from there. */
export const storedTable = (table: RectifyTable) => ({
  ...table,
  status: table.hasMore ? 'loadmore' : 'nomore',
  loadText: { loadmore: '点击或上拉加载更多', loading: '正在加载中', nomore: '没有更多数据了' },
})

/** The topic as the back end takes it. */
export const closeTopic = (topic: RectifyTopic): RectifyTopicReply & { isCounted: undefined } => ({
  ...topic,
  rectifiedImgs: textOf(topic.rectifiedImgs),
  rectifiedThumbs: textOf(topic.rectifiedThumbs),
  verifiedRemarks: topic.verifiedRemarks ? null : topic.verifiedRemarks,
  isCounted: undefined,
})

export const topicsOf = (tables: Pick<RectifyTable, 'children'>[]) =>
  tables.flatMap(({ children }) => children)

/** The problems that were answered since the back end last counted. */
export const answeredSince = (tables: RectifyTable[]) =>
  topicsOf(tables).filter(({ isRectify, isCounted }) => isRectify && !isCounted)

/**
 * How many problems are finished: those that the back end has counted, and what was answered or taken back since. It may
 * leave out some that it calls answered, so there are never fewer than the tables show.
 */
export const finishedCount = (
  { finishedRectifiedCount }: RectifyRecord,
  tables: RectifyTable[],
  answered = answeredSince(tables),
) => {
  const topics = topicsOf(tables)
  const takenBack = topics.filter(({ isRectify, isCounted }) => isCounted && !isRectify)
  return Math.max(
    Number(finishedRectifiedCount ?? 0) + answered.length - takenBack.length,
    topics.filter(({ isRectify }) => isRectify).length,
  )
}

/** Whether the store can answer: not once the record is with its reviewer or closed. */
export const isOpen = ({ verifiedStatus }: RectifyRecord) =>
  verifiedStatus === '00' || verifiedStatus === '11'

/** What the store can do with a topic. */
export function answerText(record: RectifyRecord, topic: RectifyTopic) {
  if (!isOpen(record)) return ''
  if (topic.isRectify) return '已整改'
  return record.verifiedStatus === '11' && topic.rectifiedImgs.length ? '重新整改' : '去整改'
}
