import dayjs from 'dayjs'
import { showToast } from '@/services/feedback'
import { stored } from '@/services/storage'
import { isSame } from '@/ui/choices'
import { addRecordNew, type SampleRecord, type StallDish } from './api'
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

/** Sends a draft and removes it when the back end has it. What was begun meanwhile stays. */
export async function sendDraft(draft: SampleDraft, record: SampleRecord) {
  onTheirWay.add(idOf(draft))
  try {
    const reply = await addRecordNew(record)
    if (reply.code === 200 && storedDraft(draft)) sampleDraft.remove()
    return reply
  } finally {
    onTheirWay.delete(idOf(draft))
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
