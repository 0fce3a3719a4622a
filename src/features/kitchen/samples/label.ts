import dayjs from 'dayjs'
import { toGBKBytes } from '@/services/gbk'
import { parseJson } from '@/services/json'
import { printLabels } from '@/services/printer'
import { getStorageUserInfo } from '@/services/user'
import type { SampleItem, SampleRecord } from './api'
import type { SampleDish } from './draft'

interface SampleLabel {
  meal: string
  stall: string
  dish: string
  time: string
  /** In grams. */
  weight: number | string | null
  sampler: string
}

const bar = (x: number, y: number, width: number, height: number) => `BAR ${x},${y},${width},${height}`

/** A value can't end its command: quotes are escaped the printer's way, line ends left out. */
const text = (x: number, y: number, content?: string | number | null) =>
  `TEXT ${x},${y},"0",0,1,1,"${String(content ?? '')
    .replace(/[\r\n]/g, '')
    .replaceAll('"', '\\["]')}"`

/** One label of 60 × 30 mm in the printer's language, eight dots a millimetre. */
export function bingButtonSendExample({ meal, stall, dish, time, weight, sampler }: SampleLabel) {
  const commands = [
    'SIZE 60mm,30mm',
    'DIRECTION 1',
    'CLS',
    bar(0, 8, 472, 4),
    text(100, 18, '食品留样标签'),
    bar(0, 44, 472, 4),
    text(10, 54, '餐次：'),
    text(70, 54, meal),
    bar(0, 80, 314, 4),
    text(10, 90, '档口：'),
    text(70, 90, stall),
    bar(0, 116, 314, 4),
    text(10, 126, '菜品：'),
    text(70, 126, dish),
    bar(0, 152, 472, 4),
    text(10, 162, '时间：'),
    text(70, 162, time),
    bar(0, 188, 472, 4),
    text(10, 198, '重量：'),
    text(70, 198, (weight ?? '') === '' ? '' : `${weight}g`),
    text(130, 198, '留样员：'),
    text(220, 198, sampler),
    bar(0, 224, 472, 4),
    bar(0, 8, 4, 220),
    'PRINT 1',
  ]
  return toGBKBytes(commands.map((command) => command + '\r\n').join(''))
}

/**
 * Prints a label for each dish of a sample that was just sent, and tells in the end which dishes have none; nothing is
 * returned without a printer.
 */
export function printData({ itemName, mealLabel, itemWeight }: SampleRecord): Promise<string[]> | undefined {
  const sampler = getStorageUserInfo().nickName ?? ''
  const dishes = parseJson<SampleDish[]>(itemName, [])
  const labels = printLabels(
    dishes.map(
      ({ stallName, foodName }) =>
        () =>
          bingButtonSendExample({
            meal: mealLabel,
            stall: stallName,
            dish: foodName,
            time: dayjs().format('YYYY-MM-DD HH:mm:ss'),
            weight: itemWeight,
            sampler,
          }),
    ),
  )
  return (
    labels &&
    Promise.all(labels).then((printed) =>
      dishes.filter((_, i) => !printed[i]).map(({ foodName }) => foodName),
    )
  )
}

/** Prints the labels of recorded samples again; the user follows each one. */
export const printAgain = (items: SampleItem[], meal: string) =>
  printLabels(
    items.map(
      ({ stallName, itemName, createTime, itemWeight, createBy }) =>
        () =>
          bingButtonSendExample({
            meal,
            stall: stallName,
            dish: itemName,
            time: createTime,
            weight: itemWeight,
            sampler: createBy,
          }),
    ),
    true,
  )
