import { computed, reactive, ref } from 'vue'
import { patrolKind } from '@/features/inspection/patrol/rules'
import { showToast } from '@/services/feedback'
import { dropPhotos, useDraftPhotos } from '@/ui/media/draftPhotos'
import { useFreshRecord } from '@/ui/records/record'
import { getRectifyDetail, getRectifyTableList, getRectifyTopic, type RectifyRecord } from './api'
import { currentProblems } from './currentProblems'
import { changeDraft, isCurrent, readDraft, type RectifyDraft } from './drafts'
import { answersOf, joinAnswers, mergeProblems, takeReturned, type Answers, type CurrentTable } from './merge'
import {
  answeredSince,
  finishedCount,
  isOpen,
  openTable,
  openTopic,
  restoreTables,
  storedTable,
  topicsOf,
  type RectifyTable,
  type RectifyTopic,
} from './topics'

const labelled = (detail: RectifyRecord) => ({ ...detail, typeLable: patrolKind(detail) })

/** One rectification: its problems, table by table, and the store's answers, which a draft keeps until they are sent. */
export function useRectification(rectifyRecordId: string, answering: boolean) {
  // Other versions of the app expect a number in the drafts. A long id stays text: as a number it would be rounded.
  const id = Number.isSafeInteger(Number(rectifyRecordId)) ? Number(rectifyRecordId) : rectifyRecordId
  const tables = ref<RectifyTable[]>([])
  /** Set when the record was submitted or closed, or has no problems left: then no draft is stored any more. */
  const over = ref<'closed' | 'nothing'>()
  const photosName = `rectification ${id}`
  const photos = useDraftPhotos(photosName)
  /** Deletes the draft for the record as it is in `info`, but not a newer one that a colleague has begun meanwhile. */
  function dropDraft(info: RectifyRecord) {
    dropPhotos(photosName)
    return changeDraft(id, (found) => (found && !isCurrent(found, info) ? found : undefined))
  }

  const record = useFreshRecord<RectifyRecord>(async () => {
    const [detail, list, begun] = await Promise.all([
      getRectifyDetail(id),
      getRectifyTableList(id),
      answering ? readDraft(id) : undefined,
    ])
    if ([detail, list].some(({ code, data }) => code === 200 && !data)) {
      over.value = 'nothing'
      if (begun) dropDraft(begun.info)
      return { code: 200, data: {} }
    }
    if (list.code !== 200) return { code: list.code, msg: '整改记录检查表列表获取失败', data: null }
    if (detail.code !== 200) return detail
    const data = labelled(detail.data!)
    // The tables that are shown stay, unless the record was submitted or returned meanwhile.
    if (!record.data || record.data.verifiedStatus !== data.verifiedStatus) {
      tables.value = (begun && (await resume(begun, data))) ?? list.data!.map(openTable)
      known = answersOf(tables.value)
      unheard = []
    }
    return { code: 200, data }
  })

  /** Goes on with a draft, unless it is outdated. */
  async function resume(draft: RectifyDraft, detail: RectifyRecord) {
    if (!isOpen(detail) || !isCurrent(draft, detail)) return void dropDraft(draft.info)
    const begun = restoreTables(draft.tableList)
    // A colleague may have submitted it, and it was returned once more.
    const now = detail.verifiedStatus === '11' && (await currentProblems(rectifyRecordId))
    return now ? takeReturned(begun, now) : begun
  }

  /** The answers as the draft holds them, as far as this phone knows. */
  let known = answersOf([])
  /** Answers that were sent since then without a reply. */
  let unheard: Answers[] = []
  /** The problems that the patrol has now, until the draft has followed it. */
  let asked: Set<string> | undefined
  let waiting = false
  async function save() {
    // A save that still waits for its turn will send the newest state.
    if (over.value || waiting) return
    waiting = true
    let followed: typeof asked
    await changeDraft(
      id,
      (found) => {
        waiting = false
        followed = asked
        const info = record.data!
        if (found && isCurrent(found, info)) {
          const stored = restoreTables(found.tableList)
          joinAnswers(tables.value, stored, known, unheard, asked)
          known = new Map([...known, ...answersOf(stored)])
        }
        unheard.push(answersOf(tables.value))
        return {
          id,
          info,
          tableList: tables.value.map(storedTable),
          rectifyList: answeredSince(tables.value),
        }
      },
      () => {
        known = new Map([...known, ...unheard.at(-1)!])
        unheard = []
        if (asked === followed) asked = undefined
      },
    )
    waiting = false
  }

  const fetching = reactive<Record<string, 'loading' | 'failed' | undefined>>({})
  /** Reads the next problems of a table. */
  async function loadTopics(table: RectifyTable) {
    if (fetching[table.tableId] === 'loading') return
    fetching[table.tableId] = 'loading'
    let outcome: 'failed' | undefined = 'failed'
    try {
      const { code, data } = await getRectifyTopic(id, table.tableId, { current: table.current, size: 10 })
      if (code !== 200 || !data?.records) return showToast('获取整改项失败')
      const shown = new Set(table.children.map(({ tableTopicId }) => String(tableTopicId)))
      const added = data.records.filter(({ tableTopicId }) => !shown.has(String(tableTopicId))).map(openTopic)
      table.children.push(...added)
      known = new Map([...answersOf([{ children: added }]), ...known])
      table.current++
      table.hasMore = Number(data.current) < Number(data.pages)
      table.total = data.total
      table.currentPage = data.current
      outcome = undefined
    } finally {
      fetching[table.tableId] = outcome
    }
  }

  return reactive({
    record,
    tables,
    over,
    /** The photos of the answers. */
    photos,
    finished: computed(() => finishedCount(record.data ?? {}, answering ? tables.value : [])),
    loadTopics,
    /** How far a table's problems are read, for its footer. */
    stateOf: ({ tableId, hasMore }: RectifyTable) => (hasMore ? (fetching[tableId] ?? 'more') : 'end'),
    answer(topic: RectifyTopic, changes: Partial<RectifyTopic>) {
      Object.assign(topic, changes)
      save()
    },
    /** Shows the problems that the patrol has now; what was answered stays. */
    async follow(now: CurrentTable[]) {
      tables.value = mergeProblems(tables.value, now)
      asked = new Set(topicsOf(tables.value).map(({ tableTopicId }) => String(tableTopicId)))
      known = new Map([...answersOf(tables.value), ...known])
      if (!tables.value.length) {
        over.value = 'nothing'
        return dropDraft(record.data!)
      }
      try {
        const { code, data } = await getRectifyDetail(id)
        if (code === 200 && data) record.data = labelled(data)
      } finally {
        save()
      }
    },
    /** The answers are with the reviewer. */
    close() {
      over.value = 'closed'
      return dropDraft(record.data!)
    },
  })
}
