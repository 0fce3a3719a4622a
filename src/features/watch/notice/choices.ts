import { computed } from 'vue'
import { isSame } from '@/services/codes'
import { getDictType, labelOf, type DictItem } from '@/services/dictionary'
import { listed, type Reply } from '@/services/http'
import { useRecord } from '@/ui/records/record'
import { bindStatusType } from './api'

/** The rows of several lists, one after another. One that can't be read is asked for again; the others still count. */
function useJoined<Row>(calls: (() => Promise<Reply<Row[] | null>>)[]) {
  const lists = calls.map((call) => useRecord(() => listed(call())))
  const rows = computed(() => lists.flatMap(({ data }) => data ?? []))
  /** What a filter waits for while it has nothing to choose from. */
  const source = computed(() => lists.find(({ data }) => (rows.value.length ? data : !data)) ?? lists[0])
  return { rows, source }
}

const dictionaries = ['sys_ai_report', 'sys_fire_report', 'sys_humidity_report', 'sys_unusual_report']

/** The types of AI alarms with their labels, by code. */
export function useAlarmTypes() {
  const { rows, source } = useJoined(dictionaries.map((name) => () => getDictType(name)))
  const types = computed(() => rows.value.sort((a, b) => Number(a.dictValue) - Number(b.dictValue)))
  return { types, source }
}

/** An alarm's type as the dictionaries code it: 31 for 1, but 40 for 10. */
const codeOf = (alarmType: number) => (isSame(alarmType, 10) ? '40' : `3${alarmType}`)

export const alarmLabel = (types: DictItem[], alarmType: number) => labelOf(types, codeOf(alarmType))

/** The device types to choose from. Each question is a category and, where it matters, a kind. */
export function useDeviceTypes(...questions: [categoryId: number, deviceKind?: number][]) {
  const { rows, source } = useJoined(questions.map((question) => () => bindStatusType(...question)))
  const choices = computed(() =>
    rows.value.map(({ typeId, typeName }) => ({ text: typeName, value: typeId })),
  )
  return { choices, source }
}
