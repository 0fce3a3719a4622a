import { watch } from 'vue'
import { isSame } from '@/services/codes'
import type { Id, Reply } from '@/services/http'
import type { TreeNode } from '@/ui/filters/trees'
import { useRecord, type LoadedRecord } from '@/ui/records/record'

/**
 * The records of an overview of a node's stores. With another node those of the one before go at once. Without a node
 * there are no stores: nothing is asked, and the records are `none`, as they are where nothing was counted.
 */
export function useNodeRecords(node: () => TreeNode | undefined) {
  const records: LoadedRecord<unknown>[] = []
  const reload = () => records.forEach((record) => record.reload())

  function ofNode<Data>(load: (structureId: Id) => Promise<Reply<Data | null>>, none: Data) {
    const record = useRecord<Data>(async () => {
      const id = node()?.id
      if (id === undefined) return { code: 200, data: none }
      const reply = await load(id)
      return { ...reply, data: reply.data ?? none }
    })
    records.push(record)
    return record
  }

  watch(node, (now, before) => {
    if (!isSame(now?.id, before?.id)) reload()
    // The user came back: what was there stays until the answer.
    else records.forEach((record) => record.read())
  })
  return { ofNode, reload }
}
