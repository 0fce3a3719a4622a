import { ref } from 'vue'
import { serverDraft } from '@/services/drafts'
import { CallFailed } from '@/services/http'
import type { RectifyRecord } from './api'
import type { RectifyTable, RectifyTopic } from './topics'

/** A rectification that the store has begun. */
export interface RectifyDraft {
  id: number
  info: RectifyRecord
  tableList: RectifyTable[]
  /** The topics that were answered since the back end last counted. */
  rectifyList: RectifyTopic[]
}

// All of a user's rectifications are one draft. Every change reads it first, so that nothing unknown is written over.
const stored = serverDraft<RectifyDraft[]>('self-check')
const listOf = (drafts: RectifyDraft[] | undefined) => (Array.isArray(drafts) ? drafts : [])

/** The rectifications in progress. */
export const readDrafts = async () => listOf(await stored.read())

// Of a failed call the client has told the user.
const whileUnread = (error: unknown) => {
  if (!(error instanceof CallFailed)) throw error
  return undefined
}

/** Rises with every stored change: photos may arrive while the user is back at the list. */
export const draftChanges = ref(0)

const change = (edit: (drafts: RectifyDraft[]) => RectifyDraft[]) =>
  stored
    .change((drafts) => {
      const edited = edit(listOf(drafts))
      return edited.length ? edited : undefined
    })
    .then(() => void draftChanges.value++)
    .catch(whileUnread)

const openings = new Map<number, object>()
const photosOnTheirWay = new Map<number, Promise<unknown>>()

/**
 * The draft of one record, for the page that shows it. Photos may arrive after the page was left: they are saved all
 * the same, and whoever opens the record again waits for them. `join` takes over a draft that couldn't be read when
 * the record was opened.
 */
export function openDraft(
  id: number,
  state: () => Omit<RectifyDraft, 'id'>,
  join: (found: RectifyDraft) => void,
) {
  const opening = {}
  const isOwn = (draft: RectifyDraft) => Number(draft.id) === id
  let known = false
  let waiting = false

  return {
    /** Undefined also when the drafts can't be read now: the first save reads them again. */
    async read() {
      await photosOnTheirWay.get(id)
      openings.set(id, opening)
      const drafts = await readDrafts().catch(whileUnread)
      known = !!drafts
      return drafts?.find(isOwn)
    },
    /** The page is left; these photos still belong to it. */
    leave(photos: Promise<unknown>[]) {
      photosOnTheirWay.set(id, Promise.all([photosOnTheirWay.get(id), ...photos]))
    },
    /** Saves the newest state. */
    async save() {
      // A save that still waits for its turn will take the newest state along.
      if (waiting || openings.get(id) !== opening) return
      waiting = true
      await change((drafts) => {
        waiting = false
        const found = drafts.find(isOwn)
        if (found && !known) join(found)
        known = true
        const newest = { id, ...state() }
        return found ? drafts.map((draft) => (draft === found ? newest : draft)) : [...drafts, newest]
      })
      waiting = false
    },
    remove: () => change((drafts) => drafts.filter((draft) => !isOwn(draft))),
  }
}
