import { isSame } from '@/services/codes'
import { serverDraft } from '@/services/drafts'
import { askUser, showToast } from '@/services/feedback'
import { accepted, CallFailed, noAnswer } from '@/services/http'
import { dropPhotos } from '@/ui/media/draftPhotos'
import type { WrittenJournal } from './writing'

/** The journal that a user has begun. There is one at a time, whichever template it belongs to. */
export interface JournalDraft {
  template: WrittenJournal
  selectShopId: number
  selectShopName: string
  templateId: number | string
}

const journalDraft = serverDraft<JournalDraft>('journal')

/** Fails when it can't be read: then what is stored stays unknown. */
export async function readDraft() {
  const draft = await journalDraft.read()
  return draft?.template ? draft : undefined
}

/** The photos of a draft are kept under this name. */
export const photosName = (templateId: number | string) => `journal ${templateId}`

/** The writer whose changes are saved. */
let writer: object | undefined

/** From now on nothing that arrives late revives the draft. */
function endSaving(templateId: number | string = '') {
  writer = undefined
  dropPhotos(photosName(templateId))
}

/** Deletes the draft and tells whether it is gone. */
export async function clearDraft(templateId?: number | string) {
  endSaving(templateId)
  const cleared = accepted(await journalDraft.remove())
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
  /** Whether what is stored may be written over: unknown until it was read, and not while the user is asked. */
  let own: boolean | undefined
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
      try {
        // One failure mustn't hide what the user has written.
        const found = await readDraft().catch(readDraft)
        if (found && !isSame(found.templateId, templateId)) return undefined
        own = true
        return found
      } catch (error) {
        // Of a failed call the client has told the user.
        if (!(error instanceof CallFailed)) throw error
      }
    },
    /** From now on this writer saves the draft. */
    take: () => (writer = me),
    /** Saves the newest state. `typed`: the user has changed something; else there is nothing to ask for. */
    async save(typed: boolean) {
      if (writer !== me) return
      if (own === undefined && typed && !left) {
        own = false
        own = await mayReplace().catch(noAnswer)
      }
      if (own) await journalDraft.save(state())
    },
    /** The page is left: nobody is there to be asked. */
    leave: () => (left = true),
    /** Whether there is a draft that ends with this journal. */
    isOwn: () => !!own,
    /** The journal is submitted or given up: its draft goes for good. */
    async end() {
      endSaving(templateId)
      if (own) await journalDraft.remove()
    },
  }
}
