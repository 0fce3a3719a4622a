/*
 * Checks what happens after a create call without an answer, when nobody knows whether the entry
 * was stored. `kitchen` plays the back end: `lose` makes one call fail, with or without storing
 * its dish, and a later `add` shows whether the app finds the entry, asks the user or simply
 * sends. The calls of `askUser` and the list of dishes tell these apart. Page, form and content
 * decide whether a later entry is taken for the lost one.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { allRows, creates, isAmong, sendForm } from './creates'
import { askUser, quietly, whileLoading } from './feedback'
import { CallFailed, type Reply } from './http'

/**
 * Vitest lifts `vi.mock` above the imports, so what its factory uses is lifted as well.
 */
const page = vi.hoisted(() => ({ key: 1 }))
vi.mock('./feedback')
vi.mock('./navigation', () => ({
  topPage: {
    // Read anew each time, so a test changes the page by setting `page.key`.
    get value() {
      return { key: page.key }
    },
  },
}))
beforeEach(() => {
  vi.resetAllMocks()
  // The reset leaves mocks that return undefined, but `quietly` has to run its step and hand on
  // the result.
  vi.mocked(quietly).mockImplementation((step) => step())
  Object.assign(page, { key: 1 })
})

interface Dish {
  id?: number
  name: string
  picture?: string
}
const done = { code: 200, data: null }

/** A back end that adds dishes. `lose` answers no call until it is told to answer again. */
function kitchen(options: Parameters<typeof creates<[Dish], unknown>>[1] = {}, known = true) {
  const dishes: Dish[] = []
  // Two separate switches, since a call without an answer may have stored its dish or not.
  const state = { answers: true, stores: true }
  const send = vi.fn(async (dish: Dish): Promise<Reply> => {
    // A copy, so that the list keeps the dish as it was sent.
    if (state.stores) dishes.push({ ...dish })
    if (!state.answers) throw new CallFailed()
    return done
  })
  const find = (dish: Dish) =>
    isAmong(Promise.resolve({ code: 200, data: dishes }), ({ name }) => name === dish.name)
  // Without `find` there is no list to look in, and only the user can tell.
  const add = creates(send, known ? { find, ...options } : options)
  async function lose(dish: Dish, stores = true) {
    Object.assign(state, { answers: false, stores })
    await expect(add(dish)).rejects.toThrow(CallFailed)
    Object.assign(state, { answers: true, stores: true })
  }
  return { dishes, send, add, lose }
}
const names = (dishes: Dish[]) => dishes.map(({ name }) => name)

test('an entry that has arrived late counts as saved when it is sent again', async () => {
  const { dishes, add, lose } = kitchen()
  await lose({ name: '番茄' })
  // `send` would reply with null as data. True comes from the search, so the dish wasn't sent a
  // second time.
  expect(await add({ name: '番茄' })).toMatchObject({ code: 200, data: true })
  expect(names(dishes)).toEqual(['番茄'])
  // The first entry is settled, so this is a second one with the same name.
  await add({ name: '番茄' })
  expect(names(dishes)).toEqual(['番茄', '番茄'])
  expect(askUser).not.toHaveBeenCalled()
})

test.each([
  ['stored', true, 1],
  ['lost on its way', false, 0],
])(
  'after a call without an answer the app looks whether the entry is there: %s',
  async (_, stores, count) => {
    vi.useFakeTimers()
    // The bare mock would skip its step, and with it the look at the list.
    vi.mocked(whileLoading).mockImplementation((_, step) => step())
    const { dishes, send, add } = kitchen()
    send.mockImplementationOnce(async (dish) => {
      if (stores) dishes.push(dish)
      throw new CallFailed()
    })
    // Caught right away: the call may reject while the timers run, before anything awaits it.
    const reply = add({ name: '番茄' }).catch(() => undefined)
    await vi.runAllTimersAsync()
    expect((await reply)?.code).toBe(stores ? 200 : undefined)
    vi.useRealTimers()
    // An entry that isn't there may still arrive, so it isn't sent again without a question.
    vi.mocked(askUser).mockResolvedValue(false)
    await add({ name: '番茄' }).catch(() => {})
    expect(askUser).toHaveBeenCalledTimes(stores ? 0 : 1)
    // Stored: the first entry is settled, so the second one makes two. Lost: the user's no keeps
    // the second from being sent, so there are none.
    expect(dishes).toHaveLength(count * 2)
  },
)

test('an entry is there only if all of it is, wherever in a long list', async () => {
  // Six pages of 100, the last with 20 rows. Price 519 is in the last row, and 520 is in none,
  // though every row has the right name.
  const rows = Array.from({ length: 520 }, (_, id) => ({ id, name: '番茄', price: id }))
  const read = async ({ current }: { current: number }) => ({
    code: 200,
    data: { records: rows.slice(current * 100 - 100, current * 100), total: 520 },
  })
  // An object asks for a row that agrees in all its fields; the last argument picks what comes
  // back as data, here the id.
  const find = (price: number) => isAmong(allRows(read), { name: '番茄', price }, ({ id }) => id)
  expect((await find(519)).data).toBe(519)
  expect((await find(520)).data).toBeUndefined()
})

test('where the back end doesn’t tell how many rows there are, a page that isn’t full is the last one', async () => {
  const read = vi.fn(async ({ current }) => ({
    code: 200,
    data: { records: current === 1 ? [{ id: 1 }] : [] },
  }))
  expect((await allRows(read)).data).toHaveLength(1)
  // One row doesn't fill a page, so a second read would be needless.
  expect(read).toHaveBeenCalledOnce()
})

