import dayjs from 'dayjs'
import { showToast, tellUser } from '@/services/feedback'
import type { Reply } from '@/services/http'
import { noAnswer } from '@/services/http'
import { parseJson } from '@/services/json'
import { userItem } from '@/services/user'
import { isSame } from '@/services/codes'
import { dropPhotos } from '@/ui/media/draftPhotos'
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

/** Each store has its own: somebody may work in two of them at once, in two windows of a browser. */
const ofStore =
  <T>(name: string) =>
  (shopId: number) =>
    userItem<T>(`${name}:${shopId}`)

export const sampleDraft = ofStore<SampleDraft>('sample-param')
export const stallMake = ofStore<StallCook[]>('stall-make')
/** Where earlier versions have left the only draft, of whatever store, and its cooks. */
const formerDraft = userItem<SampleDraft>('sample-param')
const formerMake = userItem<StallCook[]>('stall-make')

/** The photos of a draft are kept under this name. */
export const idOf = ({
  createTime,
  mealType,
  shopId,
}: Pick<SampleRecord, 'createTime' | 'mealType' | 'shopId'>) =>
  ['sample', createTime, mealType, shopId].join()

/** The drafts that are being sent. */
const onTheirWay = new Set<string>()

/** One on its way stays: its sending may fail. */
function dropDraft(shopId: number) {
  const draft = sampleDraft(shopId).read()
  if (draft && onTheirWay.has(idOf(draft))) return
  if (draft) dropPhotos(idOf(draft))
  sampleDraft(shopId).remove()
  stallMake(shopId).remove()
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

/** Begins a new sample in place of any other of the store. */
export function startDraft(meal: OfferedMeal, shop: { shopId: number; shopName: string }) {
  dropDraft(shop.shopId)
  sampleDraft(shop.shopId).write({
    ...emptyDraft(),
    itemWeight: '',
    mealType: meal.id,
    mealLabel: meal.label,
    ...shop,
    createTime: dayjs().format('YYYY-MM-DD HH:mm'),
  })
}

/** The draft as it is stored by now; undefined once it was sent or another one has taken its place. */
export function storedDraft(draft: SampleDraft) {
  const now = sampleDraft(draft.shopId).read()
  return now && idOf(now) === idOf(draft) ? now : undefined
}

export function changeDraft(draft: SampleDraft, change: (now: SampleDraft) => Partial<SampleDraft>) {
  const now = storedDraft(draft)
  if (now) sampleDraft(draft.shopId).write({ ...now, ...change(now) })
}

/** What was sent last without an answer, also before the app was closed: the back end may have stored it. */
const unansweredIn = ofStore<SampleRecord>('sample-unanswered')

/** The dishes of a record that weren't sampled at its time. */
async function missingDishes({ createTime, mealType, shopId, itemArray }: SampleRecord) {
  const { data } = await sampleDetailMeal({ date: createTime, mealType, shopId })
  const sampled = (data ?? []).filter((item) => item.createTime?.startsWith(createTime))
  return parseJson<SampleDish[]>(itemArray, []).filter(
    ({ foodName, stallId }) =>
      !sampled.some((item) => item.itemName === foodName && isSame(item.stallId, stallId)),
  )
}

async function send(record: SampleRecord): Promise<Reply> {
  const unanswered = unansweredIn(record.shopId)
  const last = unanswered.read()
  const before = last && idOf(last) === idOf(record) ? last : undefined
  // Where that can't be read, it is sent: a sample too many can be deleted, a missing one is a missed check.
  const missing = before && (await missingDishes(record).catch(noAnswer))
  if (missing && !missing.length) {
    const isAsSent = Object.entries(before!).every(([name, value]) =>
      isSame(value, record[name as 'itemName']),
    )
    if (!isAsSent)
      await tellUser('刚才的提交已经保存，之后的修改没有保存。如需更改，请在留样详情中删除后重新留样')
    unanswered.remove()
    return { code: 200, data: null }
  }
  const itemArray = missing ? JSON.stringify(missing) : record.itemArray
  unanswered.write(record)
  const reply = await addRecordNew({ ...record, itemArray, itemName: itemArray })
  // A refusal says nothing about an earlier try, and nothing of what was refused is stored.
  if (reply.code !== 200 && before) unanswered.write(before)
  else unanswered.remove()
  return reply
}

/** Sends a draft once and removes it when the back end has it. What was begun meanwhile stays. */
export async function sendDraft(draft: SampleDraft, record: SampleRecord): Promise<Reply> {
  const id = idOf(draft)
  onTheirWay.add(id)
  try {
    const reply = await send(record)
    if (reply.code === 200) {
      dropPhotos(id)
      if (storedDraft(draft)) sampleDraft(draft.shopId).remove()
    }
    return reply
  } finally {
    onTheirWay.delete(id)
  }
}

/**
 * Whether a draft can be worked on, or sent. Not while it is being sent: changes would be lost, and it could go out
 * twice. Nor when it is gone, say because it was sent from another window.
 */
export function mayChange(draft: SampleDraft) {
  const isSending = onTheirWay.has(idOf(draft))
  if (isSending) showToast('留样正在提交，请稍候')
  else if (!storedDraft(draft)) showToast('该留样已提交，或已被新的留样替换')
  else return true
  return false
}

/** Whether there is a draft of the store to go on with. One that is too old or has no dishes is dropped. */
export function hasDraft(shopId: number) {
  const former = formerDraft.read()
  if (former) {
    sampleDraft(former.shopId).write(former)
    stallMake(former.shopId).write(formerMake.read() ?? [])
    formerDraft.remove()
    formerMake.remove()
  }
  const draft = sampleDraft(shopId).read()
  if (!draft) return false
  const isFresh = dayjs(draft.createTime).add(HOURS_KEPT, 'hour').isAfter(dayjs())
  if (draft.itemArray.length && isFresh) return true
  dropDraft(shopId)
  return false
}

/** Drops the draft of a meal that the store doesn't sample any more. */
export function dropUnoffered(shopId: number, meals: OfferedMeal[]) {
  const draft = sampleDraft(shopId).read()
  if (draft && !meals.some(({ label }) => label === draft.mealLabel)) dropDraft(shopId)
}
