/*
 * Drives a paged list through its first load, further pages, re-reading, filters, failures and
 * rows that move between pages. The earlier tests hold replies open and answer them by hand, so
 * that they can look at the list while a fetch is under way and let replies overtake each other.
 * The later ones use small back ends in memory, whose stored rows change between two calls, and
 * check which rows the list ends up with and which pages it asked for.
 */
import { expect, test, vi } from 'vitest'
import { CallFailed, type PageReply, type PageRequest, type Reply } from '@/services/http'
import { usePagedList } from './pagedList'

type Query = PageRequest & { day: string }

/** A list whose replies come when the test says so. */
function listWithOpenReplies(day = () => 'Monday') {
  // One entry for each call of `load`, in the order of the calls: `asked[1]` is the second fetch,
  // whichever is answered first.
  const asked: {
    query: Query
    answer: (code: number, records?: string[], pages?: number) => Promise<void>
  }[] = []
  const load = vi.fn(
    (query: Query) =>
      new Promise<Reply<PageReply<string>>>((resolve) =>
        asked.push({
          query,
          // The promise's callbacks run after `resolve` has returned. Waiting for a timer lets
          // them finish, and lets the list start a following fetch, before the test looks at it.
          async answer(code, records = [], pages = 3) {
            resolve({ code, data: { records, pages } })
            await new Promise((done) => setTimeout(done))
          },
        }),
      ),
  )
  // The filter calls `day()` anew whenever the list asks for it, so a test changes the filter by
  // assigning its own variable.
  const list = usePagedList({ load, filter: () => ({ day: day() }) })
  return { list, asked, load }
}

test('pages are added one after another until the last', async () => {
  const { list, asked } = listWithOpenReplies()
  expect(list.starting).toBe(true)
  list.reload()
  await asked[0].answer(200, ['a'], 2)
  expect(list.state).toBe('more')
  list.more()
  await asked[1].answer(200, ['b'], 2)
  expect([list.rows, list.state]).toEqual([['a', 'b'], 'end'])
  // At the end, `more()` asks for nothing: the pages asked for are still 1 and 2.
  list.more()
  expect(asked.map(({ query }) => query.current)).toEqual([1, 2])
})

test('only one fetch runs at a time', async () => {
  const { list, asked, load } = listWithOpenReplies()
  list.reload()
  // Dropped, because the first page is still on its way. Of the two calls below, one fetches page
  // 2 and the other is dropped too, which makes two fetches in all.
  list.more()
  expect(load).toHaveBeenCalledTimes(1)
  await asked[0].answer(200, ['a'])
  list.more()
  list.more()
  expect(load).toHaveBeenCalledTimes(2)
})

test('a reply to an overtaken question is dropped, whenever it comes', async () => {
  let day = 'Monday'
  const { list, asked } = listWithOpenReplies(() => day)
  list.reload()
  day = 'Tuesday'
  list.reload()
  await asked[0].answer(500)
  // The refusal belongs to Monday's question. If it counted, the list would show a failure while
  // Tuesday's reply is still awaited.
  expect(list.state).toBe('loading')
  await asked[1].answer(200, ['of Tuesday'])
  await asked[0].answer(200, ['of Monday'])
  expect([list.rows, list.state]).toEqual([['of Tuesday'], 'more'])
})

test('a refused further page keeps the rows and is asked for again', async () => {
  const { list, asked } = listWithOpenReplies()
  list.reload()
  await asked[0].answer(200, ['a'])
  list.more()
  await asked[1].answer(500)
  expect([list.rows, list.state]).toEqual([['a'], 'failed'])
  list.more()
  await asked[2].answer(200, ['b'])
  // The page number doesn't advance on a refusal: page 2 is asked for twice, and page 3 not at
  // all.
  expect(asked.map(({ query }) => query.current)).toEqual([1, 2, 2])
  expect(list.rows).toEqual(['a', 'b'])
})

test('further pages use the filter of the first', async () => {
  let day = 'Monday'
  const { list, asked } = listWithOpenReplies(() => day)
  list.reload()
  await asked[0].answer(200, ['a'])
  day = 'Tuesday'
  list.more()
  // Pages of two filters in one list would leave gaps or repeat rows, so a changed filter waits
  // for the next reading from the first page.
  expect(asked[1].query.day).toBe('Monday')
})

