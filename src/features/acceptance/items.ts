import { money, times } from '@/services/decimals'
import { isSame, type Choice } from '@/ui/choices'
import type { AcceptanceItem } from './api'

/** The states of an acceptance. */
export const acceptanceStates: Choice<string>[] = [
  { value: '0', text: '进行中' },
  { value: '1', text: '已验收' },
  { value: '2', text: '待审核' },
]

/** Who accepts. */
export const acceptanceTypes: Choice<string>[] = [
  { value: '1', text: '食堂' },
  { value: '2', text: '档口' },
]

type Priced = Pick<AcceptanceItem, 'number' | 'price'>

/** What an item costs, to the cent; nothing while its quantity or its price is missing. */
export const amountOf = ({ number, price }: Priced) => money(times(number, price))

/** The same for lists, which tell no amount without a quantity or a price above zero. */
export const shownAmount = (item: Priced) =>
  Number(item.number) && Number(item.price) ? amountOf(item) : undefined

export const isWaiting = ({ status }: AcceptanceItem) => isSame(status, 0)

/** Something was wrong with the delivery. */
export const isAbnormal = ({ status }: Pick<AcceptanceItem, 'status'>) => isSame(status, 2)

/** Whether what came was entered, … */
export const hasAccepted = (item: AcceptanceItem) =>
  !!(item.number || item.specs || item.supplierName || item.acceptancePicture || item.certificateTicket)

/** … and whether something wrong was. */
export const hasAbnormal = (item: AcceptanceItem) => !!(item.exceptionalReason || item.exceptionalPicture)

const written = (value?: number | string) => String(value ?? '')

/** What an item's form begins with: of a declared one that was never accepted, with what was declared. */
export function formOf(item: AcceptanceItem, declared?: boolean) {
  const { oldNumber, oldSpecs, oldSupplierId, oldSupplierName } = item
  const isNew = declared && !item.updateTime && !item.number
  const form = isNew
    ? {
        ...item,
        number: oldNumber,
        specs: oldSpecs,
        supplierId: oldSupplierId,
        supplierName: oldSupplierName,
      }
    : item
  return {
    ...form,
    number: written(form.number),
    price: written(form.price),
    exceptionalReason: form.exceptionalReason ?? '',
  }
}
