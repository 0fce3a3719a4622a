import dayjs from 'dayjs'
import { isSame } from '@/services/codes'
import { showToast } from '@/services/feedback'
import type { Reply } from '@/services/http'
import { stored } from '@/services/storage'
import { addRecordNew, sampleDetailMeal, type SampleRecord, type StallDish } from './api'
import type { OfferedMeal } from './meals'

/** A meal's samples while they are being entered. They stay on the phone, so that nobody has to begin again. */
export interface SampleDraft extends Omit<SampleRecord, 'itemArray' | 'itemName' | 'picture'> {
  itemArray: SampleDish[]
  /** The same dishes; an empty text before the first. */
  itemName: SampleDish[] | ''
  picture: string[]
}

/** An imported dish has only its stall, its id and its name until the dishes are chosen. */
export type SampleDish = Pick<StallDish, 'stallId' | 'stallName' | 'libraryId' | 'foodName'> &
  Partial<StallDish>

/** Who has cooked for a stall, as chosen for this sample. */
export interface StallCook {
  stallId: number | string
  lastMakeUser: string
  lastMakeUserName: string
}

const HOURS_KEPT = 4

export const sampleDraft = stored<SampleDraft>('sample-param')
export const stallMake = stored<StallCook[]>('stall-make')

function dropDraft() {
  sampleDraft.remove()
  stallMake.remove()
}

/** A sample without dishes; opened without a draft, a page shows this one. */
export const emptyDraft = (): SampleDraft => ({
  itemArray: [],
  itemName: '',
  itemWeight: 125,
  mealType: 0,
  mealLabel: '',
  picture: [],
  shopId: 0,
  shopName: '',
  createTime: '',
})

/** Begins a new sample in place of any other. */
export function startDraft(meal: OfferedMeal, shop: { shopId: number; shopName: string }) {
  dropDraft()
  sampleDraft.write({
    ...emptyDraft(),
    itemWeight: '',
    mealType: meal.id,
    mealLabel: meal.label,
    ...shop,
    createTime: dayjs().format('YYYY-MM-DD HH:mm'),
  })
}

const idOf = ({ createTime, mealType, shopId }: SampleDraft) => [createTime, mealType, shopId].join()

/** The draft as it is stored by now; undefined once it was sent or another one has taken its place. */
export function storedDraft(draft: SampleDraft) {
  const now = sampleDraft.read()
  return now && idOf(now) === idOf(draft) ? now : undefined
}

export function changeDraft(draft: SampleDraft, change: (now: SampleDraft) => Partial<SampleDraft>) {
  const now = storedDraft(draft)
  if (now) sampleDraft.write({ ...now, ...change(now) })
}

const onTheirWay = new Set<string>()
/** What was sent without an answer: the back end may have stored it. */
const unanswered = new Map<string, string>()

/** Whether each dish of a draft was sampled at its time. */
async function isStored({ createTime, mealType, shopId, itemArray }: SampleDraft) {
  const { data } = await sampleDetailMeal({ date: createTime, mealType, shopId })
  const sampled = (data ?? []).filter((item) => item.createTime?.startsWith(createTime))
  return itemArray.every(({ foodName, stallId }) =>
    sampled.some((item) => item.itemName === foodName && isSame(item.stallId, stallId)),
  )
}

/** Sends a draft once and removes it when the back end has it. What was begun meanwhile stays. */
export async function sendDraft(draft: SampleDraft, record: SampleRecord): Promise<Reply> {
  const id = idOf(draft)
  const sent = JSON.stringify(record)
  onTheirWay.add(id)
  try {
    // Where that can't be read, it is sent: a sample too many can be deleted, a missing one is a missed check.
    const known = unanswered.get(id) === sent && (await isStored(draft).catch(() => false))
    unanswered.set(id, sent)
    const reply = known ? { code: 200, data: null } : await addRecordNew(record)
    unanswered.delete(id)
    if (reply.code === 200 && storedDraft(draft)) sampleDraft.remove()
    return reply
  } finally {
    onTheirWay.delete(id)
  }
}

/** Whether a draft can be worked on. Not while it is being sent: changes would be lost, and it could go out twice. */
export function mayChange(draft: SampleDraft) {
  const isFree = !onTheirWay.has(idOf(draft))
  if (!isFree) showToast('留样正在提交，请稍候')
  return isFree
}

/** Whether there is a draft to go on with. One that is too old or has no dishes is dropped. */
export function hasDraft() {
  const draft = sampleDraft.read()
  if (!draft) return false
  const isFresh = dayjs(draft.createTime).add(HOURS_KEPT, 'hour').isAfter(dayjs())
  if (draft.itemArray.length && isFresh) return true
  dropDraft()
  return false
}

/** Drops the draft of another store, and that of a meal that isn't sampled any more. */
export function dropForeignDraft(shopId: number, meals: OfferedMeal[]) {
  const draft = sampleDraft.read()
  if (!draft) return
  const isOffered = meals.some(({ label }) => label === draft.mealLabel)
  if (!isOffered || !isSame(draft.shopId, shopId)) dropDraft()
}
