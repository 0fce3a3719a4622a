/*
 * Derives the possible actions from a declaration's two states, its kind and whether the user is a
 * picker.
 */
import { isSame } from '@/services/codes'
import type { Declaration } from './api'

export type DeclarationAction = 'edit' | 'accept' | 'submit' | 'submitStall' | 'review'

/** What a user can do with a declaration, the main step last. `states.ts` names the numbers. */
export function actionsOf(
  { status, stallDeclarationStatus }: Pick<Declaration, 'status' | 'stallDeclarationStatus'>,
  ofCanteen: boolean,
  picker: boolean,
): DeclarationAction[] {
  const is = (...states: number[]) => states.some((state) => isSame(state, status))
  const stallIs = (...states: number[]) => states.some((state) => isSame(state, stallDeclarationStatus))
  const mayHandIn = picker && stallIs(0, 4)

  if (ofCanteen && !is(1, 4, 5)) {
    // For a picker, state 3 with stall state 4 gives `edit` and `submitStall`, as `submit` is
    // dropped.
    const steps: (DeclarationAction | false)[] = [
      'edit',
      is(0) && 'accept',
      is(3) && !picker && 'submit',
      mayHandIn && 'submitStall',
    ]
    return steps.filter((step) => !!step)
  }
  // Has to precede the stall checks: a picker with stall state 4 would otherwise still get `edit`
  // and `submitStall`.
  if (is(5)) return []
  if (mayHandIn) return ['edit', 'submitStall']
  return !picker && stallIs(1) ? ['review'] : []
}
