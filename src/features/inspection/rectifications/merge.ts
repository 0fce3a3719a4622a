import { isSame } from '@/services/codes'
import type { RectifyTopicReply } from './api'
import { openTable, openTopic, restoreTopic, textOf, topicsOf, type RectifyTable } from './topics'

/** A check table with all the problems that it has now. */
export interface CurrentTable {
  tableId: number | string
  tableName: string
  topics: RectifyTopicReply[]
}

const byId = <Topic extends { tableTopicId: number | string }>(topics: Topic[]) =>
  new Map(topics.map((topic) => [String(topic.tableTopicId), topic]))

/** Whether the patrol was changed since the store began: other problems, or other demands. */
export function isChanged(tables: RectifyTable[], now: CurrentTable[]) {
  const shown = byId(topicsOf(tables))
  const current = now.flatMap(({ topics }) => topics)
  return (
    current.length !== shown.size ||
    current.some((topic) => {
      const before = shown.get(String(topic.tableTopicId))
      return (
        !before ||
        (before.remarks ?? '') !== (topic.remarks ?? '') ||
        textOf(before.remarksImgs) !== textOf(topic.remarksImgs)
      )
    })
  )
}

/** Brings the tables in line with the problems that there are now; what the store has answered stays. */
export function mergeProblems(tables: RectifyTable[], now: CurrentTable[]): RectifyTable[] {
  const shown = byId(topicsOf(tables))
  const current = byId(now.flatMap(({ topics }) => topics))
  const merged = tables.map((table) => ({
    ...table,
    hasMore: false,
    children: table.children.filter(({ tableTopicId }) => current.has(String(tableTopicId))),
  }))
  for (const topic of topicsOf(merged)) {
    const { remarks, remarksImgs, remarksThumbs, isRectify } = current.get(String(topic.tableTopicId))!
    Object.assign(topic, { remarks, remarksImgs, remarksThumbs, isCounted: isRectify ?? false })
  }
  for (const { tableId, tableName, topics } of now) {
    const added = topics.filter(({ tableTopicId }) => !shown.has(String(tableTopicId))).map(openTopic)
    const table = merged.find((one) => isSame(one.tableId, tableId))
    if (table) table.children.push(...added)
    else merged.push({ ...openTable({ tableId, tableName }), hasMore: false, children: added })
  }
  return merged.filter(({ children }) => children.length)
}

/**
 * Answers that were stored before join what the tables show. `anew` has the ids of the topics that were answered since:
 * there, the new words stand, and the photos of both.
 */
export function joinAnswers(tables: RectifyTable[], stored: RectifyTable[], anew: Set<string>) {
  for (const { tableId, children } of stored) {
    const table = tables.find((one) => isSame(one.tableId, tableId))
    const shown = byId(table?.children ?? [])
    for (const before of children.map(restoreTopic)) {
      const { tableTopicId, isRectify, isCounted, rectifiedRemarks, rectifiedImgs, rectifiedThumbs } = before
      const topic = shown.get(String(tableTopicId))
      if (!topic) {
        // It stands on a page that wasn't loaded yet.
        if (isRectify || rectifiedRemarks) table?.children.push(before)
      } else if (!anew.has(String(tableTopicId))) {
        Object.assign(topic, { isRectify, isCounted, rectifiedRemarks, rectifiedImgs, rectifiedThumbs })
      } else {
        topic.rectifiedRemarks ||= rectifiedRemarks
        rectifiedImgs.forEach((key, i) => {
          if (topic.rectifiedImgs.includes(key)) return
          topic.rectifiedImgs.push(key)
          topic.rectifiedThumbs.push(rectifiedThumbs[i] ?? '')
        })
        topic.isRectify ||= isRectify
      }
    }
  }
}