test('where no list tells, or it was edited meanwhile, the user decides; after his no nothing is sent', async () => {
  // The first kitchen has a list, but the search goes by name and the dish has a new one. The
  // second has no list at all.
  for (const { dishes, add, lose } of [kitchen(), kitchen({}, false)]) {
    await lose({ name: '番茄' })
    // A no leaves the doubt in place: the next try asks again, and the yes sends. Two questions in
    // each of two kitchens make four.
    vi.mocked(askUser).mockResolvedValueOnce(false).mockResolvedValueOnce(true)
    await expect(add({ name: '西红柿' })).rejects.toThrow(CallFailed)
    expect(names(dishes)).toEqual(['番茄'])
    await add({ name: '西红柿' })
    expect(names(dishes)).toEqual(['番茄', '西红柿'])
  }
  expect(askUser).toHaveBeenCalledTimes(4)
})

test.each([
  ['the same again on another page, with a new photo', { name: '番茄', picture: 'b.jpg' }, { key: 2 }, true],
  ['something else on another page', { name: '土豆' }, { key: 2 }, false],
  ['a change of what is there', { name: '番茄', id: 7 }, {}, false],
])('%s', async (_, dish, where, asks) => {
  // `when` exempts dishes with an id: they change something that exists, so sending them twice
  // adds nothing.
  const { add, lose } = kitchen({ when: ({ id }) => !id }, false)
  await lose({ name: '番茄', picture: 'a.jpg' })
  Object.assign(page, where)
  vi.mocked(askUser).mockResolvedValueOnce(true)
  await add(dish)
  expect(askUser).toHaveBeenCalledTimes(asks ? 1 : 0)
})

test('entries that a name tells apart are asked for only by the same name', async () => {
  // With `entry` only the name counts: another name isn't asked about even on the same page, and
  // another picture makes no difference.
  const { add, lose } = kitchen({ entry: ({ name }) => name }, false)
  await lose({ name: '番茄' })
  await add({ name: '土豆' })
  expect(askUser).not.toHaveBeenCalled()
  vi.mocked(askUser).mockResolvedValueOnce(true)
  await add({ name: '番茄', picture: 'other.jpg' })
  expect(askUser).toHaveBeenCalledOnce()
})

test.each([
  ['the same form, edited', true, '土豆', true],
  ['a form that was opened anew', false, '土豆', false],
  ['a form that was opened anew, with the same in it', false, '番茄', true],
])('after an entry got lost: %s', async (_, isSameForm, name, asks) => {
  const { add, lose } = kitchen({}, false)
  const form = {}
  await sendForm(form, () => lose({ name: '番茄' }))
  vi.mocked(askUser).mockResolvedValueOnce(true)
  // A form is known by its object, so a new `{}` is another form. The page stays the same in all
  // three cases and doesn't decide.
  await sendForm(isSameForm ? form : {}, () => add({ name }))
  expect(askUser).toHaveBeenCalledTimes(asks ? 1 : 0)
})

test('a form that another one outlasts is still known by itself', async () => {
  const { add, lose } = kitchen({}, false)
  const form = {}
  let answer = () => {}
  // This form stays open until `answer` is called, which happens while the second one is being
  // sent.
  const slow = sendForm({}, () => new Promise<void>((done) => (answer = done)))
  await sendForm(form, async () => {
    answer()
    // The first form ends here, before the call gets lost. Its end must not make the app forget
    // which form is still under way.
    await slow
    await lose({ name: '番茄' })
  })
  await sendForm({}, () => add({ name: '黄瓜' }))
  expect(askUser).not.toHaveBeenCalled()
  vi.mocked(askUser).mockResolvedValueOnce(true)
  // The content differs from the lost dish, so only the form itself can lead to the question.
  await sendForm(form, () => add({ name: '番茄和黄瓜' }))
  expect(askUser).toHaveBeenCalledOnce()
})

test('times of day that were chosen tell entries apart; others are those of the moment', async () => {
  // Once with the whole dish compared and once by `entry`. Each form is new, so the question
  // arises because the names are equal apart from their time.
  for (const entry of [undefined, ({ name }: Dish) => name]) {
    const { add, lose } = kitchen({ entry }, false)
    await sendForm({}, () => lose({ name: '08:00 开灯' }))
    vi.mocked(askUser).mockResolvedValueOnce(true)
    await sendForm({}, () => add({ name: '21:00 开灯' }))
    expect(askUser).toHaveBeenCalledOnce()
  }
})

test('what was refused, had no session or never left the phone isn’t in doubt', async () => {
  const send = vi.fn<(dish: Dish) => Promise<Reply>>().mockResolvedValue(done)
  // No `find` here, so a doubt left by one of the three failures would show as a question at the
  // last `add`.
  const add = creates(send)
  send.mockResolvedValueOnce({ code: 500, data: null })
  await add({ name: '番茄' })
  send.mockRejectedValueOnce(new CallFailed(undefined, true))
  await expect(add({ name: '番茄' })).rejects.toThrow(CallFailed)
  // Offline, a failed call can't have reached the back end.
  vi.stubGlobal('navigator', { onLine: false })
  send.mockRejectedValueOnce(new CallFailed())
  await expect(add({ name: '番茄' })).rejects.toThrow(CallFailed)
  vi.unstubAllGlobals()
  await add({ name: '番茄' })
  expect(askUser).not.toHaveBeenCalled()
})
