/*
 * Checks a form's whole life: entering, checking, sending, and merging with what others have
 * changed in the same record meanwhile. `open` runs `useForm` in a component without a screen,
 * `openStored` adds a record that is loaded from `stored.data`, and `openPictured` adds photos to
 * that. Tests change `stored.data` between the first reading and `save`, which reads the record
 * again before it sends. Feedback is mocked, so a test that expects a question queues the answer
 * of `askUser` before it saves. `refresh` belongs to the form opened last.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createRenderer, nextTick } from 'vue'
import { askUser, quietly, showToast, whileLoading } from '@/services/feedback'
import type { Reply } from '@/services/http'
import { noteEntry } from '@/services/navigation'
import { usePhotos, type Photo } from '@/ui/media/photos'
import { useForm, type FormOptions } from './form'

/**
 * Vitest hoists the mock factories above this line, so they may use `back` just inside functions
 * that run later.
 */
const back = vi.fn()
/** The user returns to the form that was opened last. */
let refresh: () => unknown
vi.mock('@/services/feedback')
vi.mock('@/services/navigation', async (original) => ({ ...(await original<object>()), noteEntry: vi.fn() }))
vi.mock('@/services/page', async (original) => ({
  ...(await original<object>()),
  usePage(page: { refresh: () => unknown }) {
    refresh = page.refresh
    // `later` runs its step at once, so a test can look at `back` right after saving.
    return { back, saved: () => {}, later: (_: number, step: () => void) => step() }
  },
  usePageToast: () => showToast,
}))
beforeEach(() => {
  vi.clearAllMocks()
  // Both mocks have to run the step they are given; otherwise the work wrapped in them would never
  // happen.
  vi.mocked(quietly).mockImplementation((step) => step())
  vi.mocked(whileLoading).mockImplementation((_, step) => step())
})

interface Dish {
  name: string
  price: string | number
  cooks?: { id: string | number; name?: string }[]
}
const reply = (code: number, message?: string): Reply => ({ code, message, data: null })

/** A form in a component without a screen. */
function open(options: Partial<FormOptions<Dish>> = {}) {
  const send = vi.fn(async (_: Dish) => reply(200))
  let dish!: ReturnType<typeof useForm<Dish>>
  const nothing = () => null
  const screen = { insert: nothing, remove: nothing, parentNode: nothing, nextSibling: nothing }
  const make = () => ({})
  const nodes = { ...screen, createElement: make, createText: make, createComment: make }
  const write = { setText: nothing, setElementText: nothing, patchProp: nothing }
  // A renderer whose nodes do nothing: setup, watchers and the mounted hooks run as in the app,
  // but no DOM is needed.
  createRenderer<object, object>({ ...nodes, ...write })
    .createApp({
      setup() {
        // Assigned inside `setup`, where composables find their component instance; the tests use
        // it from outside afterwards.
        dish = useForm<Dish>({
          initial: { name: '', price: '' },
          // Entries that are false or empty count as no fault. The order matters: the first fault
          // is the one that is said.
          check: ({ name, price }) => [
            !name && ['name', '请输入名称'],
            name.length > 4 && ['name', '名称太长'],
            !price && ['price', '请输入价格'],
          ],
          send,
          ...options,
        })
        return nothing
      },
    })
    .mount({})
  return { ...dish, send: (options.send ?? send) as typeof send }
}

test('the first fault is marked and said; its mark goes when it is mended', async () => {
  const { form, field, save, send } = open()
  await nextTick()
  await save()
  expect(showToast).toHaveBeenCalledExactlyOnceWith('请输入名称')
  expect([field('name').errorMessage, field('price').errorMessage]).toEqual(['请输入名称', undefined])
  // Five characters, one more than allowed: the marked field now shows its other fault. The price
  // is faulty all along, but was never marked.
  form.name = '番茄炒蛋饭'
  await nextTick()
  expect(field('name').errorMessage).toBe('名称太长')
  form.name = '番茄'
  await nextTick()
  expect([field('name').errorMessage, field('price').errorMessage]).toEqual([undefined, undefined])
  expect(send).not.toHaveBeenCalled()
})

test('in place, all faults are marked and none is said', async () => {
  const { field, save } = open({ inPlace: true })
  // Leaving a field marks that one alone; saving marks the rest.
  field('price').onFocusout!()
  expect(field('price').errorMessage).toBe('请输入价格')
  await nextTick()
  await save()
  expect([field('name').errorMessage, field('price').errorMessage]).toEqual(['请输入名称', '请输入价格'])
  expect(showToast).not.toHaveBeenCalled()
})

