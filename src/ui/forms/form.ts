import { getCurrentInstance, nextTick, reactive, watch, watchEffect } from 'vue'
import { sendForm } from '@/services/creates'
import { showToast } from '@/services/feedback'
import { keysOf } from '@/services/files'
import { accepted, mentionState, refusalOf, type Reply } from '@/services/http'
import { noteEntry, topPage } from '@/services/navigation'
import { beginReading, useLook, usePage, usePageToast } from '@/services/page'
import { tellIfLeft } from '@/services/sending'
import { useBusy } from '@/ui/busy'
import type { Photos } from '@/ui/media/photos'
import { isUploading, maySend, type Uploads } from '@/ui/media/uploads'
import { createRecord } from '@/ui/records/record'
import { isAlike } from './alike'
import { GONE, maySave, useLatest, wordsFor } from './latest'
import { changesIn, merge, type Changed } from './merge'
import type { RowKeys } from './rows'

/** A field of the form, or one inside a row: "staffList.2.name". */
type FieldName<Form> = (keyof Form & string) | `${string}.${string}`
/** What is wrong, and with which field; without a field it is only said. */
type Fault<Form> = [field: FieldName<Form> | '', text: string]

/** A list of faults, with false or empty entries for what is right. */
export type Faults<Form = object> = (Fault<Form> | false | '' | 0 | null | undefined)[]

export interface FormOptions<Form> {
  /** What an empty form holds, and what a loaded record may lack. */
  initial: Form
  /**
   * Reads the record that is edited. Until it is there, nothing is saved. It is read again right before the form is
   * sent, to keep the changes of others, so it must change nothing, and return every field that is saved.
   */
  load?: () => Promise<Reply<Partial<Form> | null>>
  /**
   * In place of `load`, where the form begins with what the page has already (see `edit`): only reads that again. Gives
   * nothing where that isn't possible, after it has told the user why.
   */
  latest?: () => Promise<Reply<Partial<Form> | null> | void>
  /** For lists whose rows have no id: the field that tells them apart, by the name of the list. */
  rowKeys?: RowKeys
  /**
   * Groups of fields that mean nothing without each other, a person's name and phone say: where two people have changed
   * one, it goes out as one or the other has entered it.
   */
  together?: (keyof Form & string)[][]
  /**
   * Every possible fault in the order of the checks: `!form.name && ['name', '请输入名称']`. Those of rows come from
   * `...form.rows.flatMap((row, i): Faults => [!row.name && [`rows.${i}.name`, '请输入名称']])`.
   */
  check?: (form: Form) => Faults<Form>
  /** Marks all wrong fields without a message, and each field when it is left; else the first is marked and said. */
  inPlace?: boolean
  /** One message for all faults, besides the marks. */
  wrong?: string
  /** Reads the first values of a new record, where the page doesn't know them. */
  begin?: () => Promise<Reply<Partial<Form> | null>>
  /**
   * Photos and files: the form waits for them, and is sent without a failed one only if the user agrees. By the names
   * of their fields, `{ rawPicture: photos }`, they show the record's photos, and are sent with the form.
   */
  uploads?: Uploads[] | { [Name in keyof Form]?: Photos }
  /**
   * These fields go out only as they were shown, say because they are signed. If somebody else has changed one of them,
   * the form shows that, and nothing is sent.
   */
  asShown?: (keyof Form & string)[]
  /** Called then: takes back what no longer holds, a signature say, and may give other words for the message. */
  outdated?: () => string | void
  /** Sends the form. No reply means that it wasn't sent, say because the user said no. */
  send: (form: Form) => Promise<Reply | void> | void
  /**
   * Whether reading the record tells that a save without an answer has arrived. Not so for a button that does more than
   * save, say hands the record in.
   */
  findable?: boolean
  /** The message after `code` 200, or a function that may return it. */
  done?: string | ((reply: Reply) => string | undefined | void)
  /** Takes the place of the back end's words after a refusal; an empty one says nothing. */
  refusal?: string
  /** The field that a refusal is about, if any: it shows the back end's words, in place of a message. */
  refusedField?: (reply: Reply) => FieldName<Form> | undefined
  /** How many pages to go back after `code` 200; 0 stays. */
  back?: number
  /** Takes the place of going back, say to show the next step of a long entry, which has a form of its own. */
  next?: (reply: Reply) => void
  /** How many milliseconds after the reply the page goes back or on. */
  after?: number
}