test('read anew, a list keeps its length: its pages come one after another, and their rows together', async () => {
  const { list, asked } = listWithOpenReplies()
  list.reload()
  await asked[0].answer(200, ['a', 'b'])
  list.more()
  await asked[1].answer(200, ['c', 'd'])

  // Two pages are loaded, so two are read again. The old rows stay until both have come; swapping
  // them after the first would shorten the list for a moment.
  list.refresh()
  await asked[2].answer(200, ['b', 'c'])
  expect([list.rows.join(''), list.stale, list.renewing]).toEqual(['abcd', false, true])
  await asked[3].answer(500)
  expect([list.rows.join(''), list.state, list.renewing]).toEqual(['abcd', 'failed', false])

  // After a failed renewal, `more()` starts the renewal over at page 1 instead of going on to page
  // 3. The page that had already come is asked for again as well.
  list.more()
  await asked[4].answer(200, ['b', 'c'])
  await asked[5].answer(200, ['d', 'e'])
  expect([list.rows.join(''), list.state]).toEqual(['bcde', 'more'])
  const pages = [1, 2, 1, 2, 1, 2].map((current) => ({ day: 'Monday', current, size: 10 }))
  expect(asked.map(({ query }) => query)).toEqual(pages)
})

test('a list that has become shorter ends where the back end says', async () => {
  const { list, asked } = listWithOpenReplies()
  list.reload()
  await asked[0].answer(200, ['a'], 2)
  list.more()
  await asked[1].answer(200, ['b'], 2)
  list.refresh()
  await asked[2].answer(200, ['a'], 1)
  // The first page now says that it is the only one, so page 2 isn't read again: three fetches,
  // not four.
  expect([list.rows, list.state, asked.length]).toEqual([['a'], 'end', 3])
})

test('rows of one filter go when another filter is refused, and stay when it was taken back', async () => {
  let day = 'Monday'
  const { list, asked } = listWithOpenReplies(() => day)
  list.reload()
  await asked[0].answer(200, ['of Monday'])
  day = 'Tuesday'
  list.refresh()
  expect(list.rows).toEqual(['of Monday'])
  day = 'Monday'
  // Tuesday's fetch is still open here and is never answered. With the filter back on Monday, the
  // rows fit the question again, and a refusal leaves them.
  list.refresh()
  await asked[2].answer(500)
  expect(list.rows).toEqual(['of Monday'])
  day = 'Tuesday'
  list.refresh()
  await asked[3].answer(500)
  // Now the refused question is Tuesday's, and Monday's rows would be a wrong answer to it.
  expect([list.rows, list.state]).toEqual([[], 'failed'])
})

test('a failed call leaves the list ready to ask again; a fault in the code is not hidden', async () => {
  const fail = (error: Error) =>
    usePagedList({ load: (): Promise<Reply<PageReply<string>>> => Promise.reject(error) })
  const offline = fail(new CallFailed())
  await offline.reload()
  expect(offline.state).toBe('failed')
  // Only the failed call becomes a state of the list; another error rejects the promise of
  // `reload()`.
  await expect(fail(new TypeError('Oops')).reload()).rejects.toThrow('Oops')
})

// `end` chooses how the list knows its last page: by `total`, one row of two leaves more to fetch;
// by `emptyPage`, any row does. A reply without data ends the list.
test.each([
  { end: 'total', data: { records: ['a'], total: 2 }, state: 'more' },
  { end: 'total', data: { records: ['a'], total: 1 }, state: 'end' },
  { end: 'emptyPage', data: { records: ['a'] }, state: 'more' },
  { end: 'emptyPage', data: { records: [] }, state: 'end' },
  { end: 'pages', data: null, state: 'end' },
] as const)('the end by $end: $data gives "$state"', async ({ end, data, state }) => {
  const list = usePagedList({
    end,
    load: async () => ({ code: 200, data: data as PageReply<string> | null }),
  })
  await list.reload()
  expect(list.state).toBe(state)
})

test('rows that come without an id are all shown, on every page', async () => {
  const list = usePagedList({
    keyOf: ({ id }) => id,
    load: async ({ current }: PageRequest) => {
      // '', 0 and '0' count as no id. Taken as keys, the equal ones would be dropped as repeats,
      // and three rows a page would become fewer.
      const records = ['', 0, '0'].map((id) => ({ id, name: `${current}${id}` }))
      return { code: 200, data: { records, pages: 2 } }
    },
  })
  await list.reload()
  await list.more()
  expect(list.rows.map(({ name }) => name)).toEqual(['1', '10', '10', '2', '20', '20'])
})

