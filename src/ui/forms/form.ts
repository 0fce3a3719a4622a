import { getCurrentInstance, nextTick, reactive, watch } from 'vue'
import { showToast } from '@/services/feedback'
import { refusalOf, type Reply } from '@/services/http'
import { usePage } from '@/services/page'
import { useBusy } from '@/ui/busy'
import { maySend, type Uploads } from '@/ui/media/uploads'
import { useRecord } from '@/ui/records/record'

/** A field of the form, or one inside a row: "staffList.2.name". */
type FieldName<Form> = (keyof Form & string) | `${string}.${string}`
/** What is wrong, and with which field; without a field it is only said. */
type Fault<Form> = [field: FieldName<Form> | '', text: string]

/** Faults among conditions that aren't met. */
export type Faults<Form = object> = (Fault<Form> | false | '' | 0 | null | undefined)[]

export interface FormOptions<Form> {
  /** What an empty form holds, and what a loaded record may lack. */
  initial: Form
  /** Reads the record that is edited. Until it is there, nothing is saved. */
  load?: () => Promise<Reply<Partial<Form> | null>>
  /**
   * Every possible fault in the order of the checks: `!form.name && ['name', '请输入名称']`. Those of rows come from
   * `...form.rows.flatMap((row, i): Faults => [!row.name && [`rows.${i}.name`, '请输入名称']])`.
   */
  check?: (form: Form) => Faults<Form>
  /** Marks all wrong fields without a message, and each field when it is left; else the first is marked and said. */
  inPlace?: boolean
  /** Photos and files of the form: it waits for them, and goes without one that failed only if the user says so. */
  uploads?: Uploads[]
  /** Sends the form. No reply means that it wasn't sent, say because the user said no. */
  send: (form: Form) => Promise<Reply | void> | void
  /** Said after `code` 200, or a step that may give the words. */
  done?: string | ((reply: Reply) => string | undefined | void)
  /** Takes the place of the back end's words after a refusal; an empty one says nothing. */
  refusal?: string
  /** How many pages to go back after `code` 200; 0 stays. */
  back?: number
  /** Takes the place of going back, say to show the next step of a long entry, which has a form of its own. */
  next?: (reply: Reply) => void
  /** How many milliseconds later. */
  after?: number
}

/** Fields turn numbers into text, and nothing into an empty one. What the user has left alone goes back as it came. */
function asItCame(value: unknown, before: unknown): unknown {
  if (value === String(before ?? '')) return before
  if (!before || !value || typeof before !== 'object' || typeof value !== 'object') return value
  const known = before as Record<string, unknown>
  if (Array.isArray(value)) return value.map((one, i) => asItCame(one, known[i]))
  return Object.fromEntries(Object.entries(value).map(([name, one]) => [name, asItCame(one, known[name])]))
}

/** A form from its record to its reply: loaded, edited as a copy, checked, and sent once. */
export function useForm<Form extends object>(options: FormOptions<Form>) {
  const { initial, load, inPlace } = options
  let current = options
  const page = usePage()
  const { busy, once } = useBusy()
  const form = reactive({}) as Form
  /** The form as it was before the user changed it, as JSON. */
  let original = ''
  const faults = reactive<Record<string, string | undefined>>({})

  /** Begins anew with these values; what they lack is as in an empty form. */
  function edit(values: Partial<Form> = {}) {
    const known = Object.entries(values).filter(([, value]) => (value ?? undefined) !== undefined)
    original = JSON.stringify({ ...initial, ...Object.fromEntries(known) })
    for (const name in form) delete form[name]
    Object.assign(form, JSON.parse(original))
    mark([])
  }
  edit()
  const record = useRecord<Partial<Form>>(load ?? (async () => ({ code: 200, data: {} })))
  if (load) watch(() => record.data, edit, { flush: 'sync' })

  const findFaults = () => (current.check?.(form) ?? []).filter((fault) => !!fault)
  const faultOf = (name: string) => findFaults().find(([field]) => field === name)?.[1]
  function mark(found: Fault<Form>[]) {
    for (const name in faults) delete faults[name]
    for (const [name, text] of found) if (name) faults[name] ??= text
  }
  // A mark goes as soon as its field is in order.
  watch(form, () => {
    for (const name in faults) faults[name] &&= faultOf(name)
  })

  const here = getCurrentInstance()!.proxy!
  function isRight() {
    const found = findFaults()
    const marked = inPlace ? found.filter(([name]) => name) : found.slice(0, 1)
    mark(marked)
    if (!found.length) return true
    if (!inPlace || !marked.length) showToast(found[0][1])
    nextTick(() => {
      const text = (here.$el as Node).parentElement?.querySelector('.van-field__error-message')
      text?.scrollIntoView({ block: 'center', behavior: 'smooth' })
    })
    return false
  }

  async function run() {
    const { uploads = [], send, done, refusal, back = 1, next = () => page.back(back), after = 0 } = current
    if (!record.data || !isRight()) return
    if (!(await maySend(uploads))) return
    const reply = await send(asItCame(form, JSON.parse(original)) as Form)
    if (!reply) return
    if (reply.code !== 200) return showToast(refusal ?? refusalOf(reply, 'message'))
    page.saved()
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
    /** Checks and sends. A second button of the form names what it does differently. */
    save: (other?: Partial<FormOptions<Form>>) =>
      once(() => {
        current = { ...options, ...other }
        return run()
      }),
    /** Binds a field to its name, so that it shows what is wrong with it. */
    field: (name: FieldName<Form>) => ({
      errorMessage: faults[name],
      ...(inPlace && { onFocusout: () => (faults[name] = faultOf(name)) }),
    }),
  }
}
