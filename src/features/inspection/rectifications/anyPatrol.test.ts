/*
 * Runs 500 random cases to check that a store's answers survive a patrol that changes under them.
 * Each case answers some problems, stores the tables as a draft, restores them, merges in a second
 * patrol and joins the draft again. At the end the tables must match the second patrol, and what
 * is sent must still hold the answers to the problems that remain.
 */
import fc from 'fast-check'
import { expect, test } from 'vitest'
import type { RectifyTopicReply } from './api'
import { answersOf, isChanged, joinAnswers, mergeProblems, type CurrentTable } from './merge'
import { closeTopic, openTable, openTopic, restoreTables, storedTable, topicsOf } from './topics'

const TABLES = 3
const demand = fc.record({
  remarks: fc.constantFrom(undefined, '', '请重做'),
  remarksImgs: fc.constantFrom(undefined, '', '/a.jpeg,/b.jpeg'),
})
/** A patrol's problems: the same number is the same problem, perhaps with other demands later. */
const patrol = fc.uniqueArray(fc.tuple(fc.nat(11), demand), { selector: ([id]) => id }).map((problems) =>
  Array.from({ length: TABLES }, (_, tableId): CurrentTable => {
    // The table follows from the id: problem 7 sits in table 1 in both patrols, so a problem can
    // come or go but not move.
    const topics = problems
      .filter(([id]) => id % TABLES === tableId)
      .map(([id, more]): RectifyTopicReply => ({ tableTopicId: id, tableTopicName: `第${id}项`, ...more }))
    return { tableId, tableName: `第${tableId}张检查表`, topics }
  }),
)
const answers = fc.array(
  fc.record({
    id: fc.nat(11),
    text: fc.constantFrom('', '已更换,已清洗'),
    photos: fc.array(fc.nat(99), { maxLength: 3 }),
  }),
)

test('whatever a supervisor changes, answers stand in the draft, and what is shown can be submitted', () => {
  fc.assert(
    fc.property(patrol, answers, patrol, (before, given, now) => {
      const tables = before.map((table) => ({ ...openTable(table), children: table.topics.map(openTopic) }))
      // Taken before the answers, so that the join sees them as changes of this phone. The loop
      // below assigns new arrays, which leaves this snapshot as it was.
      const known = answersOf(tables)
      for (const { id, text, photos } of given)
        for (const topic of topicsOf(tables).filter(({ tableTopicId }) => tableTopicId === id))
          Object.assign(topic, {
            isRectify: true,
            rectifiedRemarks: text,
            rectifiedImgs: photos.map((photo) => `/${photo}.jpeg`),
            rectifiedThumbs: photos.map(() => ''),
          })

      // Kept as text because mergeProblems writes the new demands into the topics it is given,
      // while the join needs a separate copy of the draft.
      const stored = JSON.stringify(tables.map(storedTable))
      const open = restoreTables(JSON.parse(stored))
      expect(answersOf(open)).toEqual(answersOf(tables))

      const merged = mergeProblems(open, now)
      // Without this set the join could bring back answered problems that the second patrol has
      // dropped, and isChanged would then be true.
      const asked = new Set(topicsOf(merged).map(({ tableTopicId }) => String(tableTopicId)))
      joinAnswers(merged, restoreTables(JSON.parse(stored)), known, [], asked)
      expect(isChanged(merged, now)).toBe(false)
      const sent = topicsOf(merged).map(closeTopic)
      for (const [id, { isRectify, rectifiedRemarks, rectifiedImgs }] of answersOf(tables))
        if (asked.has(id))
          expect(sent).toContainEqual(
            expect.objectContaining({
              tableTopicId: Number(id),
              isRectify,
              rectifiedRemarks,
              rectifiedImgs: rectifiedImgs.join(),
            }),
          )
    }),
    { numRuns: 500 },
  )
})
