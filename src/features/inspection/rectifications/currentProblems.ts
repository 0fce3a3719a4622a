import { showToast } from '@/services/feedback'
import { getRectifyTableList, getRectifyTopic } from './api'
import type { CurrentTable } from './merge'

/** All problems of a record as its patrol has them now; undefined when they can't be read, which the user is told. */
export async function currentProblems(rectifyRecordId: string) {
  const list = await getRectifyTableList(rectifyRecordId)
  if (list.code !== 200) return void showToast('整改记录检查表列表获取失败')
  const now: CurrentTable[] = []
  for (const table of list.data ?? []) {
    const { code, data } = await getRectifyTopic(rectifyRecordId, table.tableId, { current: 1, size: 9999 })
    if (code !== 200 || !data?.records) return void showToast('获取整改项失败')
    now.push({ ...table, topics: data.records })
  }
  return now
}
