import { reactive, ref } from 'vue'
import type { Value } from '@/services/codes'
import type { PageReply, PageRequest, Reply, Id } from '@/services/http'
import { usePage } from '@/services/page'
import { usePagedList, type PagedList } from '@/ui/lists/pagedList'
import { useFreshRecord, useRecord, type LoadedRecord } from '@/ui/records/record'
import type { CountedType } from './groups'

interface Options<Row, Filter extends object> {
  /** The categories of all rows that the filter lets through, with their counts. */
  types: () => Promise<Reply<CountedType[] | null>>
  load: (query: Filter & { rawType?: Id } & PageRequest) => Promise<Reply<PageReply<Row>>>
  filter: () => Filter
  keyOf?: (row: Row) => string | number | undefined
  /** Null leaves the size to the back end. */
  size?: number | null
  /** Everything is read again at every arrival on the page. */
  fresh?: boolean
}

/** Rows of materials that the back end keeps by category, for `CategoryRows`. */
export function useCategoryRows<Row, Filter extends object>(options: Options<Row, Filter>) {
  const { load, filter, keyOf, size, fresh } = options
  const type = ref<Id>(0)
  const types: LoadedRecord<CountedType[]> = (fresh ? useFreshRecord : useRecord)(options.types)
  const list: PagedList<Row> = usePagedList({
    load,
    filter: () => ({ ...filter(), rawType: type.value || undefined }),
    keyOf,
    size,
    end: 'total',
  })
  if (fresh) usePage({ refresh: list.refresh })
  else list.reload()

  return reactive({
    type,
    types,
    list,
    choose(id: Id = 0) {
      type.value = id
      list.reload()
    },
    /** Answers another filter, beginning with all categories. */
    search() {
      type.value = 0
      types.reload()
      list.reload()
    },
    /** Shows what has changed; the category stays. */
    refresh() {
      types.read()
      list.refresh()
    },
  }) as CategoryRows<Row>
}

export interface CategoryRows<Row> {
  /** The chosen category; 0 for all. */
  type: Value
  types: LoadedRecord<CountedType[]>
  list: PagedList<Row>
  choose: (id?: Id) => void
  search: () => void
  refresh: () => void
}
