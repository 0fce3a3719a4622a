/*
 * Runs the server draft against a fake back end behind the mocked `send`, which keeps one draft
 * and notes the steps it is asked for. The tests overlap calls, lose them or have them refused,
 * and then compare what is stored with what a later read gives. That read matters: work still
 * pending is tried again before it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { send, type HttpRequest } from '@/platform/http'
import { serverDraft } from './drafts'
import { feedback, hideToast } from './feedback'
import { CallFailed } from './http'
import { setToken } from './session'

vi.mock('@/platform/http')
vi.mock('./navigation', () => ({ relaunch: vi.fn(), isSignInOpen: () => false, holdsEntries: () => false }))
vi.mock('@/platform/storage', () => {
  const values = new Map<string, string>()
  return {
    readText: (key: string) => values.get(key) ?? null,
    writeText: (key: string, value: string) => values.set(key, value),
    removeText: (key: string) => values.delete(key),
  }
})

// A back end that keeps one draft and takes its time.
let kept: number[] | null
let refusal: object | undefined
const calls: string[] = []
const draft = serverDraft<number[]>('journal')

// Only the back end, the noted calls and the token start afresh. The draft itself is one object
// for all tests, so what a test leaves pending in it would reach the next.
beforeEach(() => {
  kept = null
  refusal = undefined
  calls.length = 0
  setToken('abc')
  vi.mocked(send).mockImplementation(async ({ url, body }: HttpRequest) => {
    const [, step] = url.match(/storage\/(\w+)/)!
    calls.push(step)
    // Reading takes longer than storing, so calls that weren't made in turn would overtake one
    // another and show up as lost changes.
    await new Promise((resolve) => setTimeout(resolve, step === 'get' ? 5 : 1))
    if (refusal) return { status: 200, body: refusal }
    if (step === 'check') kept = JSON.parse(String(body)).redisData
    if (step === 'del') kept = null
    return { status: 200, body: { code: 200, data: step === 'get' ? kept : null } }
  })
})

test('changes that overlap lose nothing, and an emptied draft is removed', async () => {
  const add = (number: number) => draft.change((list = []) => [...list, number])
  // Each change reads what the one before has stored: [1], then [1, 2], then [1, 2, 3]. Side by
  // side, all three would start from the empty draft.
  await Promise.all([add(1), add(2), add(3)])
  expect(kept).toEqual([1, 2, 3])
  await draft.change(() => undefined)
  expect(calls.at(-1)).toBe('del')
})

test('of saves that wait only the newest is sent, and none comes back after a removal', async () => {
  await Promise.all([draft.save([1]), draft.save([2]), draft.save([3]), draft.read()])
  // The second and third save only replace the data of the first, which still waits, so a single
  // "check" carries [3].
  expect(calls).toEqual(['check', 'get'])
  expect(kept).toEqual([3])
  await Promise.all([draft.save([4]), draft.remove(), draft.save([5]), draft.remove()])
  expect(kept).toBeNull()
})

test('a refused read is no empty draft, and nothing is written over it before it can be read', async () => {
  expect(await draft.read()).toBeUndefined()
  refusal = { code: 500, msg: '草稿服务维护中', data: null }
  await expect(draft.read()).rejects.toThrow(CallFailed)
  expect(feedback.toast?.text).toBe('草稿服务维护中')
  await expect(draft.change(() => [1])).rejects.toThrow(CallFailed)
  // The change failed while reading, so no "check" or "del" follows.
  expect(calls).toEqual(['get', 'get', 'get'])
  refusal = undefined
  kept = [2]
  await draft.change((list = []) => [...list, 3])
  // The change that failed above is still pending and runs first, turning [2] into [1]. Then 3 is
  // added to that.
  expect(kept).toEqual([1, 3])
})

test('what got lost on its way is stored before the draft is read again, also after another sign-in', async () => {
  vi.mocked(send).mockRejectedValueOnce(new Error('No network'))
  await expect(draft.save([1])).rejects.toThrow(CallFailed)
  expect(await draft.read()).toEqual([1])

  // The change is kept as a function, not as data: after the new sign-in it reads [1] again and
  // makes [1, 2] of it.
  refusal = { code: 401 }
  await expect(draft.change((list = []) => [...list, 2])).rejects.toThrow(CallFailed)
  refusal = undefined
  setToken('anew')
  expect(await draft.read()).toEqual([1, 2])
})

test('a change that the back end fails at time after time doesn’t block the draft for good', async () => {
  kept = [1]
  const answer = vi.mocked(send).getMockImplementation()!
  vi.mocked(send).mockImplementation((request) =>
    request.url.includes('check') ? Promise.resolve({ status: 500, body: 'Failed' }) : answer(request),
  )
  await expect(draft.save([2])).rejects.toThrow(CallFailed)
  // The read gives what is really stored, not the [2] that never got through.
  expect(await draft.read()).toEqual([1])
})

test('a refused draft goes out again; of a second refusal the user is told, and the draft can be read', async () => {
  const answer = vi.mocked(send).getMockImplementation()!
  // Refuses the next so many attempts to store, then answers as usual. The toast is cleared so
  // that a later check sees only what this round has shown.
  const refuse = async (times: number) => {
    vi.mocked(send).mockImplementation((request) =>
      request.url.includes('check') && times-- > 0
        ? Promise.resolve({ status: 200, body: { code: 500, msg: '草稿过大' } })
        : answer(request),
    )
    hideToast()
  }
  // The first refusal stays silent, and the second attempt succeeds before the read.
  await refuse(1)
  await expect(draft.save([1])).rejects.toThrow(CallFailed)
  expect(await draft.read()).toEqual([1])
  expect(feedback.toast).toBeUndefined()

  // Here the second attempt is refused as well: the user sees the message, the change is given up,
  // and [1] remains.
  await refuse(2)
  await expect(draft.change((list = []) => [...list, 2])).rejects.toThrow(CallFailed)
  expect(await draft.read()).toEqual([1])
  expect(feedback.toast).toMatchObject({ text: '草稿过大' })
})

test.each([
  ['goes out again', undefined, undefined],
  ['leaves alone what another phone has begun since', [2], [2]],
])('a lost deletion of finished work %s', async (_, begun, found) => {
  await draft.save([1])
  vi.mocked(send)
    .mockRejectedValueOnce(new Error('No network'))
    .mockRejectedValueOnce(new Error('No network'))
  await expect(draft.save([1, 2])).rejects.toThrow(CallFailed)
  await expect(draft.end(([first]) => first === 1)).rejects.toThrow(CallFailed)
  // Without a value the stored [1] stays, is recognised by its first number and deleted. With [2]
  // the late deletion reads first, sees other work and leaves it. The lost save of [1, 2] mustn't
  // go out either, as it would overwrite that.
  kept = begun ?? kept
  expect(await draft.read()).toEqual(found)
})

test.each([
  ['got lost', () => Promise.reject(new Error('No network'))],
  ['was refused', async () => ({ status: 200, body: { code: 500, data: null } })],
])('a deletion that %s never goes out later, but what was typed before it does', async (_, fail) => {
  await draft.save([1])
  vi.mocked(send).mockRejectedValueOnce(new Error('No network')).mockImplementationOnce(fail)
  await expect(draft.save([1, 2])).rejects.toThrow(CallFailed)
  // A lost deletion rejects, while a refused one comes back as a reply; the test goes on after
  // both.
  await draft.remove().catch(() => {})
  expect(await draft.read()).toEqual([1, 2])
})