/** Problems of a back end that lists only the open ones, three a page. */
function openProblems() {
  const open = ['a', 'b', 'c', 'd', 'e', 'f', 'g', 'h'].map((id) => ({ id, answered: false }))
  const asked: object[] = []
  const list = usePagedList({
    keyOf: ({ id }) => id,
    size: 3,
    // Gets the last row loaded and the number of pages last reported, and adds its result to the
    // query of a further page; the first page goes without it.
    after: ({ id }, pages) => ({ last: id, pages }),
    load: async ({ current, size, ...rest }: PageRequest & { last?: string; pages?: number }) => {
      asked.push({ current, ...rest })
      // Copies, so each reading brings new objects, and a row can be recognised by its key but not
      // by identity.
      const records = open.slice((current - 1) * size!, current * size!).map((row) => ({ ...row }))
      return { code: 200, data: { records, pages: Math.ceil(open.length / size!) } }
    },
  })
  function answer(id: string) {
    open.splice(
      open.findIndex((row) => row.id === id),
      1,
    )
    list.replace({ id, answered: true })
  }
  const ids = () => list.rows.map(({ id }) => id).join('')
  return { list, answer, ids, asked }
}

test('rows that leave the list of the back end stay in their place, and none behind them is skipped', async () => {
  const { list, answer, ids, asked } = openProblems()
  await list.reload()
  await list.more()
  answer('b')
  answer('c')
  expect(list.rows[1]).toEqual({ id: 'b', answered: true })
  // Four of the six loaded rows are still open (a, d, e, f), so the next one is on page 2, not 3.
  // That page is now f, g, h; f is known already and isn't added twice.
  await list.more()
  expect([ids(), list.state]).toEqual(['abcdefgh', 'end'])
  expect(asked).toEqual([
    { current: 1 },
    { current: 2, last: 'c', pages: 3 },
    { current: 2, last: 'f', pages: 3 },
  ])
  answer('unknown')
  expect(ids()).toBe('abcdefgh')
})

test('a page of which every row has left is asked for again', async () => {
  const { list, answer, ids } = openProblems()
  await list.reload()
  for (const id of ['a', 'b', 'c']) answer(id)
  // With a, b and c gone, d, e and f have moved up to page 1. Asking for page 2 would skip them.
  await list.more()
  expect(ids()).toBe('abcdef')
  await list.more()
  expect([ids(), list.state]).toEqual(['abcdefgh', 'end'])
})

test('a pick stays while its list is read anew, until its row is gone; further rows clear it', async () => {
  const { list, answer } = openProblems()
  await list.reload()
  list.picked = list.rows[1]
  await list.refresh()
  // The row is a new object after the refresh, so the pick has to move to it by its key.
  expect(list.picked).toBe(list.rows[1])
  answer('b')
  await list.refresh()
  expect(list.picked).toBeUndefined()
  list.picked = list.rows[0]
  await list.more()
  expect(list.picked).toBeUndefined()
})

const ends = ['pages', 'total', 'emptyPage'] as const

test.each(ends)('new rows at the top keep none of the old ones from being reached: by %s', async (end) => {
  const stored = Array.from({ length: 12 }, (_, i) => ({ id: i + 1 }))
  const list = usePagedList({
    end,
    size: 3,
    keyOf: ({ id }) => id,
    async load({ current }: PageRequest) {
      const records = stored.slice((current - 1) * 3, current * 3)
      return { code: 200, data: { records, pages: Math.ceil(stored.length / 3), total: stored.length } }
    },
  })
  await list.reload()
  await list.more()
  // Six new rows push the old ones back by two pages: pages 3 and 4 now bring 1 to 6 again, and 7
  // comes on page 5. A page without a new row must not end the list here.
  stored.unshift(...Array.from({ length: 6 }, (_, i) => ({ id: 100 + i })))
  while (list.state === 'more') await list.more()
  expect(list.rows.map(({ id }) => id)).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12])
})

test.each(ends)('a back end that sends the same page for ever is asked no further: by %s', async (end) => {
  const asked: number[] = []
  const list = usePagedList({
    end,
    size: 1,
    keyOf: ({ id }) => id,
    async load({ current }: PageRequest) {
      asked.push(current)
      return { code: 200, data: { records: [{ id: 1 }], pages: 9, total: 9 } }
    },
  })
  await list.reload()
  // The bound of 9 ends the loop even if the list would go on asking. Pages 2 and 3 bring nothing
  // new, and the list then ends although 9 pages are reported.
  while (list.state === 'more' && asked.length < 9) await list.more()
  expect([asked, list.state]).toEqual([[1, 2, 3], 'end'])
})
