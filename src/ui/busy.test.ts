import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { feedback, hideToast, mention, moveOn, showToast } from '@/services/feedback'
import { accepted, CallFailed, FAILURE } from '@/services/http'
import { topPage, type OpenPage } from '@/services/navigation'
import { pageKey, stepsTaken } from '@/services/page'
import { useBusy } from './busy'
import { usePagedList } from './lists/pagedList'
import { useRecord } from './records/record'

vi.mock('@/services/navigation', async () => {
  const { shallowRef } = await import('vue')
  return { topPage: shallowRef() }
})
const show = (page: OpenPage) => Object.assign(topPage, { value: page })

const settle = () => new Promise((done) => setTimeout(done))

/** What the back end has; a page shows it as a record and as a list. */
let stored: string
/** A call that gets lost. */
let isOffline: boolean
/** Replies take longer than what the page does by itself. */
let isSlow: boolean
let asked: string[] = []
async function answer<Data>(what: string, data: () => Data) {
  asked.push(what)
  const now = data()
  await (isSlow ? settle() : nextTick())
  if (isOffline) throw new CallFailed()
  return { code: 200, data: now }
}

/** Opens a page on top. */
async function openPage() {
  const page = { key: Math.random() } as OpenPage
  show(page)
  const shown = createApp({})
    .provide(pageKey, page)
    .runWithContext(() => ({
      record: useRecord(() => answer('record', () => stored)),
      list: usePagedList({ load: () => answer('list', () => ({ records: [stored], pages: 2 })) }),
    }))
  shown.list.reload()
  await settle()
  asked = []
  return { page, ...shown }
}

const agree = async () => void accepted({ code: 200, data: null })
const refuse = async () => void accepted({ code: 500, msg: '不可修改', data: null })
const lose = () => Promise.reject(new CallFailed())
const take = async (step: () => Promise<unknown>, opens = false) => {
  await useBusy({ opens })
    .once(step)
    .catch(() => {})
  await settle()
}

beforeEach(() => {
  stored = 'old'
  isOffline = isSlow = false
  hideToast()
})

test.each([
  { step: 'agreed', run: agree, reads: [] },
  { step: 'refused', run: refuse, reads: ['record'] },
  { step: 'lost', run: lose, reads: ['record', 'list'] },
  { step: 'refused opening', run: refuse, opens: true, reads: [] },
  { step: 'lost opening', run: lose, opens: true, reads: [] },
])('after a step that was $step, the page reads anew: $reads', async ({ run, opens, reads }) => {
  await openPage()
  const before = stepsTaken
  await take(run, opens)
  expect(asked).toEqual(reads)
  expect(stepsTaken - before).toBe(opens ? 0 : 1)
})

test('what could not be read after a lost step is read after the next one, and then no more', async () => {
  const { list } = await openPage()
  isOffline = true
  await take(lose)
  expect(list.rows).toEqual(['old'])
  isOffline = false
  stored = 'new'
  await take(agree)
  expect(list.rows).toEqual(['new'])
  asked = []
  await take(agree)
  expect(asked).toEqual([])
})

test('a step that gets lost while a further page is on its way has the whole list read anew', async () => {
  const { list } = await openPage()
  isSlow = true
  stored = 'new'
  await take(async () => {
    list.more()
    await lose()
  })
  await settle()
  expect([asked, list.rows]).toEqual([['list', 'record', 'list'], ['new']])
})

test('a long list that is read anew waits while another page covers its own', async () => {
  const { page, list } = await openPage()
  await list.more()
  asked = []
  list.refresh()
  await openPage()
  expect(asked).toEqual([])
  show(page)
  await settle()
  expect(asked).toEqual(['list'])
})

test('the page below learns of a lost step on return', async () => {
  const below = await openPage()
  await openPage()
  await take(lose)
  stored = 'new'
  asked = []
  show(below.page)
  await settle()
  expect(asked).toEqual(['record', 'list'])
  expect([below.record.data, below.list.rows]).toEqual(['new', ['new']])
})

test('what was asked for before a step was agreed to is asked for once more', async () => {
  const { record, list } = await openPage()
  await take(async () => {
    record.read()
    list.refresh()
    stored = 'new'
    await agree()
  })
  expect(asked).toEqual(['record', 'list', 'record', 'list'])
  expect([record.data, list.rows]).toEqual(['new', ['new']])
})

test('a message that still stands gives way to a lost step of the user, but not to a reading', async () => {
  showToast('保存成功')
  expect(mention(FAILURE)).toBe(false)
  expect(feedback.toast?.text).toBe('保存成功')
  await take(() => Promise.reject(new CallFailed(undefined, false, !mention(FAILURE))))
  expect(feedback.toast?.text).toBe(FAILURE)
  hideToast()
  expect(mention(FAILURE)).toBe(true)
  // What is read after another tap was asked for.
  moveOn()
  expect(mention('暂无数据')).toBe(true)
  expect(feedback.toast?.text).toBe('暂无数据')
})
