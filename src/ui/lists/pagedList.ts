import { computed, reactive, ref, type Ref } from 'vue'
import { isSet } from '@/services/codes'
import { mention } from '@/services/feedback'
import { CallFailed, refusalOf, type PageReply, type PageRequest, type Reply } from '@/services/http'
import { beginReading, useLook, useRenewal, usePageState, usePageToast } from '@/services/page'

type RowOf<Data> = NonNullable<Data> extends { records: (infer Row)[] } ? Row : unknown

interface ListOptions<Data, Filter extends object, Row> {
  /** Asks for one page. It gets the filter as it was when the first page was asked for. */
  load: (query: Filter & PageRequest) => Promise<Reply<Data>>
  filter?: () => Filter
  /** What tells a row from all others: it keeps its place on the screen, and no page shows it again. */
  keyOf?: (row: Row) => string | number | undefined
  /** Null leaves the size to the back end. */
  size?: number | null
  /** Further fields of the query for the next page, made from the last row and the number of pages. */
  after?: (last: Row, pages: number) => object
  /** What tells the end: the number of pages (the usual), the number of rows, or a page without rows. */
  end?: 'pages' | 'total' | 'emptyPage'
  /** Rows of a reply whose data is no page reply. */
  read?: (data: Data) => PageReply<Row>
  /** Takes the place of the back end's words where a page is refused. */
  refusal?: string
  /** No message tells that a page was refused; the user can ask for it again. */
  quiet?: boolean
}

/**
 * Every list that loads page by page. One fetch runs at a time, a reply to an overtaken question is dropped, and
 * after a failure the same page can be asked for again. Read anew, it keeps its length: nobody finds another row under
 * the finger.
 */
