import { reactive } from 'vue'
import { isSame, type Value } from '@/services/codes'
import type { Id, Reply } from '@/services/http'
import { money, percent, sum } from '@/services/decimals'
import { parseJson } from '@/services/json'
import type { Faults, useForm } from '@/ui/forms/form'
import { plainText } from '@/ui/forms/alike'
import { libraryInfo, updateLibrary, type Dish, type DishMaterials, type DishPart } from './api'

const asChoices = (words: string[]) => words.map((text) => ({ text, value: text }))
export const attributes = asChoices(['热菜', '凉菜', '早点', '主食', '小吃', '汤类', '水果饮料'])
export const partTypes = asChoices(['主料', '辅料', '调料', '其他'])
export const sampleChoices = [
  { text: '需要留样', value: 1 },
  { text: '不需要留样', value: 0 },
]
export const publicChoices = [
  { text: '公示', value: 1 },
  { text: '不公示', value: 0 },
]

/** What a dish is made of, which may come as JSON text. */
export function partsOf(parts: unknown) {
  const list = typeof parts === 'string' ? parseJson<unknown>(parts, []) : parts
  return Array.isArray(list) ? (list.filter(Boolean) as DishPart[]) : []
}

/** "12.50元(份)" */
export function priceOf({ foodPrice, foodUnit }: Dish) {
  if (!Number(foodPrice)) return '--'
  return `${money(foodPrice)}元${foodUnit ? `(${foodUnit})` : ''}`
}

/** A dish while it is edited; a new one has no id yet. */
export interface DishForm extends Omit<Dish, 'libraryId' | 'foodMeal' | 'foodConstituteList'> {
  libraryId?: Id
  /** The numbers of its meals in the order in which they were chosen. */
  foodMeal: number[]
  foodConstituteList: DishPart[]
}

/** Binds a field of the form, so that it shows what is wrong with it. */
export type DishField = ReturnType<typeof useForm<DishForm>>['field']

/** A dish has one part of each type. */
export const dishRows = { foodConstituteList: 'rawType' }
/** Meals only mean something for a dish of which samples are kept. */
export const sampleFields: (keyof DishForm & string)[] = ['isSample', 'foodMeal']

export const noDish: DishForm = { shopId: 0, stallId: '', foodName: '', foodMeal: [], foodConstituteList: [] }
export const newDish: DishForm = {
  ...noDish,
  foodUnit: '份',
  dishAttribute: '',
  stallName: '',
  stallCategory: '',
  stallCategoryLabel: '',
  isSample: 1,
  isPublic: 1,
  nutrientComposition: '',
  costSum: '0',
  foodPrice: '',
  interestRate: '0',
  singleWeight: '',
  foodShowImages: '',
  foodRawList: [],
  foodRaw: '',
}

const categories: Record<Id, string> = { 1: '小吃类', 2: '主食类' }

export const toForm = (dish: Dish): DishForm => ({
  ...dish,
  foodMeal: String(dish.foodMeal ?? '')
    .split(',')
    .filter(Boolean)
    .map(Number),
  foodConstituteList: partsOf(dish.foodConstituteList),
  stallCategoryLabel: categories[dish.stallCategory ?? ''] ?? '面点类',
})
export const fromForm = (form: DishForm) => ({ ...form, foodMeal: form.foodMeal.join() })

/** For the forms, each of which changes a part of the dish and saves it whole. */
export async function readDish(libraryId: Id): Promise<Reply<DishForm | null>> {
  const reply = await libraryInfo(libraryId)
  return { ...reply, data: reply.data && toForm(reply.data) }
}
export const saveDish = (form: DishForm, libraryId: Id) => updateLibrary({ libraryId, ...fromForm(form) })

/** What the dish makes in per cent of its price; a dish without price or cost makes nothing. */
export function profitOf(foodPrice: Dish['foodPrice'], costSum: Dish['costSum']) {
  if (!Number(foodPrice) || !Number(costSum)) return 0
  return percent(sum([foodPrice, -Number(costSum)]), foodPrice)!
}

/**
 * Cost and profit of a dish that is edited. They follow from its parts and its price once these are touched, also from
 * what others have changed by the time it is saved; until then they stay as they came. The form itself keeps them as
 * they came, or two people who have changed different parts would have changed the same.
 */
export function usePricing() {
  const touched = reactive({ parts: false, price: false })
  function priced<Edited extends DishForm>(dish: Edited): Edited {
    const costSum = touched.parts
      ? Number(sum(dish.foodConstituteList.map(({ cost }) => cost)))
      : dish.costSum
    const isTouched = touched.parts || touched.price
    return {
      ...dish,
      costSum,
      interestRate: isTouched ? profitOf(dish.foodPrice, costSum) : dish.interestRate,
    }
  }
  return { priced, touch: (part: keyof typeof touched) => void (touched[part] = true) }
}

/** A dish's raw materials of one category as they are picked. */
export interface PickedMaterials extends Partial<DishMaterials> {
  chooseData?: Id[]
  chooseNum?: number
}
export function toPicked(materials: DishMaterials): PickedMaterials {
  const chooseData = String(materials.rawNo ?? '')
    .split(',')
    .filter(Boolean)
  return { ...materials, chooseData, chooseNum: chooseData.length }
}
/** The raw materials of a dish after they were picked. */
export const materialsFrom = (picked: PickedMaterials[]): DishMaterials[] =>
  picked.flatMap(({ rawTypeId = '', chooseData = [] }) =>
    chooseData.length ? { rawTypeId, rawNo: chooseData.join() } : [],
  )
/** What they are called, as diners read it. */
export const namesOf = (materials: DishMaterials[] = [], known: { rawNo?: Value; rawName: string }[]) =>
  materials
    .flatMap(({ rawNo }) => String(rawNo ?? '').split(','))
    .flatMap((number) => known.filter(({ rawNo }) => isSame(rawNo, number)).map(({ rawName }) => rawName))
    .join() || undefined

const digitsIn = (rate: number) => String(rate).replace(/[-.]/g, '').length

/** What the back end can't store. */
export const faultsOf = ({ foodName, foodPrice, interestRate }: DishForm): Faults<DishForm> => [
  foodName.length > 24 && ['foodName', '菜品名称最多24位'],
  !!foodPrice &&
    !/^\d{1,8}(\.\d{1,2})?$/.test(plainText(foodPrice)) && [
      'foodPrice',
      '菜品价格整数位不超过8位，最多保留俩位小数',
    ],
  digitsIn(Number(interestRate ?? 0)) > 5 && ['', '毛利率整数位和小数位最多输入5位'],
]
/** The profit goes out as a number where it is checked. */
export const withRate = <Edited extends DishForm>(dish: Edited): Edited => ({
  ...dish,
  interestRate: dish.interestRate ? Number(dish.interestRate) : dish.interestRate,
})
