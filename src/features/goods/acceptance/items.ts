import { isSame } from '@/services/codes'
import { isPresent, plainText } from '@/ui/forms/alike'
import type { Choice } from '@/ui/forms/choices'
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

export const isWaiting = ({ status }: AcceptanceItem) => isSame(status, 0)

/** Whether anything was entered of the goods that came. */
export const hasAccepted = (item: Partial<AcceptanceItem>) =>
  !!(item.number || item.specs || item.supplierName || item.acceptancePicture || item.certificateTicket)

/** Whether a fault of them was entered. */
export const hasAbnormal = (item: Partial<AcceptanceItem>) =>
  !!(item.exceptionalReason || item.exceptionalPicture)

/** An item with what a read tells of it. Only its files are sure to be told: without a name, null says nothing else. */
export function withRead(item: AcceptanceItem, read: Partial<AcceptanceItem>): AcceptanceItem {
  const { acceptancePicture, certificateTicket } = read
  const told = Object.entries(read).filter(([, value]) => read.rawName || isPresent(value))
  return { ...item, ...Object.fromEntries(told), acceptancePicture, certificateTicket }
}

/** What an item's form begins with: what was declared, if the item wasn't accepted yet. */
export function formOf(item: AcceptanceItem, declared?: boolean) {
  const { oldNumber, oldSpecs, oldSupplierId, oldSupplierName } = item
  // An upload of its files sets the time of a waiting item, too.
  const isNew = declared && !item.number && (!item.updateTime || isWaiting(item))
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
    number: plainText(form.number),
    price: plainText(form.price),
    exceptionalReason: form.exceptionalReason ?? '',
  }
}
