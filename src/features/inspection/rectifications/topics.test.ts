/*
 * Checks the rules that keep a store's answers intact while the patrol, the reviewer or a second
 * phone changes the same record. Small builders make back-end replies and open them as the page
 * does; the tests then merge, join or count and look at the resulting topics. mergeProblems,
 * joinAnswers and takeReturned all write into the tables or topics they get, so each test builds
 * its own.
 */
import { expect, test } from 'vitest'
import { smallPicture } from '@/features/inspection/patrol/rules'
import { answersOf, isChanged, joinAnswers, mergeProblems, takeReturned } from './merge'
import { answerText, closeTopic, finishedCount, openTable, openTopic } from './topics'

const topic = (tableTopicId: number, more = {}) => ({
  tableTopicId,
  tableTopicName: `第${tableTopicId}项`,
  ...more,
})
const problems = (tableId: number, ...topics: ReturnType<typeof topic>[]) => ({
  tableId,
  tableName: `第${tableId}张检查表`,
  topics,
})
const shown = (...tables: ReturnType<typeof problems>[]) =>
  tables.map((table) => ({ ...openTable(table), children: table.topics.map(openTopic) }))
/**
 * Reduces each table to its id followed by the ids of its problems, so that one comparison covers
 * both membership and order.
 */
const outline = (tables: ReturnType<typeof shown>) =>
  tables.map(({ tableId, children }) => [tableId, ...children.map(({ tableTopicId }) => tableTopicId)])

// An empty remark equals a missing one, as the first case shows; otherwise a mere difference in
// how the back end writes "nothing" would count as a change.
test.each([
  ['nothing new', [problems(1, topic(11, { remarks: '' }))], false],
  ['another demand', [problems(1, topic(11, { remarks: '请重做' }))], true],
  ['another photo', [problems(1, topic(11, { remarksImgs: '/a.jpeg' }))], true],
  ['a further problem', [problems(1, topic(11), topic(12))], true],
  ['another problem', [problems(1, topic(12))], true],
  ['no problem', [], true],
])('a patrol with %s counts as changed: %s', (_, now, changed) => {
  expect(isChanged(shown(problems(1, topic(11))), now)).toBe(changed)
})

test('new problems join their tables, solved ones go, and answers stay', () => {
  const tables = shown(problems(1, topic(11), topic(12)), problems(2, topic(21)), problems(3))
  Object.assign(tables[0].children[1], { isRectify: true, rectifiedImgs: ['/done.jpeg'] })

  const merged = mergeProblems(tables, [
    problems(4, topic(41), topic(42)),
    problems(1, topic(13), topic(12, { remarks: '请补拍' })),
    problems(3, topic(31)),
  ])
  // Shown tables keep their places and new problems go to the end, so 13 follows 12 although the
  // patrol lists it first. Table 2 has lost its only problem and disappears, while the unknown
  // table 4 is appended.
  expect(outline(merged)).toEqual([
    [1, 12, 13],
    [3, 31],
    [4, 41, 42],
  ])
  expect(merged[0].children[0]).toMatchObject({
    remarks: '请补拍',
    isRectify: true,
    rectifiedImgs: ['/done.jpeg'],
  })
  expect(merged.some(({ hasMore }) => hasMore)).toBe(false)
  // An empty result is what tells the page that the record has no problems left.
  expect(mergeProblems(tables, [])).toEqual([])
})

// In "11", photos without isRectify are those of a returned answer, hence the wording for doing it
// again; without photos it reads as a first answer. Once the store can't answer, no text is
// offered.
test.each([
  ['00', { isRectify: true }, '已整改'],
  ['00', { rectifiedImgs: '/a.jpeg' }, '去整改'],
  ['11', { isRectify: true, rectifiedImgs: '/a.jpeg' }, '已整改'],
  ['11', { rectifiedImgs: '/a.jpeg' }, '重新整改'],
  ['11', {}, '去整改'],
  ['10', { isRectify: true }, ''],
  ['21', {}, ''],
])('in state %s a topic with %o offers "%s"', (verifiedStatus, answer, text) => {
  expect(answerText({ verifiedStatus }, openTopic(topic(1, answer)))).toBe(text)
})

test('photos are lists while the store works and text for the back end, with their thumbnails beside them', () => {
  // The empty first thumbnail must keep its place, since thumbnails belong to photos by position;
  // the first photo is then shown by its own key.
  const open = openTopic(
    topic(1, {
      rectifiedImgs: '/a.jpeg,/b.jpeg',
      rectifiedThumbs: ',/b_thumb.jpeg',
      verifiedRemarks: '<p>重拍</p>',
    }),
  )
  expect(open.rectifiedThumbs).toEqual(['', '/b_thumb.jpeg'])
  expect(open.rectifiedImgs.map((key) => smallPicture(key, open.rectifiedThumbs))).toEqual([
    '/a.jpeg',
    '/b_thumb.jpeg',
  ])
  expect(closeTopic(open)).toMatchObject({
    rectifiedImgs: '/a.jpeg,/b.jpeg',
    rectifiedThumbs: ',/b_thumb.jpeg',
    verifiedRemarks: null,
  })
})