test('a record is saved only after it was read; what it lacks is empty, and numbers stay numbers', async () => {
  let answer!: (reply: Reply<Partial<Dish>>) => void
  // Stays open until the test calls `answer`, so there is a time in which the record hasn't been
  // read and `save` must send nothing.
  const load = vi.fn(() => new Promise<Reply<Partial<Dish>>>((resolve) => (answer = resolve)))
  const { form, save, send } = open({ load, check: undefined })
  form.name = '番茄'
  await save()
  expect(send).not.toHaveBeenCalled()

  const cooks = [{ id: 7 }, { id: 8 }]
  answer({ code: 200, data: { name: null!, price: 3, cooks } })
  await vi.waitFor(() => expect(form).toEqual({ name: '', price: 3, cooks }))
  // A field in the page has made them texts; the user changed one of them.
  Object.assign(form, { name: '番茄', price: '3', cooks: [{ id: '7' }, { id: '9' }] })
  // `save` loads the record once more to compare. Without this reply it would wait for the promise
  // that nobody resolves.
  load.mockResolvedValueOnce({ code: 200, data: { price: 3, cooks } })
  await save()
  // "3" and "7" mean what was loaded, so they go out as the numbers they were; "9" is the user's
  // change and stays text.
  expect(send).toHaveBeenCalledWith({ name: '番茄', price: 3, cooks: [{ id: 7 }, { id: '9' }] })
})

test('a refusal keeps the page and what was typed; an accepted form is deaf until the page has gone', async () => {
  const send = vi.fn(async () => reply(200))
  send.mockResolvedValueOnce(reply(500, '名称已存在'))
  const { form, save, busy } = open({ send, done: '添加成功', back: 2 })
  Object.assign(form, { name: '番茄', price: '3' })
  await nextTick()
  // Both start in the same tick: the second finds the form busy. With the accepted save below that
  // makes two calls of `send`, not three.
  await Promise.all([save(), save()])
  expect(showToast).toHaveBeenLastCalledWith('名称已存在')
  expect([form.name, busy.value, back.mock.calls.length]).toEqual(['番茄', false, 0])

  await save()
  await save()
  expect(showToast).toHaveBeenLastCalledWith('添加成功')
  expect(back).toHaveBeenCalledExactlyOnceWith(2)
  expect(send).toHaveBeenCalledTimes(2)
})

test('a step leads to the next one in place of going back, and is deaf from then on', async () => {
  const { form, save, send } = open()
  Object.assign(form, { name: '番茄', price: '3' })
  const next = vi.fn()
  await save({ next })
  await save({ next })
  // The next step receives the back end's reply, and replaces going back.
  expect(next).toHaveBeenCalledExactlyOnceWith(reply(200))
  expect(send).toHaveBeenCalledOnce()
  expect(back).not.toHaveBeenCalled()
})

test('nothing is sent while a photo uploads, and without one that failed only if the user says so', async () => {
  const retry = vi.fn()
  const photos = { uploading: true, failed: [] as Photo[], retry, idle: async () => {} }
  const { form, save, send } = open({ uploads: [photos] })
  Object.assign(form, { name: '番茄', price: '3' })
  await nextTick()
  await save()
  expect(askUser).not.toHaveBeenCalled()

  // Changed in place, since the form holds this very object.
  Object.assign(photos, { uploading: false, failed: ['the photo'] })
  vi.mocked(askUser).mockResolvedValueOnce(false)
  await save()
  // Whoever doesn't want to save without the failed photo gets a new attempt to upload it, and
  // nothing is sent.
  expect(retry).toHaveBeenCalledExactlyOnceWith('the photo')
  expect(send).not.toHaveBeenCalled()
  vi.mocked(askUser).mockResolvedValueOnce(true)
  await save()
  expect(retry).toHaveBeenCalledOnce()
  expect(send).toHaveBeenCalledOnce()
})

/** A stored record that others change, and whose saves may get lost. */
function openStored(dish: Partial<Dish> & { picture?: string }, options: Partial<FormOptions<Dish>> = {}) {
  const stored = { data: dish as Partial<Dish> | null }
  // Cloned on each call, as over a network: the form never shares an object with the store, and
  // later changes of `stored.data` show up at the next reading.
  const load = vi.fn(async () => structuredClone({ code: 200, data: stored.data }))
  return { stored, load, ...open({ load, check: undefined, ...options }) }
}

