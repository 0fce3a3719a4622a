import { partsOf as readParts } from '@/features/kitchen/dishes/dishes'
import { isSame, type Value } from '@/services/codes'
import { timeformat, writeDay } from '@/services/dates'
import type { Id } from '@/services/http'
import type { Figure } from '@/ui/records/FigureRow.vue'
import type { DishFacts, Menu } from './api'

/** The reviewers haven't decided on it. */
export const isWaiting = ({ verifyStatus }: Menu) => isSame(verifyStatus, 0)
export const stateOf = (menu: Menu) => (isWaiting(menu) ? '待审核' : '已审核')

/** A menu without a title is called by its period: "23年6月7日-6月13日菜单". */
export const titleOf = ({ submitTitle, submitPeriodStart, submitPeriodEnd }: Menu) =>
  submitTitle ||
  [writeDay(submitPeriodStart, 'YY年M月D日'), writeDay(submitPeriodEnd, 'M月D日')].filter(Boolean).join('-') +
    '菜单'

export const timeOf = (time?: string | null) => timeformat(time, 'YYYY/MM/DD HH:mm:ss')

/** A count may be missing, or empty. */
const counted = (count?: Id | null) => String(count ?? '') || '--'
/** How many dishes it has, and how they fared. */
export const figuresOf = ({ foodNum, passNum, noPassNum }: Menu): Figure[] => [
  { label: '提报菜品', value: counted(foodNum) },
  { label: '已通过', value: counted(passNum), fine: true },
  { label: '已驳回', value: counted(noPassNum), serious: true },
]

/** What a dish is made of. */
export function partsOf({ foodConstituteList, foodConstituteDetail }: DishFacts) {
  return readParts(foodConstituteList?.length ? foodConstituteList : foodConstituteDetail)
}

export const dishPicture = ({ foodImages, foodPicture }: DishFacts) => foodImages || foodPicture

/** The choices of a filter: stalls that are open, by their numbers. */
export const openStalls = (
  stalls: { stallId: Id; stallName: string; stallNo?: Value; stallStatus?: Value }[] = [],
) =>
  stalls
    .filter(({ stallStatus }) => isSame(stallStatus, 1))
    .sort((one, other) => Number(one.stallNo) - Number(other.stallNo))
    .map(({ stallId, stallName }) => ({ text: stallName, value: stallId }))
