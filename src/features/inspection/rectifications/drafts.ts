import { ref } from 'vue'
import { serverDraft } from '@/services/drafts'
import { noAnswer, type Id } from '@/services/http'
import { isSame } from '@/services/codes'
import type { RectifyRecord } from './api'
import type { RectifyTable, RectifyTopic } from './topics'

/** A rectification that the store has begun. */
export interface RectifyDraft {
  id: Id
  info: RectifyRecord
  tableList: RectifyTable[]
  /** The topics that were answered since the back end last counted. */
  rectifyList: RectifyTopic[]
}

// All of a user's rectifications are one draft. Every change reads it first, to keep what other phones have stored.
const rectifyDrafts = serverDraft<RectifyDraft[]>('self-check')
const listOf = (drafts: RectifyDraft[] | undefined) => (Array.isArray(drafts) ? drafts : [])

/** The rectifications in progress. */
export const readDrafts = async () => listOf(await rectifyDrafts.read())

/** Whether a draft still fits its record: after a submission the reviewer asks for new answers. */
export const isCurrent = ({ info }: RectifyDraft, { verifiedStatus }: RectifyRecord) =>
  isSame(info?.verifiedStatus ?? verifiedStatus, verifiedStatus)

const isOf = (id: Id) => (draft: RectifyDraft) => isSame(draft.id, id)

/** What the store has begun to answer. Undefined also while that can't be read: the first save reads it again. */
export const readDraft = async (id: Id) => (await readDrafts().catch(noAnswer))?.find(isOf(id))

/** Rises with every stored change: photos may arrive while the user is back at the list. */
export const draftChanges = ref(0)

/**
 * Changes the draft of one record, as it is stored now; undefined deletes it. `done` is called when the change is
 * stored, which may be later, if it gets lost at first.
 */
export const changeDraft = (
  id: Id,
  edit: (found: RectifyDraft | undefined) => RectifyDraft | undefined,
  done?: () => void,
) =>
  rectifyDrafts
    .change((all) => {
      const drafts = listOf(all)
      const found = drafts.find(isOf(id))
      const now = edit(found) ?? []
      const edited = found ? drafts.flatMap((draft) => (draft === found ? now : draft)) : drafts.concat(now)
      return edited.length ? edited : undefined
    }, done)
    .then(() => void draftChanges.value++)
    .catch(noAnswer)
