/*
 * Runs the merge-and-save logic of `useLatest` against an in-memory record that the tests change
 * behind the user's back, and checks the words that `wordsFor` gives for a changed field. A save
 * takes the record as first shown and the user's version, loads the stored one, and asks through
 * the mocked `askUser` where both sides changed the same field. The answer decides whether
 * anything is sent, so the tests look at the number of questions, at `changed` and at what is
 * stored.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { askUser, quietly, whileLoading } from '@/services/feedback'
import { CallFailed } from '@/services/http'
import { useLatest, wordsFor } from './latest'

vi.mock('@/services/feedback')
beforeEach(() => {
  vi.clearAllMocks()
  // Mocked functions return undefined by default, so without these two lines the steps handed to
  // them would never run.
  vi.mocked(quietly).mockImplementation((step) => step())
  vi.mocked(whileLoading).mockImplementation((_, step) => step())
})

interface Shift {
  name: string
  start: string
}

/** A stored record that others change, and a way to save it whole. */
function open() {
  const back = { stored: { name: '早班', start: '08:00' } as Shift, loses: false, refuses: false }
  const { changed, begin, save } = useLatest<Shift>()
  return {
    back,
    changed,
    begin,
    save: (before: Shift, mine: Shift) =>
      save({
        before,
        mine,
        load: async () => ({ code: 200, data: { ...back.stored } }),
        async send(shift) {
          if (back.refuses) return { code: 500, data: null }
          // Replaces the object and doesn't write into it, so a `before` taken from `back.stored`
          // keeps the old values.
          back.stored = shift
          if (back.loses) throw new CallFailed()
          return { code: 200, data: null }
        },
      }),
  }
}

test('what was sent of one record says nothing of another one', async () => {
  const { back, save } = open()
  await save(back.stored, { ...back.stored, name: '中班' })
  const before = { name: '夜班', start: '22:00' }
  vi.mocked(askUser).mockResolvedValueOnce(false)
  // The stored name is 中班 from the first save, neither 夜班 nor 晚班, so it clashes although this same
  // instance has sent it.
  await save(before, { ...before, name: '晚班' })
  expect(askUser).toHaveBeenCalledOnce()
})

test('whoever would rather look again reads what others have entered, until he saves or begins anew', async () => {
  const { back, changed, begin, save } = open()
  const before = back.stored
  back.stored = { ...before, start: '09:00' }
  vi.mocked(askUser).mockResolvedValueOnce(false)
  await save(before, { ...before, start: '10:00' })
  expect([changed, back.stored.start]).toEqual([{ start: '已被改为09:00' }, '09:00'])
  vi.mocked(askUser).mockResolvedValueOnce(true)
  await save(before, { ...before, start: '10:00' })
  expect([changed, back.stored.start]).toEqual([{}, '10:00'])

  vi.mocked(askUser).mockResolvedValueOnce(false)
  await save(before, { ...before, start: '11:00' })
  expect(changed.start).toBe('已被改为10:00')
  begin()
  expect(changed).toEqual({})
})

test('whoever has decided to save over a change is asked again only about another one', async () => {
  const { back, save } = open()
  const before = back.stored
  const mine = { ...before, start: '10:00' }
  vi.mocked(askUser).mockResolvedValue(true)
  // The refusal leaves 09:00 stored, so the second save meets the clash already agreed to and asks
  // nothing; 09:30 is a new one.
  Object.assign(back, { stored: { ...before, start: '09:00' }, refuses: true })
  await save(before, mine)
  await save(before, mine)
  expect(askUser).toHaveBeenCalledTimes(1)
  Object.assign(back, { stored: { ...before, start: '09:30' }, refuses: false })
  await save(before, mine)
  expect(askUser).toHaveBeenCalledTimes(2)
  expect(back.stored.start).toBe('10:00')
})

// The type of the value alone doesn't decide: 70 is quoted but 3 isn't, and 0012 is but the list
// 0001,0012 isn't.
test.each([
  ['manAgeMax', 70, '已被改为70'],
  ['periods.1', '06:00-08:30', '已被改为06:00-08:30'],
  ['pickingUserName', '李建平', '已被改为李建平'],
  ['staffAuthSet', '2,1', '已被他人修改'],
  ['stallNature', 3, '已被他人修改'],
  ['rows.0.isSample', 1, '已被他人修改'],
  ['rawNo', '0012', '已被改为0012'],
  ['foodRawList.0.rawNo', '0001,0012', '已被他人修改'],
  ['inUse', true, '已被他人修改'],
  ['foodShowImages', '/dish.jpeg', '已被他人修改'],
  ['businessLicense', 'https://files.example/licence.jpeg', '已被他人修改'],
  ['lunchMealHours', '-', '已被他人修改'],
  ['remark', '', '已被他人修改'],
])('of %s, which is %s now, the user reads %s', (name, now, words) => {
  expect(wordsFor({ name, now })).toBe(words)
})

test('a refused save doesn’t stand for changes that the user wasn’t asked about', async () => {
  const { back, save } = open()
  const before = back.stored
  back.stored = { ...before, start: '09:00' }
  back.refuses = true
  // Only the name differs from `before`, so 09:00 is merged in without a question. Having sent it
  // that way must not count as consent to overwrite it with 10:00.
  await save(before, { ...before, name: '中班' })
  back.refuses = false
  vi.mocked(askUser).mockResolvedValueOnce(false)
  await save(before, { ...before, start: '10:00' })
  expect(askUser).toHaveBeenCalledOnce()
  expect(back.stored.start).toBe('09:00')
})
