import { computed, reactive, ref } from 'vue'
import { patrolKind } from '@/features/inspection/patrol/rules'
import { showToast } from '@/services/feedback'
import { useRecord } from '@/ui/records/record'
import { getRectifyDetail, getRectifyTableList, getRectifyTopic, type RectifyRecord } from './api'
import { openDraft } from './drafts'
import { joinAnswers, mergeProblems, type CurrentTable } from './merge'
import {
  answeredSince,
  finishedCount,
  openTable,
  openTopic,
  restoreTopic,
  storedTable,
  type RectifyTable,
  type RectifyTopic,
} from './topics'

const labelled = (detail: RectifyRecord) => ({ ...detail, typeLable: patrolKind(detail) })

/** One rectification: its problems, table by table, and the store's answers, which a draft keeps until they are sent. */
export function useRectification(id: string, answering: boolean) {
  const tables = ref<RectifyTable[]>([])
  /** With its reviewer or closed, or nothing is asked for any more: the draft is gone and stays so. */
  const over = ref<'closed' | 'nothing'>()

  /** The topics whose answers were changed here. */
  const anew = new Set<string>()
  const draft = openDraft(
    Number(id),
    () => ({
      info: record.data!,
      tableList: tables.value.map(storedTable),
      rectifyList: answeredSince(tables.value),
    }),
    ({ tableList }) => joinAnswers(tables.value, tableList, anew),
  )
  const save = () => over.value || draft.save()

  const record = useRecord<RectifyRecord>(async () => {
    const begun = answering && (await draft.read())
    if (begun) {
      tables.value = begun.tableList.map((table) => ({
        ...table,
        children: table.children.map(restoreTopic),
      }))
      return { code: 200, data: begun.info }
    }
    const [detail, list] = await Promise.all([getRectifyDetail(id), getRectifyTableList(id)])
    if ([detail, list].some(({ code, data }) => code === 200 && !data)) {
      over.value = 'nothing'
      return { code: 200, data: {} }
    }
    if (list.code !== 200) return { code: list.code, msg: '整改记录检查表列表获取失败', data: null }
    tables.value = list.data!.map(openTable)
    return { ...detail, data: detail.data && labelled(detail.data) }
  })

  const fetching = reactive<Record<string, 'loading' | 'failed' | undefined>>({})
  /** Reads the next problems of a table. */
  async function loadTopics(table: RectifyTable) {
    if (fetching[table.tableId] === 'loading') return
    fetching[table.tableId] = 'loading'
    let outcome: 'failed' | undefined = 'failed'
    try {
      const { code, data } = await getRectifyTopic(id, table.tableId, { current: table.current, size: 10 })
      if (code !== 200 || !data?.records) return showToast('获取整改项失败')
      const known = new Set(table.children.map(({ tableTopicId }) => tableTopicId))
      table.children.push(
        ...data.records.filter(({ tableTopicId }) => !known.has(tableTopicId)).map(openTopic),
      )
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
    finished: computed(() => finishedCount(record.data ?? {}, answering ? tables.value : [])),
    loadTopics,
    /** How far a table's problems are read, for its footer. */
    stateOf: ({ tableId, hasMore }: RectifyTable) => (hasMore ? (fetching[tableId] ?? 'more') : 'end'),
    answer(topic: RectifyTopic, changes: Partial<RectifyTopic>) {
      const before = JSON.stringify(topic)
      Object.assign(topic, changes)
      if (JSON.stringify(topic) !== before) anew.add(String(topic.tableTopicId))
      save()
    },
    /** The page is left; these photos still belong to the answers. */
    leave: draft.leave,
    /** Shows the problems that the patrol has now; what was answered stays. */
    async follow(now: CurrentTable[]) {
      tables.value = mergeProblems(tables.value, now)
      if (!tables.value.length) {
        over.value = 'nothing'
        return draft.remove()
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
      return draft.remove()
    },
  })
}
