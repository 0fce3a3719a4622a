import { getUuid } from '@/platform/uuid'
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
  /** Tells a journal from the next one of the same template. */
  draftId?: string
}

const journalDraft = serverDraft<JournalDraft>('journal')

/** Throws when the draft can't be read, since nobody knows then what is stored. */
export async function readDraft() {
  const draft = await journalDraft.read()
  return draft?.template ? draft : undefined
}

/** The photos of a draft are kept under this name. */
export const photosName = (templateId: number | string) => `journal ${templateId}`

/** The writer whose changes are saved. */
let writer: object | undefined

/** Deletes the draft with its photos, and tells whether it is gone. If not, it stays as it is. */
async function remove(templateId: number | string = '') {
  const last = writer
  // Photos that arrive meanwhile mustn't bring it back.
  writer = undefined
  let removed = false
  try {
    removed = accepted(await journalDraft.remove())
  } finally {
    if (removed) dropPhotos(photosName(templateId))
    else writer = last
  }
  return removed
}

/** The user has the draft deleted. */
export async function clearDraft(templateId?: number | string) {
  const cleared = await remove(templateId)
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
  /** What is stored: this journal, or another one that stays. */
  let stored: 'unknown' | 'own' | 'other' = 'unknown'
  let draftId: string | undefined = getUuid()
  let left = false

  function endSaving() {
    writer = undefined
    dropPhotos(photosName(templateId))
  }

  /** Reads the stored draft again. If there is one, the user decides whether it may be replaced. */
  async function askToReplace() {
    const found = await readDraft()
    if (!found || (await askToClear(found))) return 'own'
    showToast('原草稿已保留，本次填写不会自动保存')
    return 'other'
  }

  return {
    /** The draft that was begun with this template. */
    async read() {
      try {
        // Tried twice: after a single failure the user mustn't miss what he has written.
        const found = await readDraft().catch(readDraft)
        if (found && !isSame(found.templateId, templateId)) return undefined
        stored = 'own'
        if (found) draftId = found.draftId
        return found
      } catch (error) {
        // The client has already told the user about a failed call.
        if (!(error instanceof CallFailed)) throw error
      }
    },
    /** From now on this writer saves the draft. */
    take: () => (writer = me),
    /** Saves the newest state. `typed`: the user has changed something; else he isn't asked about another draft. */
    async save(typed: boolean) {
      if (writer !== me) return
      if (stored === 'unknown' && typed && !left) {
        // Nothing is saved while the user is asked.
        stored = 'other'
        stored = (await askToReplace().catch(noAnswer)) ?? 'unknown'
      }
      if (stored === 'own') await journalDraft.save({ ...state(), draftId })
    },
    /** The page is left: the user isn't asked any more. */
    leave: () => (left = true),
    /** Whether the stored draft belongs to this journal, and is deleted with it. */
    isOwn: () => stored === 'own',
    /** The journal is submitted: late changes and photos don't bring its draft back. */
    async end() {
      endSaving()
      if (stored === 'own') await journalDraft.end((found) => found.draftId === draftId)
    },
    /** The user gives the journal up. */
    async giveUp() {
      if (stored === 'own') await remove(templateId)
      else endSaving()
    },
  }
}
