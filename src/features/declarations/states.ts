/*
 * Pairs each state's value with its text and a tone, in one list for canteens and one for stalls.
 * The same value differs between them: '1' is accepted for a canteen but waiting for review for a
 * stall, so look a state up in its own list.
 */
import type { Choice } from '@/ui/choices'
import type { Tone } from '@/ui/StatusTag.vue'

export interface DeclarationState extends Choice<string> {
  tone: Tone
}

/** The states of a canteen's declaration towards its acceptance. */
export const declarationStates: DeclarationState[] = [
  { value: '0', text: '待验收', tone: 'warning' },
  { value: '1', text: '已验收', tone: 'fine' },
  { value: '5', text: '验收中', tone: 'deep' },
  { value: '3', text: '待提交', tone: 'neutral' },
  { value: '4', text: '待审核', tone: 'warning' },
]

/** The states of a stall's declaration. */
export const stallStates: DeclarationState[] = [
  { value: '0', text: '进行中', tone: 'deep' },
  { value: '1', text: '待审核', tone: 'warning' },
  { value: '2', text: '已提交', tone: 'deep' },
  { value: '3', text: '已导入', tone: 'fine' },
  { value: '4', text: '已退回', tone: 'serious' },
  { value: '5', text: '已验收', tone: 'fine' },
]
