/*
 * Two simulated people edit one record through real forms, in random steps, against a back end in
 * memory whose saves may be answered, refused, lost or stored late. The test keeps its own account
 * of the texts that each person has entered and removed, and compares it with the record after
 * each save that reports success. This works because each typed text is unique, so a lost, doubled
 * or returning one can be found by its name alone.
 */
import fc from 'fast-check'
import { beforeEach, expect, test, vi } from 'vitest'
import { createRenderer } from 'vue'
import { askUser, quietly, whileLoading } from '@/services/feedback'
import { CallFailed, type Reply } from '@/services/http'
import { useForm } from './form'

vi.mock('@/services/feedback')
vi.mock('@/services/navigation', async (original) => ({ ...(await original<object>()), noteEntry: vi.fn() }))
vi.mock('@/services/page', async (original) => ({
  ...(await original<object>()),
  usePage: () => ({ back: () => {}, saved: () => {}, later: () => {} }),
}))
beforeEach(() => {
  vi.clearAllMocks()
  vi.useFakeTimers()
  // An automatic mock returns undefined, so without these two the steps that are passed in would
  // never run.
  vi.mocked(quietly).mockImplementation((step) => step())
  vi.mocked(whileLoading).mockImplementation((_, step) => step())
})

interface Line {
  id?: number
  name: string
  number: string
}
interface Stock {
  place: string
  remark: string
  lines: Line[]
  picked: string[]
}

/** What becomes of a save on its way. */
type Fate = 'answered' | 'refused' | 'lost on its way' | 'stored without an answer' | 'stored late'

/** A back end that keeps one record, and gives new lines their ids. */
function backEnd() {
  const first = { place: '', remark: '', lines: [], picked: [] } as Stock
  const back = {
    record: first,
    lastId: 0,
    late: undefined as { record: Stock; from?: object } | undefined,
    fate: 'answered' as Fate,
  }
  const store = (record: Stock) => {
    const known = new Set(back.record.lines.map(({ id }) => id))
    // delete answers true just once for each id, so of two lines with the id 1 the first keeps it
    // and the copy gets a new one, as does a line whose id is no longer stored.
    const lines = record.lines.map((line) => ({
      ...line,
      id: known.delete(line.id) ? line.id : ++back.lastId,
    }))
    back.record = { ...record, lines }
  }
  return {
    back,
    store,
    load: async () => structuredClone({ code: 200, data: back.record }),
    async send(form: Stock): Promise<Reply> {
      const record = structuredClone(JSON.parse(JSON.stringify(form)) as Stock)
      if (back.fate === 'refused') return { code: 500, data: null }
      // A late save is only kept here, until a step waits for it. One without an answer is stored
      // before the failure is thrown, so the form hears the same as when the save was lost.
      if (back.fate === 'stored late') back.late = { record }
      if (['answered', 'stored without an answer'].includes(back.fate)) store(record)
      if (back.fate !== 'answered') throw new CallFailed()
      return { code: 200, data: null }
    },
  }
}

/** The record in a form. */
function openForm({ load, send }: ReturnType<typeof backEnd>) {
  // useForm is called in a component's setup, so one is mounted with a renderer whose nodes do
  // nothing. mount runs setup at once, which is why opened is set when it returns.
  let opened!: ReturnType<typeof useForm<Stock>>
  const nothing = () => null
  const screen = { insert: nothing, remove: nothing, parentNode: nothing, nextSibling: nothing }
  const make = () => ({})
  const nodes = { ...screen, createElement: make, createText: make, createComment: make }
  const write = { setText: nothing, setElementText: nothing, patchProp: nothing }
  createRenderer<object, object>({ ...nodes, ...write })
    .createApp({
      setup() {
        opened = useForm<Stock>({
          initial: { place: '', remark: '', lines: [], picked: [] },
          load,
          send,
          back: 0,
        })
        return nothing
      },
    })
    .mount({})
  return opened
}

/** Every text that is typed is another one, so that each can be found again. */
let lastText = 0
const text = () => `t${++lastText}`
const textsIn = (value: unknown): string[] => JSON.stringify(value).match(/t\d+/g) ?? []

const doubledIn = (texts: string[]) => texts.filter((text, i) => texts.indexOf(text) < i)

const changes: Record<string, (form: Stock, place: number) => unknown> = {
  'types a place': (form) => (form.place = text()),
  'types a remark': (form) => (form.remark = text()),
  'adds a line': ({ lines }) => lines.push({ name: text(), number: text() }),
  // The copy keeps the id of the first line, as in forms that begin with an earlier record.
  'copies a line': ({ lines }, place) =>
    lines[place] && lines.push({ ...lines[place], name: text(), number: text() }),
  'changes a line': ({ lines }, place) => lines[place] && (lines[place].number = text()),
  'deletes a line': ({ lines }, place) => lines.splice(place, 1),
  'picks something': ({ picked }) => picked.push(text()),
  'takes back a choice': ({ picked }, place) => picked.splice(place, 1),
}
const fates: Fate[] = ['answered', 'refused', 'lost on its way', 'stored without an answer', 'stored late']
/**
 * Four of the 13 choices are saves. A place from 0 to 2 may lie past the end of a list, and then
 * the change does nothing. goesOn is the answer if the form asks a question.
 */