test('what others have changed meanwhile stays; where both did, the user decides', async () => {
  const { stored, form, save, send } = openStored({ name: '番茄', price: 3 })
  await vi.waitFor(() => expect(form.name).toBe('番茄'))
  stored.data = { name: '番茄', price: 5 }
  form.name = '西红柿'
  await save()
  expect(askUser).not.toHaveBeenCalled()
  // Each side has changed a different field, so both changes fit together: the user's name and the
  // other person's price, without a question.
  expect(send).toHaveBeenLastCalledWith({ name: '西红柿', price: 5 })
})

test('a field that both have changed goes out only if the user says so; his entries stay', async () => {
  const { stored, form, save, send } = openStored({ name: '番茄', price: 3 })
  await vi.waitFor(() => expect(form.name).toBe('番茄'))
  stored.data = { name: '番茄炒蛋', price: 3 }
  form.name = '西红柿'
  vi.mocked(askUser).mockResolvedValueOnce(false)
  await save()
  expect(askUser).toHaveBeenCalledWith({ message: '这条记录刚被修改过', confirmText: '继续保存' })
  // Declining sends nothing and keeps the user's name in the field, so the second attempt can
  // still send it.
  expect([form.name, send.mock.calls.length]).toEqual(['西红柿', 0])
  vi.mocked(askUser).mockResolvedValueOnce(true)
  await save()
  expect(send).toHaveBeenCalledExactlyOnceWith({ name: '西红柿', price: 3 })
})

test('after “取消” the fields say what others have made of them, and keep what was typed', async () => {
  const { stored, form, field, save } = openStored({ name: '番茄', price: 3 })
  await vi.waitFor(() => expect(form.name).toBe('番茄'))
  stored.data = { name: '番茄', price: 12 }
  form.price = '5'
  vi.mocked(askUser).mockResolvedValueOnce(false)
  await save()
  expect([form.price, field('price').errorMessage]).toEqual(['5', '已被改为12'])
  // Entering the same value as the other person ends the disagreement, and the mark goes.
  form.price = '12'
  await nextTick()
  expect(field('price').errorMessage).toBeUndefined()
})

test('whoever stays after a save goes on from there: his own save is no colleague’s change', async () => {
  const { stored, form, save, send } = openStored({ name: '番茄', price: 3 }, { back: 0 })
  await vi.waitFor(() => expect(form.name).toBe('番茄'))
  // The back end takes over what it is sent, so the next comparison meets the user's own last
  // save.
  send.mockImplementation(async (dish) => {
    stored.data = structuredClone(dish)
    return reply(200)
  })
  // The last name is the one the record began with. Compared with the first reading it would look
  // untouched, and the save would lose it; the form has to compare with its latest save.
  for (const name of ['西红柿', '圣女果', '番茄']) {
    form.name = name
    await save()
    expect(stored.data!.name).toBe(name)
  }
  expect(askUser).not.toHaveBeenCalled()
})

test('a row that was added and saved is changed, not doubled, by whoever stays', async () => {
  const { stored, form, save, send } = openStored({ name: '番茄', price: 3, cooks: [] }, { back: 0 })
  await vi.waitFor(() => expect(form.cooks).toEqual([]))
  send.mockImplementation(async (dish) => {
    // The back end gives the new row the id 7, while the row was added to the form with an empty
    // one. The second save must bring the two together, or the row would be there twice.
    stored.data = structuredClone({ ...dish, cooks: dish.cooks!.map((cook) => ({ ...cook, id: 7 })) })
    return reply(200)
  })
  form.cooks!.push({ id: '', name: '陈' })
  await save()
  form.cooks![0].name = '李'
  await save()
  expect(stored.data!.cooks).toEqual([{ id: 7, name: '李' }])
})

test('what others have added and deleted again since the last save doesn’t come back', async () => {
  const cooks = [{ id: 1 }]
  const { stored, form, save, send } = openStored({ name: '番茄', price: 3, cooks }, { back: 0 })
  await vi.waitFor(() => expect(form.cooks).toEqual(cooks))
  await save()
  stored.data!.cooks = [{ id: 1 }, { id: 2 }]
  // Brings row 2 into the form, where it counts as read from the record and not as added by the
  // user. When it is gone from the store it therefore goes from the form too, while the user's own
  // row 3 stays.
  await refresh()
  expect(form.cooks).toHaveLength(2)
  stored.data!.cooks = cooks
  form.cooks!.push({ id: 3 })
  await save()
  expect(send.mock.lastCall![0].cooks).toEqual([{ id: 1 }, { id: 3 }])
})

