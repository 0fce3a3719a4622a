import { computed, reactive, ref } from 'vue'
import type { Id } from '@/services/http'
import type { Group } from './GroupColumns.vue'

interface GroupOptions<Row> {
  groupOf: (row: Row) => { id?: Id; name?: string }
  /** Texts in which a search looks for its keyword. */
  textsOf: (row: Row) => (string | undefined)[]
  /** The groups stand by name, not in the order of their first rows. */
  byName?: boolean
  /** Counts the picked rows of a group, too. */
  isPicked?: (row: Row) => boolean
}

/** Rows that are all on the phone, for `GroupColumns`: "全部" and their groups, and a search through them. */
export function useGroups<Row>(rows: () => Row[], options: GroupOptions<Row>) {
  const { groupOf, textsOf, byName, isPicked } = options
  const keyword = ref('')
  const searched = ref('')
  const chosen = ref<Id | undefined>(0)

  const found = computed(() => {
    const text = searched.value
    return text ? rows().filter((row) => textsOf(row).some((one) => one?.includes(text))) : rows()
  })

  const idOf = (row: Row) => String(groupOf(row).id ?? '')
  const groups = computed(() => {
    const byId = new Map<string, Row[]>()
    for (const row of found.value) {
      const members = byId.get(idOf(row))
      if (members) members.push(row)
      else byId.set(idOf(row), [row])
    }
    const named = [...byId].map(([id, members]) => group(id, groupOf(members[0]).name ?? '', members))
    if (byName) named.sort((a, b) => a.name.localeCompare(b.name, 'zh'))
    return [group(0, '全部', found.value), ...named]
  })

  function group(id: Id, name: string, members: Row[]): Group {
    if (!isPicked) return { id, name, note: members.length }
    const picked = members.filter(isPicked).length
    return { id, name, note: `${picked}/${members.length}`, marked: picked > 0 }
  }

  return reactive({
    /** What stands in the search box. */
    keyword,
    chosen,
    groups,
    /** The rows of the chosen group. */
    rows: computed(() =>
      String(chosen.value) === '0'
        ? found.value
        : found.value.filter((row) => idOf(row) === String(chosen.value)),
    ),
    search() {
      searched.value = keyword.value
      chosen.value = 0
    },
    /** Shows all rows again; the keyword stays in its box, the group chosen. */
    endSearch() {
      searched.value = ''
    },
  })
}
