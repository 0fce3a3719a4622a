import { userItem } from '@/services/user'

/** A patrol that was left unfinished, as the phone keeps it for each user. */
export interface PatrolDraft {
  tableList: unknown
  shopInfo: Record<string, unknown>
  signIn: unknown
}

export const patrolDraft = userItem<PatrolDraft>('checktable:spot-check')
