import { shallowRef } from 'vue'
import { isSame } from '@/services/codes'
import { getDictType, labelOf, type DictItem } from '@/services/dictionary'
import { accepted, type Reply } from '@/services/http'
import { bindStatusType } from './api'

/** The rows of several replies, one after another. A refused one says why; the others still count. */
async function joined<Row>(calls: Promise<Reply<Row[] | null>>[]): Promise<Row[]> {
  const lists = await Promise.all(
    calls.map(async (call) => {
      const reply = await call.catch(() => undefined)
      return (reply && accepted(reply) && reply.data) || []
    }),
  )
  return lists.flat()
}

const dictionaries = ['sys_ai_report', 'sys_fire_report', 'sys_humidity_report', 'sys_unusual_report']

/** The types of AI alarms with their labels, by code. */
export function useAlarmTypes() {
  const types = shallowRef<DictItem[]>([])
  const loaded = joined(dictionaries.map(getDictType)).then((items) => {
    types.value = items.sort((a, b) => Number(a.dictValue) - Number(b.dictValue))
  })
  return { types, loaded }
}

/** An alarm's type as the dictionaries code it: 31 for 1, but 40 for 10. */
const codeOf = (alarmType: number) => (isSame(alarmType, 10) ? '40' : `3${alarmType}`)

export const alarmLabel = (types: DictItem[], alarmType: number) => labelOf(types, codeOf(alarmType))

/** The device types to choose from. Each question is a category and, where it matters, a kind. */
export function useDeviceTypes(...questions: [categoryId: number, deviceKind?: number][]) {
  const choices = shallowRef<{ text: string; value: number }[]>([])
  joined(questions.map((question) => bindStatusType(...question))).then((types) => {
    choices.value = types.map(({ typeId, typeName }) => ({ text: typeName, value: typeId }))
  })
  return choices
}
