/*
 * Groups samples in one pass and sorts the groups afterwards, so items within a stall keep their
 * incoming order.
 */
import type { SampleItem } from './api'

export interface StallGroup {
  stallNo: string
  stallName: string
  items: SampleItem[]
}

/** The samples of each stall, by stall number: 2 comes before 10. */
export function byStall(items: SampleItem[]): StallGroup[] {
  const groups: StallGroup[] = []
  for (const item of items) {
    // Samples without a number share the group '', which sorts as 0.
    const stallNo = String(item.stallNo ?? '')
    const group = groups.find((one) => one.stallNo === stallNo)
    if (group) group.items.push(item)
    else groups.push({ stallNo, stallName: item.stallName, items: [item] })
  }
  return groups.sort((a, b) => Number(a.stallNo) - Number(b.stallNo))
}
