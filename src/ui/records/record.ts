import { reactive, ref, type Ref } from 'vue'
import { mention } from '@/services/feedback'
import { CallFailed, refusalOf, type Reply } from '@/services/http'
import { beginReading, useLook, useRenewal, usePage, usePageToast } from '@/services/page'

/** In ms. */
const QUICK = 300

type Load<Data> = () => Promise<Reply<Data | null>>

/**
 * One record that a page shows, read at once; a refused or failed one can be asked for again. It is also read again
 * after a step that was refused or got no answer, so what the user types, ticks or arranges belongs in a form, or in a
 * `createRecord`.
 */
export function useRecord<Data>(load: Load<Data>, refusal?: string) {
  const record = createRecord(load, refusal, true)
  record.read()
  return record
}

/** A record that is read at every arrival on its page; what is shown stays until the answer. */
export function useFreshRecord<Data>(load: Load<Data>, refusal?: string) {
  const record = createRecord(load, refusal, true)
  usePage({ refresh: record.read })
  return record
}

/**
 * A record that is read only when the page says so; with `inDoubt` also after a step that was refused or got no answer.
 * `refusal` takes the place of the back end's words; an empty one shows no message.
 */
export function createRecord<Data>(load: Load<Data>, refusal?: string, inDoubt = false): LoadedRecord<Data> {
  const data = ref() as Ref<Data | undefined>
  const state = ref<LoadedRecord<Data>['state']>('loading')
  const reason = ref<string>()
  const say = usePageToast(mention)
  let question = 0
  /** When what is shown was asked for. */
  let shown = beginReading()

  async function ask(quiet = refusal === ''): Promise<void> {
    const mine = ++question
    const reading = beginReading()
    state.value = 'loading'
    reason.value = undefined
    try {
      const reply = await load()
      if (mine !== question) return
      if (reading.isOvertaken()) return ask(quiet)
      const agreed = reply.code === 200
      if (agreed) shown = reading
      // 0 and false are records too.
      if (agreed && reply.data !== null && reply.data !== undefined && reply.data !== '') {
        data.value = reply.data
        state.value = 'ready'
        return
      }
      // The record is gone. After a refusal it may still be there, and stays.
      if (agreed) data.value = undefined
      reason.value = refusal || (agreed ? '暂无数据' : refusalOf(reply))
      if (!quiet) say(reason.value)
      state.value = 'failed'
    } catch (error) {
      if (mine === question) state.value = 'failed'
      // The client has already told the user about a failed call.
      if (!(error instanceof CallFailed)) throw error
    }
  }
  const read = () => ask()
  useLook(() => {
    const isOnItsWay = question > 0 && state.value === 'loading'
    // Without a message: the user still reads why the step went wrong.
    if (!isOnItsWay && (state.value === 'failed' || (inDoubt && shown.isInDoubt()))) ask(true)
  })

  useRenewal(() => (data.value === undefined || state.value === 'ready' ? undefined : state.value))

  function reload() {
    data.value = undefined
    return read()
  }

  let leaving: ReturnType<typeof setTimeout>
  async function refresh() {
    clearTimeout(leaving)
    const mine = setTimeout(() => state.value === 'loading' && (data.value = undefined), QUICK)
    leaving = mine
    await read()
    clearTimeout(mine)
    if (state.value === 'failed') data.value = undefined
  }

  return reactive({ data, state, reason, read, reload, refresh }) as LoadedRecord<Data>
}

export interface LoadedRecord<Data> {
  /** A page may change it in place. */
  data: Data | undefined
  state: 'loading' | 'ready' | 'failed'
  /** Why it was refused. */
  reason: string | undefined
  /** Reads the record again; what is shown stays until the answer. */
  read: () => Promise<void>
  /** Reads another record; the one shown goes at once. */
  reload: () => Promise<void>
  /** Reads another record; the one shown stays only for a quick answer, so that nothing flickers. */
  refresh: () => Promise<void>
}
