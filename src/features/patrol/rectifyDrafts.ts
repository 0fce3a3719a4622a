import { delDataFromRedis, getStorageInfo, storageDataToRedis } from '@/services/drafts'
import { showToast } from '@/services/feedback'
import { CallFailed, refusalOf } from '@/services/http'
import { getToken } from '@/services/session'
import type { RectifyTable, RectifyTopic } from './rectify'
import type { RectifyRecord } from './rectifyApi'

/** A rectification that the store has begun. */
export interface RectifyDraft {
  id: number
  info: RectifyRecord
  tableList: RectifyTable[]
  /** The topics that were answered. */
  rectifyList: RectifyTopic[]
}

const NAME = 'self-check'

// All of a user's drafts are one list on the back end. Steps run one after another, and each change reads the list
// first: what isn't known is never written over, and the newest state of a record goes last.
let last: Promise<unknown> = Promise.resolve()
function inTurn<Result>(step: () => Promise<Result>): Promise<Result> {
  const token = getToken()
  const turn = last.then(() => {
    // Another user has signed in: their list is none of this one's business.
    if (token !== getToken()) throw new CallFailed()
    return step()
  })
  last = turn.catch(() => {})
  return turn
}

async function fetchDrafts() {
  const reply = await getStorageInfo<RectifyDraft[] | null>()
  if (reply.code === 200) return Array.isArray(reply.data) ? reply.data : []
  showToast(refusalOf(reply))
  throw new CallFailed()
}

const change = (edit: (drafts: RectifyDraft[]) => RectifyDraft[]) =>
  inTurn(async () => {
    const drafts = edit(await fetchDrafts())
    await (drafts.length ? storageDataToRedis(NAME, drafts) : delDataFromRedis(NAME))
  }).catch((error) => {
    // Of a failed call the client has told the user; the next save takes everything along.
    if (!(error instanceof CallFailed)) throw error
  })

/** The rectifications in progress. */
export const readDrafts = () => inTurn(fetchDrafts)

const openings = new Map<number, object>()
const photosOnTheirWay = new Map<number, Promise<unknown>>()

/**
 * The draft of one record, for the page that shows it. Photos may arrive after the page was left: they are saved all
 * the same, and whoever opens the record again waits for them.
 */
export function openDraft(id: number, state: () => Omit<RectifyDraft, 'id'>) {
  const opening = {}
  const isOwn = (draft: RectifyDraft) => Number(draft.id) === id
  let waiting = false

  return {
    async read() {
      await photosOnTheirWay.get(id)
      openings.set(id, opening)
      return (await readDrafts()).find(isOwn)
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
        const newest = { id, ...state() }
        return drafts.some(isOwn)
          ? drafts.map((draft) => (isOwn(draft) ? newest : draft))
          : [...drafts, newest]
      })
      waiting = false
    },
    remove: () => change((drafts) => drafts.filter((draft) => !isOwn(draft))),
  }
}