const steps = fc.array(
  fc.record({
    who: fc.nat(1),
    does: fc.constantFrom(...Object.keys(changes), ...Array<string>(4).fill('saves'), 'waits'),
    place: fc.nat(2),
    fate: fc.constantFrom(...fates),
    goesOn: fc.boolean(),
  }),
  { minLength: 10, maxLength: 40, size: 'max' },
)

test('what two people enter is stored once, whatever becomes of their saves', async () => {
  async function play(steps: { who: number; does: string; place: number; fate: Fate; goesOn: boolean }[]) {
    const server = backEnd()
    const { back, store } = server
    // If just one person saves, nobody else can have changed the record, and the form has no
    // reason to ask him.
    const hasCompany = new Set(steps.filter(({ does }) => does === 'saves').map(({ who }) => who)).size > 1
    /** Somebody opens the record. */
    async function begin() {
      const form = openForm(server)
      await vi.runAllTimersAsync()
      return { ...form, entered: new Set<string>(), removed: new Set<string>(), wasAsked: false }
    }
    const people = [await begin(), await begin()]
    /** Texts that one person deleted and the other one stored again, after the app had asked. */
    const putBack = new Set<string>()

    /** Presses "save", and tells whether the form has reported success. */
    async function press({ save }: (typeof people)[0], fate: Fate) {
      back.fate = fate
      const done = vi.fn()
      // A save that throws counts as one without success. The timers have to run before the save
      // is awaited, or one that waits for a timer would never end.
      const saving = save({ done }).catch(() => {})
      await vi.runAllTimersAsync()
      await saving
      return done.mock.calls.length > 0
    }

    /** Texts that one person has deleted are no longer expected, also if the other one had entered them. */
    function forget(before: string[], { entered }: (typeof people)[0]) {
      const now = textsIn(back.record)
      for (const text of before) if (!now.includes(text)) entered.delete(text)
    }

    for (const { who, does, place, fate, goesOn } of steps) {
      const me = people[who]
      if (does === 'waits') {
        if (!back.late) continue
        const before = textsIn(back.record)
        store(back.late.record)
        forget(
          before,
          people.find((one) => one !== back.late!.from)!,
        )
        back.late = undefined
      } else if (does !== 'saves') {
        const before = textsIn(me.form)
        changes[does](me.form, place)
        const now = textsIn(me.form)
        for (const text of now) if (!before.includes(text)) me.entered.add(text)
        for (const text of before) if (!now.includes(text)) me.removed.add(text)
      } else {
        const before = textsIn(back.record)
        vi.mocked(askUser).mockClear().mockResolvedValue(goesOn)
        const isDone = await press(me, fate)
        // send can't tell who is saving, so the owner is noted here. A save that still waits from
        // an earlier step keeps its owner.
        if (back.late) back.late.from ??= me
        // Once asked, a form counts as asked until it is opened anew, and the stricter checks
        // below are left out for it.
        me.wasAsked ||= vi.mocked(askUser).mock.calls.length > 0
        // Somebody who works alone is never asked about his own changes.
        expect(me.wasAsked && !hasCompany).toBe(false)
        // After a failure the entered texts stay noted, and must be in the record after the next
        // success.
        if (!isDone) continue

        const now = textsIn(back.record)
        expect(now).toEqual(expect.arrayContaining([...me.entered].filter((text) => !me.removed.has(text))))
        if (!me.wasAsked) {
          // The sides are swapped: what is doubled now must have been doubled before, so an older
          // double passes and a new one doesn't.
          expect(doubledIn(before)).toEqual(expect.arrayContaining(doubledIn(now)))
          const mayStay = [...doubledIn(before), ...putBack]
          expect(now.filter((text) => me.removed.has(text) && !mayStay.includes(text))).toEqual([])
          expect(now).toEqual(expect.arrayContaining(before.filter((text) => !me.removed.has(text))))
        } else for (const text of now) if (!before.includes(text)) putBack.add(text)
        forget(before, people[1 - who])
        // This form is about to be replaced. If its late save stayed, a later step that waits
        // would find no owner among the people and could forget the wrong person's texts.
        if (back.late?.from === me) back.late = undefined
        people[who] = await begin()
        await press(people[who], 'answered')
        // Opening the record and saving it without a change must leave the same texts in the same
        // order.
        expect(textsIn(back.record)).toEqual(now)
      }
    }
  }
  await fc.assert(fc.asyncProperty(steps, play), { numRuns: 200 })
}, 60_000)
