import type { Choice } from '@/ui/forms/choices'

/** The states of a canteen's declaration towards its acceptance. */
export const declarationStates: Choice<string>[] = [
  { value: '0', text: '待验收' },
  { value: '1', text: '已验收' },
  { value: '5', text: '验收中' },
  { value: '3', text: '待提交' },
  { value: '4', text: '待审核' },
]

/** The states of a stall's declaration. */
export const stallStates: Choice<string>[] = [
  { value: '0', text: '进行中' },
  { value: '1', text: '待审核' },
  { value: '2', text: '已提交' },
  { value: '3', text: '已导入' },
  { value: '4', text: '已退回' },
  { value: '5', text: '已验收' },
]