test('finished problems count once: those of the back end, and what was answered or taken back since', () => {
  const record = { finishedRectifiedCount: 1, gradeProblemCount: 3 }
  const tables = shown(problems(1, topic(11, { isRectify: true }), topic(12), topic(13)))
  const [done, next] = tables[0].children
  // Problem 11 came as answered and is already in the back end's 1, so it must not be counted
  // again.
  expect(finishedCount(record, tables)).toBe(1)
  next.isRectify = true
  expect(finishedCount(record, tables)).toBe(2)
  done.isRectify = false
  expect(finishedCount(record, tables)).toBe(1)
  done.isRectify = true
  // With a back-end count of 0, the two answered problems in the tables still make 2.
  expect(finishedCount({ ...record, finishedRectifiedCount: 0 }, tables)).toBe(2)
})

/**
 * Every version is of problem 11, and it counts as answered when it has photos, unless told
 * otherwise.
 */
const answered = (remarks: string, images = '', isRectify = !!images) =>
  topic(11, { isRectify, rectifiedRemarks: remarks, rectifiedImgs: images })

// Each case gives the answer before, mine and theirs, then the expected remark, photos and
// isRectify. When both have sent photos, theirs come first: "/a" and "/c" stay, then my new "/b"
// follows. A photo that was there before and is missing on one side is gone; if that leaves none,
// the problem is open again, but a new "/b" from the other phone keeps it answered.
test.each([
  ['only the other phone has answered', answered(''), answered(''), answered('晚', '/b'), '晚', ['/b'], true],
  ['only this phone has answered', answered(''), answered('早', '/a'), answered(''), '早', ['/a'], true],
  [
    'both have sent photos',
    answered('早', '/a'),
    answered('早', '/a,/b'),
    answered('晚', '/a,/c'),
    '晚',
    ['/a', '/c', '/b'],
    true,
  ],
  ['both have written', answered('早'), answered('这里'), answered('那里'), '这里', [], false],
  [
    'one has taken a photo away',
    answered('', '/a,/b'),
    answered('', '/b'),
    answered('晚', '/a,/b'),
    '晚',
    ['/b'],
    true,
  ],
  ['one has taken the last photo away', answered('', '/a'), answered(''), answered('', '/a'), '', [], false],
  [
    'one has replaced the last photo',
    answered('', '/a'),
    answered(''),
    answered('', '/a,/b'),
    '',
    ['/b'],
    true,
  ],
])('%s: nothing is lost', (_, before, mine, theirs, text, images, isRectify) => {
  const tables = shown(problems(1, mine))
  joinAnswers(tables, shown(problems(1, theirs)), answersOf(shown(problems(1, before))))
  const [{ rectifiedRemarks, rectifiedImgs, ...joined }] = tables[0].children
  expect([rectifiedRemarks, rectifiedImgs, joined.isRectify]).toEqual([text, images, isRectify])
})

test('what this phone has sent without an answer is known to it once it has arrived', () => {
  const [none, sent] = [answered(''), answered('早', '/a')].map((one) => shown(problems(1, one)))
  const tables = shown(problems(1, answered('')))
  // The store has cleared an answer whose sending got no reply. Compared with `none`, the stored
  // "/a" would look like another phone's work and come back; the last argument identifies it as
  // this phone's own, so the clearing wins.
  joinAnswers(tables, sent, answersOf(none), [answersOf(sent)])
  expect(tables[0].children[0]).toMatchObject({ rectifiedRemarks: '', rectifiedImgs: [], isRectify: false })
})

test('an answer to a problem that wasn’t loaded yet joins its table; that of a solved one goes', () => {
  const tables = shown(problems(1, topic(12)))
  // Problem 11 goes into table 1 behind 12. Table 2 isn't shown, so its answer has nowhere to go
  // and is dropped.
  joinAnswers(tables, shown(problems(1, answered('早', '/a')), problems(2, answered('早', '/a'))), new Map())
  expect(outline(tables)).toEqual([[1, 12, 11]])
})

test('what the reviewer has returned since wants a new answer', () => {
  const tables = shown(problems(1, answered('早', '/a'), topic(12, { rectifiedRemarks: '早' })))
  // Only 11 has a new reviewer's remark, so it is opened afresh with the back end's "/old" instead
  // of "/a". For 12 the remark is missing on both sides, which counts as equal, and its written
  // answer stays.
  const now = [problems(1, topic(11, { verifiedRemarks: '请重拍', rectifiedImgs: '/old' }), topic(12))]
  const [returned, other] = takeReturned(tables, now)[0].children
  expect(returned).toMatchObject({ verifiedRemarks: '请重拍', isRectify: false, rectifiedImgs: ['/old'] })
  expect(other.rectifiedRemarks).toBe('早')
})
