/*
 * Checks how a step that the user takes makes an open page read its record and its list anew.
 * `openPage` puts a page on top and waits for its first readings, `change` has the mocked back end
 * agree, refuse or stay silent, and `take` runs such a call behind the guard of a button. Each
 * reading passes through `answer`, which logs it in `asked`. Tests set the shared flags after
 * opening their page, so that its first readings succeed; `beforeEach` puts them back.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { send } from '@/platform/http'
import { feedback, hideToast, mention, moveOn, showToast } from '@/services/feedback'
import { accepted, CallFailed, FAILURE, uRequest } from '@/services/http'
import { topPage, type OpenPage } from '@/services/navigation'
import { beginReading, pageKey } from '@/services/page'
import { useBusy } from './busy'
import { usePagedList } from './lists/pagedList'
import { useRecord } from './records/record'

// Vitest hoists this call above the imports, so the factory has to fetch `shallowRef` by itself.
vi.mock('@/services/navigation', async () => {
  const { shallowRef } = await import('vue')
  return { topPage: shallowRef() }
})
vi.mock('@/platform/http')
vi.mock('@/platform/storage', () => ({ readText: () => null, writeText: () => {}, removeText: () => {} }))
/**
 * Assigning through `Object.assign` still runs the setter of the ref, so whatever watches the top
 * page notices the change.
 */
const show = (page: OpenPage) => Object.assign(topPage, { value: page })

/**
 * A timer fires after the promise callbacks that are already pending, so replies that take just a
 * tick have arrived by then.
 */
const settle = () => new Promise((done) => setTimeout(done))

/** What the back end has; a page shows it as a record and as a list. */
let stored: string
/** A call that gets lost. */
let isOffline: boolean
/** Replies take longer than what the page does by itself. */
let isSlow: boolean
let isRefused: boolean
/** What the user has typed into the search box of the list. */
let word = ''
let asked: string[] = []
async function answer<Data>(what: string, data: () => Data) {
  asked.push(what)
  // Taken when the question is asked: a slow reply brings the old text even if `stored` changes on
  // its way. `isSlow` is looked at now as well, but `isOffline` and `isRefused` after the wait.
  const now = data()
  await (isSlow ? settle() : nextTick())
  if (isOffline) throw new CallFailed()
  return isRefused ? { code: 500, data: null } : { code: 200, data: now }
}

/** Opens a page on top. */
async function openPage() {
  const page = { key: Math.random(), renewals: new Set() } as Partial<OpenPage> as OpenPage
  show(page)
  // Gives `useRecord` and `usePagedList` the injected page without mounting a component.
  const shown = createApp({})
    .provide(pageKey, page)
    .runWithContext(() => ({
      record: useRecord(() => answer('record', () => stored)),
      list: usePagedList({
        // The search word becomes part of the log entry, so a reading with another filter shows up
        // as a different one. With two pages, `more()` has something to ask for.
        load: ({ word }) => answer(`list${word}`, () => ({ records: [stored], pages: 2 })),
        filter: () => ({ word }),
      }),
    }))
  shown.list.reload()
  await settle()
  asked = []
  return { page, ...shown }
}

/** A call that changes something: the back end answers with this code, or not at all. */
async function change(code?: number) {
  const answer = vi.mocked(send)
  if (code) answer.mockResolvedValueOnce({ status: 200, body: { code } })
  else answer.mockRejectedValueOnce(new Error('Offline'))
  accepted(await uRequest.post('/change'))
}
const agree = () => change(200)
const refuse = () => change(500)
const lose = () => change()
/**
 * Each step gets a guard of its own, so an earlier one can't block it. Failures are swallowed, as
 * the tests look at what the page does afterwards.
 */
const take = async (step: () => Promise<unknown>, opens = false) => {
  await useBusy({ opens })
    .once(step)
    .catch(() => {})
  await settle()
}

beforeEach(() => {
  stored = 'old'
  isOffline = isSlow = isRefused = false
  word = ''
  hideToast()
})

test.each([
  { step: 'agreed', run: agree, reads: [] },
  { step: 'refused', run: refuse, reads: ['record', 'list'] },
  { step: 'lost', run: lose, reads: ['record', 'list'] },
  { step: 'refused opening', run: refuse, opens: true, reads: [] },
  { step: 'lost opening', run: lose, opens: true, reads: [] },
])('after a step that was $step, the page reads anew: $reads', async ({ run, opens, reads }) => {
  await openPage()
  const reading = beginReading()
  await take(run, opens)
  await settle()
  expect(asked).toEqual(reads)
  // A step that merely opens something runs outside `asStep`, so a reading begun before it stays
  // valid. An agreed step overtakes that reading without putting it in doubt.
  expect([reading.isOvertaken(), reading.isInDoubt()]).toEqual([!opens, reads.length > 0])
})

