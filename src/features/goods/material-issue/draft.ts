import { computed, reactive, ref, watch } from 'vue'
import type { StockLine } from '@/features/goods/stock/api'
import { isSame } from '@/services/codes'
import { money, sum } from '@/services/decimals'
import { accepted, CallFailed, type Reply } from '@/services/http'
import { chosenShop } from '@/services/shop'
import { plainText } from '@/ui/forms/alike'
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

/** What lies in stock. If a declaration asked for it twice, `lineId` tells which of the issue's lines is meant. */
export type Goods = StockLine & { lineId?: IssueLine['id'] }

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
  /** What it had when it was opened: whoever has signed before has signed for that. */
  const found = ref<IssueLine[]>([])
  watch(
    () => lines.data,
    (lines) => (found.value = lines ?? []),
    { once: true },
  )
  const refresh = () => Promise.all([lines.read(), costs.read()])

  const linesOf = (goods: StockLine) =>
    lines.data?.filter(({ inventoryId }) => isSame(inventoryId, goods.id)) ?? []
  const lineOf = (goods: Goods) => linesOf(goods).find(({ id }) => !goods.lineId || isSame(id, goods.lineId))
  const amountOf = (goods: Goods) => ({
    inventoryId: goods.id,
    number: plainText(lineOf(goods)?.number),
  })

  return reactive({
    id,
    stall,
    lines,
    found,
    costs,
    total: computed(() => costs.data && money(sum(costs.data.map(({ amountTotal }) => amountTotal)))),
    linesOf,
    lineOf,
    amountOf,
    refresh,

    /** Tells whether the stall gets the goods now. */
    async giveTo({ stallId, stallNo, stallName, pickingUserName: pickingUser }: StallSummary) {
      if (id.value && !accepted(await subRecordList({ shopId, id: id.value, stallId }))) return false
      stall.value = { stallId, stallNo, stallName, pickingUser }
      return true
    },

    /** Takes over the stall that somebody else has given it to, and tells whether it is another one. */
    follow(stored: Issue) {
      const isOther = !!stored.stallId && !isSame(stored.stallId, stall.value?.stallId)
      if (isOther) stall.value = stored as Taker
      return isOther
    },

    /** How much of what lies in stock the issue has now. */
    async takenOf(goods: Goods) {
      await lines.read()
      if (lines.state !== 'ready') throw new CallFailed()
      return { code: 200, data: amountOf(goods) }
    },

    /** Takes so much of what lies in stock. */
    async take(goods: Goods, number: string) {
      const line = lineOf(goods)
      const entry = {
        shopId,
        pickingId: id.value,
        // The first line makes the issue, on the day that was chosen for it.
        createTime: id.value ? undefined : begun.createTime,
        inventoryId: goods.id,
        number,
        price: (line ?? goods).price,
        specs: goods.specs,
        stallId: stall.value?.stallId,
        pickingUser: stall.value?.pickingUser,
      }
      const reply = line ? await updateCkDetail({ ...entry, id: line.id }) : await addCkDetail(entry)
      if (reply.code !== 200) return reply
      if (!line) id.value = (reply as Reply<typeof id.value>).data ?? id.value
      await refresh()
      return reply
    },

    async leave(line: IssueLine) {
      if (accepted(await deleteCkDetail(line.id))) await refresh()
    },
  })
}

export type IssueDraft = ReturnType<typeof useIssueDraft>
