import { computed, reactive, ref } from 'vue'
import type { StockLine } from '@/features/goods/stock/api'
import { isSame } from '@/services/codes'
import { money, sum } from '@/services/decimals'
import { accepted, CallFailed, type Reply } from '@/services/http'
import { chosenShop } from '@/services/shop'
import { latest } from '@/ui/forms/latest'
import { sentWith, type Sent } from '@/ui/forms/merge'
import { useRecord } from '@/ui/records/record'
import {
  addCkDetail,
  deleteCkDetail,
  getDetailList,
  getRawType,
  subRecordList,
  updateCkDetail,
  type Issue,
  type IssueLine,
  type StallSummary,
} from './api'

type Taker = Pick<Issue, 'stallNo' | 'stallName' | 'pickingUser'> & { stallId: NonNullable<Issue['stallId']> }

/** An issue while it is put together. The back end gets every step at once, so anybody can go on with it later. */
export function useIssueDraft(begun: Partial<Issue>) {
  const { shopId } = chosenShop()
  /** There is none before the first line. */
  const id = ref(begun.id)
  const stall = ref(begun.stallId ? (begun as Taker) : undefined)

  type Read<Row> = (query: { shopId: number; pickingId: NonNullable<Issue['id']> }) => Promise<Reply<Row[]>>
  const ofIssue = <Row>(read: Read<Row>) =>
    useRecord(async () => (id.value ? read({ shopId, pickingId: id.value }) : { code: 200, data: [] }))
  const lines = ofIssue(getDetailList)
  /** What its categories cost. */
  const costs = ofIssue(getRawType)
  const refresh = () => Promise.all([lines.refresh(), costs.refresh()])

  const lineOf = (goods: StockLine) => lines.data?.find(({ inventoryId }) => isSame(inventoryId, goods.id))

  /** What was taken last, as long as that got no answer. */
  let sent: Sent | undefined

  return reactive({
    id,
    stall,
    lines,
    costs,
    total: computed(() => costs.data && money(sum(costs.data.map(({ amountTotal }) => amountTotal)))),
    lineOf,
    refresh,

    /** Tells whether the stall gets the goods now. */
    async giveTo({ stallId, stallNo, stallName, pickingUserName: pickingUser }: StallSummary) {
      if (id.value && !accepted(await subRecordList({ shopId, id: id.value, stallId }), 'message'))
        return false
      stall.value = { stallId, stallNo, stallName, pickingUser }
      return true
    },

    /**
     * Takes so much of what lies in stock. `before`: what was taken of it when the user began. Gives no reply if he
     * would rather look again at what somebody else has taken meanwhile.
     */
    async take(goods: StockLine, number: string, before: string) {
      const load = async () => {
        await lines.read()
        if (lines.state !== 'ready') throw new CallFailed()
        return { code: 200, data: { number: String(lineOf(goods)?.number ?? '') } }
      }
      const mine = { number }
      if (!(await latest({ before: { number: before }, mine, load, sent }))) return
      const line = lineOf(goods)
      const entry = {
        shopId,
        pickingId: id.value,
        inventoryId: goods.id,
        number,
        price: (line ?? goods).price,
        specs: goods.specs,
        stallId: stall.value?.stallId,
        pickingUser: stall.value?.pickingUser,
      }
      sent = sentWith(mine, mine)
      const reply = line ? await updateCkDetail({ ...entry, id: line.id }) : await addCkDetail(entry)
      sent = undefined
      if (reply.code !== 200) return reply
      if (!line) id.value = (reply as Reply<typeof id.value>).data ?? id.value
      await refresh()
      return reply
    },

    async leave(line: IssueLine) {
      const place = { shopId, pickingId: id.value!, pickingDetailId: line.id }
      if (accepted(await deleteCkDetail(place), 'message')) await refresh()
    },
  })
}

export type IssueDraft = ReturnType<typeof useIssueDraft>