test('readings that go on while a step is open, or are refused, set off no other ones', async () => {
  const { record, list } = await openPage()
  let end = () => {}
  const step = take(() => new Promise<void>((resolve) => (end = resolve)))
  await Promise.all([record.read(), list.refresh(), refuse()])
  await settle()
  expect(asked).toEqual(['record', 'list'])
  end()
  await step
})

test('what could not be read after a lost step is read after the next one, and then no more', async () => {
  const { record, list } = await openPage()
  isOffline = true
  await take(lose)
  expect([record.data, list.rows]).toEqual(['old', ['old']])
  isOffline = false
  stored = 'new'
  // An agreed step causes no readings by itself; these two make up for those that failed offline.
  await take(agree)
  expect([record.data, list.rows]).toEqual(['new', ['new']])
  asked = []
  await take(agree)
  expect(asked).toEqual([])
})

test('words that nobody has searched for yet leave the rows alone', async () => {
  await openPage()
  word = ' of fish'
  await take(refuse)
  // The word is typed but not searched for, so the log has "list" and not "list of fish".
  expect(asked).toEqual(['record', 'list'])
})

test('a record that was deleted goes from the screen; one that is refused stays', async () => {
  const { record } = await openPage()
  isRefused = true
  await take(refuse)
  expect([record.data, record.state]).toEqual(['old', 'failed'])
  isRefused = false
  // An empty text comes with code 200 and counts as a record that is gone, unlike the refusal
  // above, which leaves the old data standing.
  stored = ''
  await take(refuse)
  expect([record.data, record.state, record.reason]).toEqual([undefined, 'failed', '暂无数据'])
})

test('a step that gets lost while a further page is on its way has the whole list read anew', async () => {
  const { list } = await openPage()
  isSlow = true
  stored = 'new'
  await take(async () => {
    // Not awaited: the second page is still on its way when the step gets lost. It is the first
    // "list" in the log; the rows end as one fresh page, without the old one.
    list.more()
    await lose()
  })
  await settle()
  expect([asked, list.rows]).toEqual([['list', 'record', 'list'], ['new']])
})

test('a long list that is read anew asks for no further pages once its page is covered', async () => {
  const { page, list } = await openPage()
  await list.more()
  asked = []
  list.refresh()
  // Covers the page while the first of its two pages is being read. `openPage` also empties the
  // log, so a request for the second page would be seen there.
  await openPage()
  expect(asked).toEqual([])
  show(page)
  await settle()
  expect(asked).toEqual(['list', 'list'])
})

test('the page below learns of a lost step on return, also of one that the user has left', async () => {
  const below = await openPage()
  const above = await openPage()
  await take(lose)
  stored = 'new'
  asked = []
  show(below.page)
  await settle()
  expect(asked).toEqual(['record', 'list'])
  expect([below.record.data, below.list.rows]).toEqual(['new', ['new']])

  show(above.page)
  await take(async () => {
    show(below.page)
    // These readings succeed, but before the loss, so they can't vouch for what holds after it,
    // and both are repeated.
    await Promise.all([below.record.read(), below.list.refresh()])
    asked = []
    await lose()
  })
  await settle()
  expect(asked).toEqual(['record', 'list'])
})

test('what was asked for before a step and is answered after it is asked for once more', async () => {
  const { record, list } = await openPage()
  isSlow = true
  record.read()
  list.refresh()
  // Speeds up later readings alone: the two above go on slowly and carry the old text.
  isSlow = false
  await take(async () => {
    await agree()
    stored = 'new'
  })
  await settle()
  expect(asked).toEqual(['record', 'list', 'record', 'list'])
  expect([record.data, list.rows]).toEqual(['new', ['new']])
})

test('what a step has read itself is not read twice', async () => {
  const { list } = await openPage()
  isSlow = true
  await take(async () => {
    await agree()
    // Asked for after the back end agreed, so its reply is fresh enough, although it arrives when
    // the step is over.
    list.refresh()
  })
  await settle()
  expect(asked).toEqual(['list'])
})

test('a message that still stands gives way to a lost step of the user, but not to a reading', async () => {
  showToast('保存成功')
  expect(mention(FAILURE)).toBe(false)
  expect(feedback.toast?.text).toBe('保存成功')
  // While the toast stands, `mention` returns false, so the last argument is true here.
  await take(() => Promise.reject(new CallFailed(undefined, false, !mention(FAILURE))))
  expect(feedback.toast?.text).toBe(FAILURE)
  hideToast()
  expect(mention(FAILURE)).toBe(true)
  // After another tap, a message about a reading may take the place of the older one.
  moveOn()
  expect(mention('暂无数据')).toBe(true)
  expect(feedback.toast?.text).toBe('暂无数据')
})