export function usePagedList<Data, Filter extends object = object, Row = RowOf<Data>>(
  options: ListOptions<Data, Filter, Row>,
): PagedList<Row> {
  const { size = 10, end = 'pages', read = (data: Data) => data as unknown as PageReply<Row> } = options
  const rows = ref([]) as Ref<Row[]>
  const picked = ref() as Ref<Row | undefined>
  const state = ref<PagedList<Row>['state']>('idle')
  const reason = ref<string>()
  const say = usePageToast(mention)
  const isSeen = usePageState()
  const total = ref(0)
  const pages = ref(1)
  const searches = ref(0)
  /** The last page that is shown. */
  let page = 0
  /** Rows that may have left the back end's list since then, so that those behind them have moved up. */
  let left = 0
  /** The page after the last one that was shown, if it held only known rows. */
  let known: Row[] | undefined
  let filter = {} as Filter
  const asked = ref('')
  /** The filter whose rows are shown. */
  const answered = ref('')
  /** The list is being read from its first page on. */
  const beginning = ref(false)
  let question = 0
  /** When the rows were asked for. */
  let shown = beginReading()

  function fail() {
    state.value = 'failed'
    // Rows of another filter must not stand under the name of this one.
    if (asked.value !== answered.value) rows.value = []
  }

  /** Undefined for a row without an id: it is never taken for another one. */
  function keyOf(row: Row) {
    const key = options.keyOf?.(row)
    return isSet(key) ? key : undefined
  }
  const sameAs = (row: Row) => (other: Row) => {
    const key = keyOf(row)
    return key !== undefined && String(key) === String(keyOf(other))
  }

  /** Reads the next page; with `anew` all pages that are shown, whose rows are then replaced together. */
  async function ask(anew = beginning.value, quiet = options.quiet): Promise<void> {
    const mine = ++question
    const reading = beginReading()
    const leftBefore = left
    const isSameFilter = asked.value === answered.value
    const next = Math.max(1, page + 1 - Math.ceil(left / (size ?? 1)))
    const until = !anew ? next : isSameFilter && rows.value.length ? page : 1
    let found = anew ? [] : rows.value
    let count = anew ? 1 : pages.value
    beginning.value = anew
    state.value = 'loading'
    reason.value = undefined
    if (!anew || !isSameFilter) picked.value = undefined
    try {
      for (let current = anew ? 1 : next; ; current++) {
        const last = found.at(-1)
        const reply = await options.load({
          ...filter,
          ...(last && options.after?.(last, count)),
          current,
          size: size ?? undefined,
        })
        if (mine !== question) return
        if (reading.isOvertaken()) return ask(anew, quiet)
        if (reply.code !== 200) {
          reason.value = options.refusal ?? refusalOf(reply)
          if (!quiet) say(reason.value)
          return fail()
        }
        const answer = reply.data ? read(reply.data) : undefined
        const records = answer?.records ?? []
        if (!found.length) count = Number(answer?.pages || 1)
        const added = records.filter((row) => !found.some(sameAs(row)))
        found = [...found, ...added]
        const sum = Number(answer?.total ?? found.length)
        // New rows at the top push known ones onto the next page, so that alone doesn't end the list. If the page after
        // it is the same once more, the back end counts more than it has.
        const isKnown = !added.length && current > page
        const isOver = isKnown && !!known && records.every((row) => known!.some(sameAs(row)))
        known = isKnown ? records : undefined
        const more =
          !isOver &&
          {
            pages: current < Number(answer?.pages ?? 0),
            total: records.length > 0 && found.length < sum,
            emptyPage: records.length > 0,
          }[end]
        if (more && current < until) {
          if (isSeen()) continue
          // The user has left the page: the rest is read when he comes back.
          return fail()
        }

        rows.value = found
        if (picked.value) picked.value = found.find(sameAs(picked.value))
        left -= leftBefore
        total.value = sum
        pages.value = count
        page = current
        answered.value = asked.value
        if (anew) shown = reading
        beginning.value = false
        state.value = more ? 'more' : 'end'
        return
      }
    } catch (error) {
      if (mine === question) fail()
      // The client has already told the user about a failed call.
      if (!(error instanceof CallFailed)) throw error
    }
  }

  function refresh() {
    filter = options.filter?.() ?? ({} as Filter)
    const now = JSON.stringify(filter)
    if (now !== asked.value) searches.value++
    asked.value = now
    return ask(true)
  }

  useLook(() => {
    const isBeginning = beginning.value && state.value === 'loading'
    if (state.value === 'idle' || isBeginning) return
    // Without a message: the user still reads why the step went wrong.
    if (shown.isInDoubt()) ask(true, true)
    else if (state.value === 'failed') ask(undefined, true)
  })

  const isRenewed = computed(() => beginning.value && asked.value === answered.value)
  useRenewal(() => {
    const { value: now } = state
    return isRenewed.value && rows.value.length && (now === 'loading' || now === 'failed') ? now : undefined
  })

  return reactive({
    rows,
    keyOf,
    picked,
    state,
    reason,
    total,
    pages,
    searches,
    starting: computed(() => !rows.value.length && (state.value === 'loading' || state.value === 'idle')),
    stale: computed(() => asked.value !== answered.value && rows.value.length > 0),
    renewing: computed(() => isRenewed.value && state.value === 'loading'),
    reload() {
      rows.value = []
      picked.value = undefined
      return refresh()
    },
    refresh,
    replace(row: Row) {
      const place = rows.value.findIndex(sameAs(row))
      if (place < 0) return
      rows.value[place] = row
      left++
    },
    remove(row: Row) {
      rows.value = rows.value.filter((other) => !sameAs(row)(other))
      left++
    },
    more() {
      if (state.value === 'more' || state.value === 'failed') return ask()
    },
  }) as PagedList<Row>
}

export interface PagedList<Row> {
  /** A page may change a row in place, say to mark it read. */
  rows: Row[]
  keyOf: (row: Row) => string | number | undefined
  /** The row that the user has picked. It stays when the list is read anew, but not when a further page is. */
  picked?: Row
  state: 'idle' | 'loading' | 'more' | 'end' | 'failed'
  /** Why the last page was refused. */
  reason?: string
  total: number
  /** How many pages the back end has, as it says with the first one; 1 until then. */
  pages: number
  /** Nothing to show yet, and an answer is on its way. */
  starting: boolean
  /** The rows are still those of the filter before. */
  stale: boolean
  /** The rows are being read anew for the same filter: others may take their places. */
  renewing: boolean
  /** Rises whenever the list starts over with another filter. */
  searches: number
  /** Starts over with the current filter; the old rows go at once. */
  reload: () => Promise<void>
  /**
   * Reads as many pages as are shown; with another filter, the first one. The rows stay until all are there, or until
   * another filter is refused.
   */
  refresh: () => Promise<void>
  /** Shows a row's new state in its old place, even if the back end no longer counts it to this list. */
  replace: (row: Row) => void
  /** Takes out a row that was deleted: until the list is read anew, it could be deleted again. */
  remove: (row: Row) => void
  /** Asks for the next page, or again for the one that failed. */
  more: () => Promise<void> | undefined
}
