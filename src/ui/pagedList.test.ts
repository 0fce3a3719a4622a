/*
 * Drives the paged list with replies the tests hold back, so its rows and state can be looked at
 * between a question and its answer. A helper notes the queries in the order they were asked, each
 * with a function that settles its promise; a test calls the list, answers by index and compares.
 * The index counts calls of `load`, so one fetch more or less shifts those after it. The last two
 * tests use loads that settle by themselves.
 */
import { expect, test, vi } from 'vitest'
import { CallFailed, type Reply } from '@/services/http'
import { usePagedList, type PageReply, type PageRequest } from './pagedList'

type Query = PageRequest & { day: string }

/** A list whose replies come when the test says so. */
function listWithOpenReplies(day = () => 'Monday') {
  const asked: {
    query: Query
    answer: (code: number, records?: string[], pages?: number) => Promise<void>
  }[] = []
  // The promise's executor runs at once, and the list calls `load` before it first waits, so an
  // entry is in `asked` as soon as `reload()` or `more()` returns.
  const load = vi.fn(
    (query: Query) =>
      new Promise<Reply<PageReply<string>>>((resolve) =>
        asked.push({
          query,
          // With 3 pages by default, a good reply to page 1 or 2 leaves the list at "more".
          async answer(code, records = [], pages = 3) {
            resolve({ code, data: { records, pages } })
            // The timer fires after the pending promise callbacks, so the list has dealt with the
            // reply when `answer` returns.
            await new Promise((done) => setTimeout(done))
          },
        }),
      ),
  )
  const list = usePagedList({ load, filter: () => ({ day: day() }) })
  return { list, asked, load }
}

test('pages are added one after another until the last', async () => {
  const { list, asked } = listWithOpenReplies()
  expect(list.starting).toBe(true)
  list.reload()
  // Of 2 pages, 1 < 2 gives "more"; after the second, 2 < 2 is false and gives "end", where
  // `more()` asks nothing.
  await asked[0].answer(200, ['a'], 2)
  expect(list.state).toBe('more')
  list.more()
  await asked[1].answer(200, ['b'], 2)
  expect([list.rows, list.state]).toEqual([['a', 'b'], 'end'])
  list.more()
  expect(asked.map(({ query }) => query.current)).toEqual([1, 2])
})

test('only one fetch runs at a time', async () => {
  const { list, asked, load } = listWithOpenReplies()
  list.reload()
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
  // The second `reload()` raised the question's number to 2, so this reply, still holding 1, is
  // dropped before its code is looked at.
  await asked[0].answer(500)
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
  // The page number moves only with a good reply: it stayed 1 after the refusal, so 1 + 1 is asked
  // for again.
  expect(asked.map(({ query }) => query.current)).toEqual([1, 2, 2])
  expect(list.rows).toEqual(['a', 'b'])
})

test('further pages use the filter of the first', async () => {
  let day = 'Monday'
  const { list, asked } = listWithOpenReplies(() => day)
  list.reload()
  await asked[0].answer(200, ['a'])
  // The filter is read by `reload()` and `refresh()` only; `more()` sends the one kept from then.
  day = 'Tuesday'
  list.more()
  expect(asked[1].query.day).toBe('Monday')
})

test('after a failed refresh the first page is asked for again, and its rows take the place of the old', async () => {
  const { list, asked } = listWithOpenReplies()
  list.reload()
  await asked[0].answer(200, ['old'])
  list.refresh()
  await asked[1].answer(500)
  expect([list.rows, list.stale]).toEqual([['old'], true])
  list.more()
  await asked[2].answer(200, ['new'])
  expect(asked[2].query.current).toBe(1)
  expect([list.rows, list.stale]).toEqual([['new'], false])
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
  list.refresh()
  // Index 2, as the question for Tuesday holds index 1 and stays unanswered.
  await asked[2].answer(500)
  expect(list.rows).toEqual(['of Monday'])
  day = 'Tuesday'
  list.refresh()
  await asked[3].answer(500)
  expect([list.rows, list.state]).toEqual([[], 'failed'])
})

test('a failed call leaves the list ready to ask again; a fault in the code is not hidden', async () => {
  const fail = (error: Error) =>
    usePagedList({ load: (): Promise<Reply<PageReply<string>>> => Promise.reject(error) })
  const offline = fail(new CallFailed())
  await offline.reload()
  expect(offline.state).toBe('failed')
  await expect(fail(new TypeError('Oops')).reload()).rejects.toThrow('Oops')
})

// One row of a total of 2 gives "more", one of 1 gives "end". Null data counts as no rows and 0
// pages, so 1 < 0 is false and the list ends.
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