/** Whether the user leaves the field, and doesn't only open the sheet that belongs to it. */
function isLeft({ currentTarget, relatedTarget }: Partial<FocusEvent> = {}) {
  const field = currentTarget as Element | null
  const next = relatedTarget as Element | null
  const layer = next?.closest('.van-popup')
  return !field?.contains(next) && (!layer || layer.contains(field))
}

/** A form from its record to its reply: loaded, edited as a copy, checked, and sent once. */
export function useForm<Form extends object>(options: FormOptions<Form>) {
  const { initial, load, latest = load, begin, inPlace, wrong } = options
  let current = options
  // On return, say from the page on which its files are uploaded, it shows what has changed.
  const page = usePage({ refresh: () => load && renew() })
  const sayState = usePageToast(mentionState)
  let shown = beginReading()
  // The same after a step that went wrong: a deletion without an answer, say, may have been done.
  useLook(() => load && record.data && shown.isInDoubt() && renew())
  const { busy, once } = useBusy()
  const form = reactive({}) as Form
  /** The form as it was before the user changed it, as JSON. */
  let original = ''
  const others = useLatest<Form>(options.rowKeys, options.together)
  const faults = reactive<Record<string, string | undefined>>({})
  /**
   * Values that the back end has refused, or that others have changed. Their fields are marked until they change, but
   * may be sent as they are.
   */
  let notes: { fault: Fault<Form>; value: unknown }[] = []

  const photos = Array.isArray(options.uploads)
    ? []
    : Object.entries((options.uploads ?? {}) as Record<string, Photos>)
  const keysIn = (field: Photos) => field.keys.join(',')
  /** The form with the keys of its photos. */
  const entered = (): Form => ({
    ...form,
    ...Object.fromEntries(photos.map(([name, field]) => [name, keysIn(field)])),
  })

  /** Fields with several photos are merged photo by photo, so that those that others have added stay. */
  const withPhotos = (values: Form, write: (keys: string) => unknown): Form => {
    const several = photos.filter(([, field]) => field.limit > 1)
    const keys = several.map(([name]) => [name, write(String(values[name as keyof Form] ?? ''))])
    return { ...values, ...Object.fromEntries(keys) }
  }
  const apart = (values: Form) => withPhotos(values, keysOf)
  const joined = (values: Form) => withPhotos(values, (keys) => keys)

  /** Fills the gaps of a record: null becomes an empty field, a missing field gets its value from `known`. */
  function whole(values: Partial<Form> = {}, known = initial): Form {
    const told = Object.entries(values).filter(([, value]) => value !== undefined)
    const empty = (name: string) => initial[name as keyof Form]
    return { ...known, ...Object.fromEntries(told.map(([name, value]) => [name, value ?? empty(name)])) }
  }
  function show(values: Form, isAnew = false) {
    for (const name in form) delete form[name]
    // Null becomes undefined: some fields would show it as a word.
    Object.assign(
      form,
      JSON.parse(JSON.stringify(values), (_, value) => value ?? undefined),
    )
    for (const [name, field] of photos) {
      const keys = keysOf(String(values[name as keyof Form] ?? ''))
      // Photos that have failed or are on their way belong to this record, but not to the next one.
      if (isAnew) field.set(keys)
      else field.follow(keys)
    }
  }
  /** Tells one entry from the next: a new object whenever the form begins anew. */
  let entry = {}
  /** Begins anew with these values; what they lack is as in an empty form. */
  function edit(values?: Partial<Form>) {
    entry = {}
    original = JSON.stringify(whole(values))
    show(JSON.parse(original), true)
    notes = []
    others.begin()
    mark([])
  }
  edit()
  /** Fills in what is still empty. That doesn't count as a change by the user. */
  function propose(values: Partial<Form>) {
    const still = Object.entries(values).filter(([name]) => !form[name as keyof Form])
    const proposed = Object.fromEntries(still) as Partial<Form>
    original = JSON.stringify({ ...JSON.parse(original), ...proposed })
    Object.assign(form, proposed)
  }
  // Unlike other records, this one isn't read anew by itself: that would replace what was typed.
  const record = createRecord<Partial<Form>>(load ?? begin ?? (async () => ({ code: 200, data: {} })))
  record.read()
  if (load ?? begin) watch(() => record.data, edit, { flush: 'sync' })

  const valueOf = (name: string) =>
    name
      .split('.')
      .reduce<unknown>((value, part) => (value as Record<string, unknown> | undefined)?.[part], entered())
  const noted = () =>
    notes.filter(({ fault, value }) => isAlike(valueOf(fault[0]), value)).map(({ fault }) => fault)
  function note(faults: Fault<Form>[]) {
    notes = faults.map((fault) => ({ fault, value: valueOf(fault[0]) }))
    mark(faults)
  }
  const noteChanges = (changes: Changed[]) =>
    note(changes.map((one) => [one.name as FieldName<Form>, wordsFor(one)]))
  const findFaults = () => [...(current.check?.(entered()) ?? []), ...noted()].filter((fault) => !!fault)
  const faultOf = (name: string) => findFaults().find(([field]) => field === name)?.[1]
  const here = getCurrentInstance()!.proxy!
  function mark(found: Fault<Form>[]) {
    for (const name in faults) delete faults[name]
    for (const [name, text] of found) if (name) faults[name] ??= text
    if (!found.length) return
    nextTick(() => {
      const text = (here.$el as Node).parentElement?.querySelector('.van-field__error-message')
      text?.scrollIntoView({ block: 'center', behavior: 'smooth' })
    })
  }
  watchEffect(() => photos.forEach(([name, field]) => (field.fault = faults[name])))
  watch(
    entered,
    (values) => {
      if (!isAlike(values, JSON.parse(original))) noteEntry()
      // A mark goes as soon as its field is in order.
      for (const name in faults) faults[name] &&= faultOf(name)
    },
    { deep: true },
  )

  function isRight() {
    const found = findFaults()
    const marked = inPlace ? found.filter(([name]) => name) : found.slice(0, 1)
    mark(marked)
    if (!found.length) return true
    if (wrong || !inPlace || !marked.length) showToast(wrong ?? found[0][1])
    return false
  }

  const isAsShown = (name: string, { asShown = [] }: FormOptions<Form>) =>
    asShown.some((one) => one === name.split('.')[0])
  /** What others have changed of the fields that go out only as they were shown. */
  const changesAsShown = (value: Form, by: FormOptions<Form>) =>
    changesIn(entered(), value).filter(({ name }) => isAsShown(name, by))

  /** Shows the record as it is now; what the user has changed stays. */
  function adopt(now: Form, value: Form) {
    if (isAlike(JSON.parse(original), now)) return
    original = JSON.stringify(now)
    show(value)
  }
  /** Shows what others have changed. If the user has changed the same fields, he is asked when he saves instead. */
  async function renew(): Promise<unknown> {
    if (!record.data) return record.state === 'failed' && record.read()
    const reading = beginReading()
    const reply = await load!()
    // The answer may be from before a save that has ended meanwhile.
    if (reading.isOvertaken()) return renew()
    if (reply.code !== 200) return
    shown = reading
    // The user's deletion got no answer, or a colleague has deleted it.
    if (!reply.data) return sayState(GONE)
    const before: Form = JSON.parse(original)
    const now = whole(reply.data, before)
    const { value, clashes } = others.join(apart(before), apart(entered()), apart(now))
    if (!clashes.length && !changesAsShown(joined(value), options).length) adopt(now, joined(value))
  }

  /** Reads the record in the form in which it is merged: several photos as a list. */
  async function readNow() {
    const reply = await latest!()
    return reply && { ...reply, data: reply.data && apart(whole(reply.data, JSON.parse(original))) }
  }

  /** The values to send; undefined if the record can't be saved like this. */
  async function toSend() {
    const before: Form = JSON.parse(original)
    const mine = entered()
    if (!latest) return merge(before, mine, before).value
    const opened = topPage.value
    const found = await others.read(apart(before), apart(mine), readNow)
    if (!found) return
    const { clashes } = found
    const [now, value] = [joined(found.now), joined(found.value)]
    const unseen = [...changesAsShown(value, current), ...clashes]
    const isOutdated = unseen.some(({ name }) => isAsShown(name, current))
    if (!isOutdated && !(await maySave(clashes, opened))) return noteChanges(clashes)
    adopt(now, value)
    if (isOutdated) {
      const text = current.outdated?.() || '这条记录刚被修改过，请核对后再提交'
      noteChanges(unseen)
      return showToast(text)
    }
    // The entries of two people may each be right, but wrong together.
    if (!isRight()) return tellIfLeft(opened)
    // Two people may have added more than there is room for: the user sees all of it, and takes out what is too much.
    const countIn = (values: Form, name: string) => keysOf(String(values[name as keyof Form] ?? '')).length
    const full = photos.find(
      ([name, { limit }]) => countIn(value, name) > Math.max(limit, countIn(now, name)),
    )
    if (full) return void showToast(`超出最大允许上传的图片张${full[1].limit}数`)
    return value
  }

  async function run() {
    const { uploads = [], send, findable = true, done, refusal, back = 1, after = 0 } = current
    const { next = () => page.back(back) } = current
    notes = []
    const fields = Object.values(uploads)
    // A photo that is still being uploaded would be taken for a missing one.
    if (!record.data || isUploading(fields) || !isRight()) return
    if (!(await maySend(fields))) return
    const values = await toSend()
    if (!values) return
    const step = async () => sendForm(entry, () => send(values))
    const load = latest && findable ? readNow : undefined
    const reply = await others.send(apart(JSON.parse(original)), apart(values), step, load)
    if (!reply) return
    const name = reply.code === 200 ? undefined : current.refusedField?.(reply)
    if (name) note([[name, refusalOf(reply)]])
    // Whoever has left the page doesn't see the field.
    if (!accepted(reply, name && page.isTop() ? '' : refusal)) return
    page.saved()
    // If the page stays open, the next changes begin from here.
    original = JSON.stringify(values)
    const text = typeof done === 'function' ? done(reply) : done
    if (text) showToast(text)
    if (!back) return
    page.later(after, () => next(reply))
    return 'leaving'
  }

  return {
    form,
    /** For `RecordView` around the fields. */
    record,
    busy,
    edit,
    propose,
    /** Checks and sends. A second button of the form names what it does differently. */
    save: (other?: Partial<FormOptions<Form>>) =>
      once(() => {
        current = { ...options, ...other }
        return run()
      }),
    /** Binds a field to its name, so that it shows what is wrong with it. */
    field: (name: FieldName<Form>) => ({
      errorMessage: faults[name],
      ...(inPlace && {
        onFocusout: (event?: FocusEvent) => void (isLeft(event) && (faults[name] = faultOf(name))),
      }),
    }),
    /** What is wrong with a row, or with anything in it, where the page shows it as one. */
    faultIn: (name: string) =>
      Object.entries(faults).find(([field, text]) => text && `${field}.`.startsWith(`${name}.`))?.[1],
  }
}
