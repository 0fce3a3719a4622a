/*
 * Drives the loading indicator and the queue of questions with fake timers, and compares what is
 * shown with what the callers get back. Both lists live in the feedback module and outlast a test,
 * so each test has to end its steps and answer its questions. One left over would show in the
 * next.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { askUser, feedback, openQuestion, tellUser, whileLoading } from './feedback'
import { openPage, relaunch } from './navigation'
import { HOME } from './routes'

vi.mock('@/platform/storage', () => ({ readText: () => '{"shopId":1}' }))
vi.stubGlobal('history', { pushState() {}, replaceState() {}, go() {} })

beforeEach(() => void vi.useFakeTimers())

/** A step that ends when it is told to. */
function openStep() {
  let end!: (result: string | Promise<string>) => void
  const result = new Promise<string>((resolve) => (end = resolve))
  return { run: () => result, end }
}

test('the mask of a save stays when another step ends or fails', async () => {
  const [save, other] = [openStep(), openStep()]
  const saving = whileLoading('保存中', save.run)
  const reading = whileLoading('加载中', other.run, { mask: false })
  // Even with a delay of 0 a step joins the list from a timer, so the clock must move first.
  vi.advanceTimersByTime(0)
  // The text comes from the newest step, the mask from any shown: the save still blocks touches
  // under the newer words.
  expect(feedback.loading).toEqual({ text: '加载中', mask: true })

  other.end(Promise.reject(new Error('lost')))
  await expect(reading).rejects.toThrow('lost')
  expect(feedback.loading).toEqual({ text: '保存中', mask: true })

  save.end('done')
  expect(await saving).toBe('done')
  expect(feedback.loading).toBeUndefined()
})

test('a quick step shows nothing', async () => {
  const step = openStep()
  const done = whileLoading('加载中', step.run, { delay: 300 })
  vi.advanceTimersByTime(299)
  // One ms before the delay is over, ending the step clears its timer, so the remaining clock adds
  // nothing.
  step.end('')
  await done
  vi.runAllTimers()
  expect(feedback.loading).toBeUndefined()
})

test('whoever waits too long for a save may look around and leave', async () => {
  const save = openStep()
  const saving = whileLoading('保存中', save.run)
  vi.advanceTimersByTime(9_999)
  expect(feedback.loading).toEqual({ text: '保存中', mask: true })
  // The 10,000 ms count from the start of the step; then its mask drops, but it stays listed.
  vi.advanceTimersByTime(1)
  expect(feedback.loading).toEqual({ text: '保存中', mask: false })
  save.end('')
  await saving
  expect(feedback.loading).toBeUndefined()
})

test('a double tap asks once, and acts once', async () => {
  const [first, second] = [askUser({ message: '全部已读？' }), askUser({ message: '全部已读？' })]
  openQuestion.value!.answer(true)
  expect(openQuestion.value).toBeUndefined()
  // The repeated question never joined the list: it resolved with undefined at once, so one caller
  // alone gets true.
  expect(await Promise.all([first, second])).toEqual([true, undefined])
})

test('questions that come together stand one after another, and each gets its own answer', async () => {
  const answers = [askUser({ message: '停用？' }), tellUser('已停用'), askUser({ message: '删除？' })]
  for (const [message, choice] of [['停用？', true], ['已停用'], ['删除？', false]] as const) {
    expect(openQuestion.value!.message).toBe(message)
    openQuestion.value!.answer(choice)
  }
  expect(openQuestion.value).toBeUndefined()
  expect(await Promise.all(answers)).toEqual([true, undefined, false])
})

test('a question goes with its page, unanswered; what concerns no page stays', async () => {
  relaunch(HOME)
  const deletion = askUser({ message: '删除？' })
  // Null isn't replaced by the default page, so nothing closes this question when the top page
  // changes.
  const update = askUser({ message: '更新？', page: null })
  openPage('/pages/center/about/index')
  expect(await deletion).toBeUndefined()
  expect(openQuestion.value!.message).toBe('更新？')
  openQuestion.value!.answer(true)
  expect(await update).toBe(true)
})

test('an indicator covers no other page', async () => {
  relaunch(HOME)
  const save = openStep()
  const saving = whileLoading('保存中', save.run)
  vi.advanceTimersByTime(0)
  expect(feedback.loading).toBeTruthy()
  // The step belongs to the page it began on, and goes on running out of sight.
  openPage('/pages/center/about/index')
  expect(feedback.loading).toBeUndefined()
  save.end('')
  await saving
})
