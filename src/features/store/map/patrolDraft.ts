import { storedUser } from '@/services/user'
import { storageItem } from '@/services/storage'

/** A patrol that was left unfinished, as the phone keeps it for each user. */
export interface PatrolDraft {
  tableList: unknown
  shopInfo: Record<string, unknown>
  signIn: unknown
}

export const patrolDraft = () =>
  storageItem<PatrolDraft>(`zorvane:checktable:spot-check:${storedUser()?.userId ?? ''}`)
