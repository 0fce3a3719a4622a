import { computed, reactive, shallowRef } from 'vue'
import { showToast } from '@/services/feedback'
import { refusalOf, type Reply } from '@/services/http'

export interface PageReply<Row> {
  records: Row[]
  total?: number
  current?: number
  pages?: number
}

export interface PageRequest {
  current: number
  size: number
}

type RowOf<Data> = NonNullable<Data> extends { records: (infer Row)[] } ? Row : unknown

interface ListOptions<Data, Filter extends object, Row> {
  /** Asks for one page. It gets the filter as it was when the first page was asked for. */
  load: (query: Filter & PageRequest) => Promise<Reply<Data>>
  filter?: () => Filter
  size?: number
  /** What tells the end: the number of pages (the usual), the number of rows, or a page without rows. */
  end?: 'pages' | 'total' | 'emptyPage'
  /** Rows of a reply whose data is no page reply. */
  read?: (data: Data) => PageReply<Row>
  /** After a refused page the rows stay, unless the list is to be emptied. */
  emptyOnRefusal?: boolean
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
  const { size = 10, end = 'pages', read = (data: Data) => data as unknown as PageReply<Row> } = options
  const rows = shallowRef<Row[]>([])
  const state = shallowRef<'idle' | 'loading' | 'more' | 'end' | 'failed'>('idle')
  const total = shallowRef(0)
  let filter = {} as Filter
  let page = 0
  let question = 0

  async function ask(wanted: number) {
    const mine = ++question
    state.value = 'loading'
    try {
      const reply = await options.load({ ...filter, current: wanted, size })
      if (mine !== question) return
      if (Number(reply.code) !== 200) {
        if (!options.quiet) showToast(refusalOf(reply))
        if (options.emptyOnRefusal) rows.value = []
        state.value = 'failed'
        return
      }
      const answer = reply.data ? read(reply.data) : { records: [] }
      const records = answer.records ?? []
      rows.value = wanted === 1 ? records : [...rows.value, ...records]
      total.value = Number(answer.total ?? rows.value.length)
      page = wanted
      const more =
        end === 'pages'
          ? wanted < Number(answer.pages ?? 0)
          : end === 'total'
            ? records.length > 0 && rows.value.length < total.value
            : records.length > 0
      state.value = more ? 'more' : 'end'
    } catch {
      // The client has told the user.
      if (mine === question) state.value = 'failed'
    }
  }

  function refresh() {
    filter = options.filter?.() ?? ({} as Filter)
    return ask(1)
  }

  return reactive({
    rows,
    state,
    total,
    /** Nothing to show yet, and an answer is on its way. */
    starting: computed(() => !rows.value.length && (state.value === 'loading' || state.value === 'idle')),
    /** Starts over with the current filter; the old rows go at once. */
    reload() {
      rows.value = []
      return refresh()
    },
    /** Starts over, but keeps the rows until the new ones are there. */
    refresh,
    /** Asks for the next page, or again for the one that failed. */
    more() {
      if (state.value === 'more' || state.value === 'failed') return ask(rows.value.length ? page + 1 : 1)
    },
  }) as PagedList<Row>
}

export interface PagedList<Row> {
  rows: Row[]
  state: 'idle' | 'loading' | 'more' | 'end' | 'failed'
  total: number
  starting: boolean
  reload: () => Promise<void>
  refresh: () => Promise<void>
  more: () => Promise<void> | undefined
}