test('rules hold for what two people have entered together', async () => {
  // Neither change breaks the rule alone: "贵" at 30 is fine, and so is "番茄" at 3. Only the merged
  // record fails, so the check has to run after merging, too.
  const check = ({ name, price }: Dish) => [
    name === '贵' && Number(price) < 10 && (['price', '太便宜'] as const),
  ]
  const { stored, form, field, save, send } = openStored({ name: '番茄', price: 30 }, { check } as never)
  await vi.waitFor(() => expect(form.name).toBe('番茄'))
  form.name = '贵'
  stored.data = { name: '番茄', price: 3 }
  await save()
  expect(send).not.toHaveBeenCalled()
  expect([form.price, field('price').errorMessage]).toEqual([3, '太便宜'])
})

test('a required choice isn’t marked while its own sheet is open', () => {
  // The least of an element that the form asks for: the focus goes outside the field, and
  // `closest` yields the sheet around the new place, or null. A sheet that doesn't contain the
  // field is taken for the field's own.
  const element = (layer: object | null) => ({ contains: () => false, closest: () => layer })
  const leave = (next: object | null) => {
    const { field } = open({ inPlace: true })
    field('price').onFocusout!({ currentTarget: element(null), relatedTarget: next } as never)
    return field('price').errorMessage
  }
  expect(leave(element({ contains: () => false }))).toBeUndefined()
  expect(leave(element(null))).toBe('请输入价格')
  expect(leave(null)).toBe('请输入价格')
  // The form itself stands in a sheet, and the user goes to its next field.
  expect(leave(element({ contains: () => true }))).toBe('请输入价格')
})

test('a record that is gone isn’t sent, and whoever returns to it is told', async () => {
  const { stored, form, save, send } = openStored({ name: '番茄', price: 3 })
  await vi.waitFor(() => expect(form.name).toBe('番茄'))
  stored.data = null
  await refresh()
  expect(showToast).toHaveBeenCalledWith('这条记录已不存在，可能已被删除')
  // The message from returning is wiped, so the next expectation can be met by `save` alone.
  vi.mocked(showToast).mockClear()
  await save()
  expect(showToast).toHaveBeenCalledWith('这条记录已不存在，可能已被删除')
  expect(send).not.toHaveBeenCalled()
})

test('what was signed goes out only as it was shown: others’ changes are shown first, and nothing is sent', async () => {
  const outdated = vi.fn(() => '请重新签名')
  const { stored, form, field, save, send } = openStored(
    { name: '番茄', price: 3 },
    { asShown: ['price'], outdated },
  )
  await vi.waitFor(() => expect(form.name).toBe('番茄'))
  form.name = '西红柿'
  stored.data = { name: '番茄', price: 5 }
  await save()
  expect(askUser).not.toHaveBeenCalled()
  expect(showToast).toHaveBeenCalledExactlyOnceWith('请重新签名')
  expect([form.price, field('price').errorMessage, send.mock.calls.length]).toEqual([5, '已被改为5', 0])
  // The form shows 5 by now, the same as the store, so this save goes out and `outdated` isn't
  // called again.
  await save()
  expect(outdated).toHaveBeenCalledOnce()
  expect(send).toHaveBeenCalledExactlyOnceWith({ name: '西红柿', price: 5 })
})

/** A form with photos. New ones can't be stored. */
function openPictured(picture: string, limit: number, fits = async () => true) {
  // Without a target an upload can't succeed. `fits` lets a test hold a new photo back in its
  // "uploading" state for as long as it likes.
  const photos = usePhotos({ limit, maxWidth: 0, shown: () => false, fits, target: () => undefined })
  // The name `picture` ties the photos to that field of the record: its comma-separated keys fill
  // them, and they are joined again for sending.
  const uploads = { picture: photos } as never
  return { photos, ...openStored({ name: '番茄', price: 3, picture }, { uploads }) }
}

test('photos that are named as fields begin with the record’s and go out with it', async () => {
  const { photos, stored, form, save, send } = openPictured('a,b', 9)
  await vi.waitFor(() => expect(photos.keys).toEqual(['a', 'b']))
  photos.join(['c'])
  stored.data = { ...stored.data, price: 5 }
  await save()
  expect(send).toHaveBeenLastCalledWith({ name: '番茄', price: 5, picture: 'a,b,c' })
  expect(form.price).toBe(5)
})

