import { computed, reactive, ref, type Ref } from 'vue'
import { CallFailed, refusalOf, type PageReply, type PageRequest, type Reply } from '@/services/http'
import { looksAgain, usePageToast, useRetry, useSecondLook } from '@/services/page'

type RowOf<Data> = NonNullable<Data> extends { records: (infer Row)[] } ? Row : unknown

interface ListOptions<Data, Filter extends object, Row> {
  /** Asks for one page. It gets the filter as it was when the first page was asked for. */
  load: (query: Filter & PageRequest) => Promise<Reply<Data>>
  filter?: () => Filter
  /** What tells a row from all others: it keeps its place on the screen, and no page shows it again. */
  keyOf?: (row: Row) => string | number | undefined
  /** Null leaves the size to the back end. */
  size?: number | null
  /** What a further page is asked for besides: the last row and the number of pages tell it. */
  after?: (last: Row, pages: number) => object
  /** What tells the end: the number of pages (the usual), the number of rows, or a page without rows. */
  end?: 'pages' | 'total' | 'emptyPage'
  /** Rows of a reply whose data is no page reply. */
  read?: (data: Data) => PageReply<Row>
  /** Takes the place of the back end's words where a page is refused. */
  refusal?: string
  /** A refused page is not spoken of; it can be asked for again. */
  quiet?: boolean
}

/**
 * Every list that loads page by page. One fetch runs at a time, a reply to an overtaken question is dropped, and
 * after a failure the same page can be asked for again.
 */
export function usePagedList<Data, Filter extends object = object, Row = RowOf<Data>>(
  options: ListOptions<Data, Filter, Row>,
): PagedList<Row> {
  const {
    keyOf,
    size = 10,
    end = 'pages',
    read = (data: Data) => data as unknown as PageReply<Row>,
  } = options
  const rows = ref([]) as Ref<Row[]>
  const picked = ref() as Ref<Row | undefined>
  const state = ref<PagedList<Row>['state']>('idle')
  const reason = ref<string>()
  const say = usePageToast()
  const total = ref(0)
  const pages = ref(1)
  const searches = ref(0)
  /** The last page that arrived; 0 until the first one has answered the newest question. */
  const page = ref(0)
  /** Rows that may have left the back end's list since then, so that those behind them have moved up. */
  let left = 0
  let filter = {} as Filter
  /** The filter that the rows answer. */
  let answered = ''
  let question = 0

  function fail() {
    state.value = 'failed'
    // Rows of another filter must not stand under the name of this one.
    if (JSON.stringify(filter) !== answered) rows.value = []
  }

  const sameAs = (row: Row) => (other: Row) => {
    const key = keyOf?.(row)
    return key !== undefined && String(key) === String(keyOf!(other))
  }

  async function ask() {
    const mine = ++question
    const first = !page.value
    const leftBefore = left
    const wanted = Math.max(1, page.value + 1 - Math.ceil(left / (size ?? 1)))
    const last = first ? undefined : rows.value.at(-1)
    state.value = 'loading'
    reason.value = undefined
    const kept = looksAgain && first ? picked.value : undefined
    // After a step that went wrong, the user still reads why.
    const quiet = options.quiet || looksAgain
    picked.value = kept
    try {
      const reply = await options.load({
        ...filter,
        ...(last && options.after?.(last, pages.value)),
        current: wanted,
        size: size ?? undefined,
      })
      if (mine !== question) return
      if (reply.code !== 200) {
        reason.value = options.refusal ?? refusalOf(reply)
        if (!quiet) say(reason.value)
        return fail()
      }
      const answer = reply.data ? read(reply.data) : undefined
      const records = answer?.records ?? []
      rows.value = first
        ? records
        : [...rows.value, ...records.filter((row) => !rows.value.some(sameAs(row)))]
      if (first) picked.value = kept && rows.value.find(sameAs(kept))
      left -= leftBefore
      total.value = Number(answer?.total ?? rows.value.length)
      if (first) pages.value = Number(answer?.pages || 1)
      page.value = wanted
      answered = JSON.stringify(filter)
      const more = {
        pages: wanted < Number(answer?.pages ?? 0),
        total: records.length > 0 && rows.value.length < total.value,
        emptyPage: records.length > 0,
      }[end]
      state.value = more ? 'more' : 'end'
    } catch (error) {
      if (mine === question) fail()
      // Of a failed call the client has told the user.
      if (!(error instanceof CallFailed)) throw error
    }
  }

  function refresh() {
    const before = JSON.stringify(filter)
    filter = options.filter?.() ?? ({} as Filter)
    if (JSON.stringify(filter) !== before) searches.value++
    page.value = 0
    pages.value = 1
    left = 0
    return ask()
  }

  useRetry(() => state.value === 'failed' && ask())
  useSecondLook(() => state.value !== 'idle' && state.value !== 'loading' && refresh())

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
    stale: computed(() => !page.value && rows.value.length > 0),
    reload() {
      rows.value = []
      return refresh()
    },
    refresh,
    replace(row: Row) {
      const place = rows.value.findIndex(sameAs(row))
      if (place < 0) return
      rows.value[place] = row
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
  keyOf?: (row: Row) => string | number | undefined
  /** The one row that the user has picked; every request clears it, and so do new rows, but not those after a step that went wrong. */
  picked?: Row
  state: 'idle' | 'loading' | 'more' | 'end' | 'failed'
  /** Why the last page was refused. */
  reason?: string
  total: number
  /** How many pages there are, as the first one tells; 1 before. */
  pages: number
  /** Nothing to show yet, and an answer is on its way. */
  starting: boolean
  /** The rows still answer the question before. */
  stale: boolean
  /** Rises whenever the list starts over with another filter. */
  searches: number
  /** Starts over with the current filter; the old rows go at once. */
  reload: () => Promise<void>
  /** Starts over, but keeps the rows until the new ones are there, or are refused for another filter. */
  refresh: () => Promise<void>
  /** Shows a row's new state in its old place, even if the back end no longer counts it to this list. */
  replace: (row: Row) => void
  /** Asks for the next page, or again for the one that failed. */
  more: () => Promise<void> | undefined
}
