import { beforeEach, expect, test, vi } from 'vitest'
import { feedback, whileLoading } from './feedback'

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
  vi.advanceTimersByTime(0)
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
  vi.advanceTimersByTime(1)
  expect(feedback.loading).toEqual({ text: '保存中', mask: false })
  save.end('')
  await saving
  expect(feedback.loading).toBeUndefined()
})