test.each([
  ['photos that others have added stay, and those that they have deleted are gone', 9, 'a,b', 'a,d', 'a,c,d'],
  ['a single photo is the one or the other', 1, 'a', 'd', 'c'],
])('%s', async (_, limit, before, now, sent) => {
  const { photos, stored, save, send } = openPictured(before, limit)
  await vi.waitFor(() => expect(photos.keys).toEqual(before.split(',')))
  // With room for nine, "a,b" has become "a,b,c" here and "a,d" in the store: b is deleted, c and
  // d are added, which gives "a,c,d". With room for one there is nothing to merge, so the user is
  // asked.
  photos.set(limit > 1 ? [...photos.keys, 'c'] : ['c'])
  Object.assign(stored.data!, { picture: now })
  if (limit === 1) vi.mocked(askUser).mockResolvedValueOnce(true)
  await save()
  expect(askUser).toHaveBeenCalledTimes(limit > 1 ? 0 : 1)
  expect(send).toHaveBeenCalledWith({ name: '番茄', price: 3, picture: sent })
  expect(photos.keys.join()).toBe(sent)
})

test('photos on their way, and those that failed, stay when others have changed the stored ones', async () => {
  let arrive = () => {}
  const upload = new Promise<boolean>((resolve) => (arrive = () => resolve(true)))
  const { photos, stored } = openPictured('a', 9, () => upload)
  await vi.waitFor(() => expect(photos.keys).toEqual(['a']))
  photos.queue([new File(['mine'], 'mine.png')])
  const returnTo = async (picture: string) => {
    Object.assign(stored.data!, { picture })
    await refresh()
    return photos.photos.map(({ key, state }) => key || state)
  }
  // The stored photo a gives way to b, while the user's own, which has no key yet, keeps its
  // place.
  expect(await returnTo('b')).toEqual(['uploading', 'b'])
  arrive()
  await photos.idle()
  // The upload has failed by now for want of a target. It still isn't dropped when the stored
  // photo changes again.
  expect(await returnTo('c')).toEqual(['failed', 'c'])
})

test('a photo that somebody else has replaced, too, says so where it stands', async () => {
  const { photos, stored, save } = openPictured('/a.png', 1)
  await vi.waitFor(() => expect(photos.keys).toEqual(['/a.png']))
  photos.set(['/mine.png'])
  Object.assign(stored.data!, { picture: '/theirs.png' })
  vi.mocked(askUser).mockResolvedValueOnce(false)
  await save()
  await nextTick()
  // The mark tells that somebody has changed the photo but, unlike that of a price, not into what.
  // The user's own photo stays in the field.
  expect([photos.fault, photos.keys]).toEqual(['已被他人修改', ['/mine.png']])
})

test('photos of two people that have no room together are shown, not sent; older ones too many stay', async () => {
  const { photos, stored, save, send } = openPictured('a', 2)
  await vi.waitFor(() => expect(photos.keys).toEqual(['a']))
  photos.set(['a', 'mine'])
  Object.assign(stored.data!, { picture: 'a,theirs' })
  // Merging gives a, mine and theirs, three photos where two have room. All are put into the field
  // for the user to choose from.
  await save()
  expect(send).not.toHaveBeenCalled()
  expect([...photos.keys].sort()).toEqual(['a', 'mine', 'theirs'])
  photos.set(['mine', 'theirs'])
  await save()
  expect(send).toHaveBeenCalledWith({ name: '番茄', price: 3, picture: 'mine,theirs' })

  const older = openPictured('a,b,c', 2)
  await vi.waitFor(() => expect(older.photos.keys).toHaveLength(3))
  older.form.price = 4
  await older.save()
  // Three stored photos exceed the limit of two, but the user hasn't touched them, so they don't
  // stop a change of the price.
  expect(older.send).toHaveBeenCalledWith({ name: '番茄', price: 4, picture: 'a,b,c' })
})

test('what the user changes counts as entered, not what the form begins with or proposes', async () => {
  const { form, edit, propose } = open({ begin: async () => ({ code: 200, data: { name: '青菜' } }) })
  await nextTick()
  edit({ name: '豆腐' })
  await nextTick()
  propose({ name: '萝卜', price: '3' })
  await nextTick()
  // The proposal fills the empty price but leaves the name that `edit` has set. Neither call
  // counts as an entry of the user; the direct change below does.
  expect({ ...form }).toEqual({ name: '豆腐', price: '3' })
  expect(noteEntry).not.toHaveBeenCalled()
  form.price = '4'
  await nextTick()
  expect(noteEntry).toHaveBeenCalledOnce()
})
