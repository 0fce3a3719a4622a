import { isSame } from '@/services/codes'
import { isAlike } from '@/ui/forms/alike'
import type { RectifyTopicReply } from './api'
import { openTable, openTopic, textOf, topicsOf, type RectifyTable, type RectifyTopic } from './topics'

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

/** Gives the tables the problems that the patrol has now, and keeps the store's answers. */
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

/** What the store has answered to a problem. */
export type Answer = Pick<
  RectifyTopic,
  'isRectify' | 'rectifiedRemarks' | 'rectifiedImgs' | 'rectifiedThumbs'
>

/** Answers by the ids of their problems. */
export type Answers = Map<string, Answer>

/** The answers as they are now. */
export const answersOf = (tables: Pick<RectifyTable, 'children'>[]): Answers =>
  new Map(
    topicsOf(tables).map(
      ({ tableTopicId, isRectify, rectifiedRemarks, rectifiedImgs, rectifiedThumbs }): [string, Answer] => [
        String(tableTopicId),
        { isRectify, rectifiedRemarks, rectifiedImgs, rectifiedThumbs },
      ],
    ),
  )

/** Joins an answer that two phones have changed since `before`. Where both have changed the same, `mine` counts. */
export function joinAnswer(before: Answer, mine: Answer, theirs: Answer): Answer {
  const rectifiedImgs = [
    ...theirs.rectifiedImgs.filter(
      (key) => mine.rectifiedImgs.includes(key) || !before.rectifiedImgs.includes(key),
    ),
    ...mine.rectifiedImgs.filter((key) => ![...before.rectifiedImgs, ...theirs.rectifiedImgs].includes(key)),
  ]
  const thumbs = new Map(
    [theirs, mine].flatMap((one) => one.rectifiedImgs.map((key, i) => [key, one.rectifiedThumbs[i]])),
  )
  // Without its last photo a problem is open again, unless the other phone has sent one.
  const isMine = mine.isRectify !== before.isRectify && (mine.isRectify || !rectifiedImgs.length)
  return {
    isRectify: isMine ? mine.isRectify : theirs.isRectify,
    rectifiedRemarks: (mine.rectifiedRemarks === before.rectifiedRemarks ? theirs : mine).rectifiedRemarks,
    rectifiedImgs,
    rectifiedThumbs: rectifiedImgs.map((key) => thumbs.get(key) ?? ''),
  }
}

/**
 * Joins the answers that the tables show with those in the draft, problem by problem. `before` has the answers as the
 * draft held them when this phone last read or stored it, `unheard` what it has sent since without an answer: that may
 * have arrived. `asked` has the problems that there are now, where the draft may still hold some that were solved.
 */
export function joinAnswers(
  tables: RectifyTable[],
  stored: RectifyTable[],
  before: Answers,
  unheard: Answers[] = [],
  asked?: Set<string>,
) {
  const ownOf = (id: string, theirs: Answer) =>
    unheard.map((answers) => answers.get(id)).find((own) => own && isAlike({ ...theirs, ...own }, theirs))
  for (const { tableId, children } of stored) {
    const table = tables.find((one) => isSame(one.tableId, tableId))
    const shown = byId(table?.children ?? [])
    for (const theirs of children) {
      const id = String(theirs.tableTopicId)
      const topic = shown.get(id)
      if (topic)
        Object.assign(topic, joinAnswer(ownOf(id, theirs) ?? before.get(id) ?? theirs, topic, theirs))
      // This problem is on a page that wasn't loaded yet.
      else if ((theirs.isRectify || theirs.rectifiedRemarks) && (!asked || asked.has(id)))
        table?.children.push(theirs)
    }
  }
}

/** Problems with a new remark of the reviewer need another answer: they begin again as the back end has them. */
export function takeReturned(tables: RectifyTable[], now: CurrentTable[]) {
  const current = byId(now.flatMap(({ topics }) => topics))
  for (const table of tables)
    table.children = table.children.map((topic) => {
      const found = current.get(String(topic.tableTopicId))
      const isReturned = found && (found.verifiedRemarks ?? '') !== (topic.verifiedRemarks ?? '')
      return isReturned ? openTopic(found) : topic
    })
  return tables
}
