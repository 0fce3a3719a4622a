/*
 * Runs the dashboard twice for one store with two calls whose answers are held back, then releases
 * the newer answers before the older ones. This covers both ways of filling it, the single part
 * and the counts that arrive together.
 */
import { expect, test, vi } from 'vitest'
import type { Reply } from '@/services/http'
import * as api from './api'
import { useDashboard } from './dashboard'

vi.mock('./api')
vi.mock('@/features/watch/scenes/overview', () => ({
  spaceStatictics: async () => ({ code: 200, data: [] }),
}))
vi.mock('@/services/feedback')
vi.mock('@/platform/storage', () => ({ readText: () => null, writeText: () => {}, removeText: () => {} }))

test('of two answers the one that was asked for last stands, whichever comes first', async () => {
  // Each call of ask adds its resolver to answers, so the index is the order of the calls: 0 for
  // the older, 1 for the newer.
  const held = <Data>() => {
    const answers: ((data: Data) => void)[] = []
    const ask = () => new Promise<Reply<Data>>((go) => answers.push((data) => go({ code: 200, data })))
    return { ask, answers }
  }
  const reply = async () => ({ code: 200, data: null }) as never
  // The other calls must answer too: the counts wait for all five, and a bare automock returns
  // undefined, on which .then or .catch would throw.
  for (const call of Object.values(api)) if (vi.isMockFunction(call)) call.mockImplementation(reply)
  const [staff, samples] = [held<number>(), held<api.Samples>()]
  vi.mocked(api.staffManagement).mockImplementation(staff.ask)
  vi.mocked(api.liuyang).mockImplementation(samples.ask)

  const { dashboard, loadDashboard } = useDashboard()
  for (let i = 0; i < 2; i++) loadDashboard(1, reply())
  const [old, now] = [{ name: 'old' }, { name: 'now' }] as unknown as api.Samples[]
  // A count of 0 must stand as an answer; only a count that couldn't be read falls back on the
  // earlier one.
  staff.answers[1](0)
  samples.answers[1](now)
  // A timer fires after the pending promise callbacks, so the newer answers are in place before
  // the older ones are released.
  await new Promise((done) => setTimeout(done))
  staff.answers[0](5)
  samples.answers[0](old)
  await new Promise((done) => setTimeout(done))
  expect(dashboard.alarmNum?.staffNum).toBe(0)
  expect(dashboard.sampleData).toEqual(now)
})
