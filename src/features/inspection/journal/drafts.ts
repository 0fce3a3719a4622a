import { isSame } from '@/services/codes'
import { serverDraft } from '@/services/drafts'
import { askUser, showToast } from '@/services/feedback'
import { accepted, CallFailed } from '@/services/http'
import { getToken } from '@/services/session'
import type { WrittenJournal } from './writing'

/** The journal that a user has begun. There is one at a time, whichever template it belongs to. */
export interface JournalDraft {
  template: WrittenJournal
  selectShopId: number
  selectShopName: string
  templateId: number | string
}

const stored = serverDraft<JournalDraft>('journal')

/** Fails when it can't be read: then what is stored stays unknown. */
export async function readDraft() {
  const draft = await stored.read()
  return draft?.template ? draft : undefined
}

/** The writer whose changes are saved. */
let writer: object | undefined
/** Photos of writers that were left. */
let onTheirWay: Promise<unknown> | undefined

/** From now on nothing that arrives late revives the draft. */
function endSaving() {
  writer = undefined
  onTheirWay = undefined
}

/** Deletes the draft and tells whether it is gone. */
export async function clearDraft() {
  endSaving()
  const cleared = accepted(await stored.remove())
  if (cleared) showToast('清除成功')
  return cleared
}

export const askToClear = ({ template }: JournalDraft) =>
  askUser({
    title: '清除缓存提示',
    message: `是否立即清除<${template.title ?? ''}>的编辑缓存记录？`,
    confirmText: '清除',
    danger: true,
  })

/** The draft for a writer of one template. A draft that wasn't begun here is replaced only if the user agrees. */
export function openDraft(templateId: string, state: () => JournalDraft) {
  const me = {}
  const token = getToken()
  /** Whether what is stored may be written over; unknown until it was read. */
  let own: boolean | undefined
  let looking = false
  let left = false

  /** Looks once more for what couldn't be read or belongs to another template. */
  async function mayReplace() {
    const found = await readDraft()
    if (!found || (await askToClear(found))) return true
    showToast('原草稿已保留，本次填写不会自动保存')
    return false
  }

  return {
    /** What was begun with this template. */
    async read() {
      await onTheirWay
      writer = me
      try {
        const found = await readDraft()
        if (found && !isSame(found.templateId, templateId)) return undefined
        own = true
        return found
      } catch (error) {
        // Of a failed call the client has told the user.
        if (!(error instanceof CallFailed)) throw error
      }
    },
    /** Saves the newest state. */
    async save() {
      if (writer !== me || token !== getToken()) return
      if (own === undefined && !looking && !left) {
        looking = true
        own = await mayReplace().finally(() => (looking = false))
      }
      if (own) await stored.save(state())
    },
    /** The page is left; these photos still belong to the draft. */
    leave(photos: Promise<unknown>[]) {
      left = true
      if (writer === me) onTheirWay = Promise.all(photos)
    },
    /** Whether there is a draft that ends with this journal. */
    isOwn: () => !!own,
    /** The journal is submitted or given up: its draft goes for good. */
    async end() {
      endSaving()
      if (own) await stored.remove()
    },
  }
}
