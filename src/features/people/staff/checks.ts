/*
 * Finds what is missing or wrong in a health check, and sets up its photo field. One search serves
 * both edited and new checks, which differ in their messages and in which blood pressure comes
 * first. Faults come back in order of importance, with a missing pressure before an odd one, so a
 * caller may show just the first.
 */
import { isSame } from '@/services/codes'
import { chosenShop } from '@/services/shop'
import { pictureTarget } from '@/services/upload'
import { plainText } from '@/ui/forms/alike'
import type { Choice } from '@/ui/forms/choices'
import type { Faults } from '@/ui/forms/form'
import { usePhotos } from '@/ui/media/photos'
import { isRoutine, type HealthCheck } from './archivesApi'

/**
 * The routine type must stay first, since nameOfCheck picks by position.
 */
export const checkTypes: Choice<number | string>[] = [
  { text: '常规检查', value: 1 },
  { text: '其他检查', value: 2 },
]
export const nameOfCheck = (check: HealthCheck) => checkTypes[isRoutine(check) ? 0 : 1].text

export type CheckField = keyof Omit<HealthCheck, 'id' | 'type' | 'attachment'>
type CheckFault = [field: CheckField, text: string]

/** `pressures`: the two fields of the blood pressure in their order. `missing`: the messages for empty fields. */
function findFaults(
  check: HealthCheck,
  pressures: CheckField[],
  missing: Record<CheckField, string>,
): CheckFault[] {
  // An undefined field counts as empty too.
  const empty = (...names: CheckField[]) =>
    names.filter((name) => isSame(check[name], '')).map((name): CheckFault => [name, missing[name]])
  if (!isRoutine(check)) return empty('inspectTime', 'inspectType', 'detailedDescribe')

  // Accepts whole numbers from 1 to 999: "05", 0 and "7." fail, while "80.0" passes by way of
  // plainText. An empty field fails as well, so its entry from `empty` has to stand earlier in the
  // result.
  const odd = (text: string, ...names: CheckField[]) =>
    names
      .filter((name) => !/^[1-9]\d{0,2}$/.test(plainText(check[name])))
      .map((name): CheckFault => [name, text])
  // Compared as numbers, since as text "120" would sort below "80". Equal pressures pass, and an
  // undefined one becomes NaN, which is never greater.
  const isReversed = Number(check.bloodPressureMin) > Number(check.bloodPressureMax)
  return [
    ...empty('inspectTime', ...pressures),
    ...odd('血压只能输入3位以内的正整数', ...pressures),
    ...(isReversed ? [['bloodPressureMax', '高压不能小于低压'] satisfies CheckFault] : []),
    ...empty('heartRate'),
    ...odd('心率只能输入3位以内的正整数', 'heartRate'),
  ]
}

/** The faults of an edited check. */
export const checkFaults = (check: HealthCheck): Faults<HealthCheck> =>
  findFaults(check, ['bloodPressureMax', 'bloodPressureMin'], {
    inspectTime: '请选择检测日期',
    bloodPressureMax: '请输入高压',
    bloodPressureMin: '请输入低压',
    heartRate: '请输入心率',
    inspectType: '请输入检查类目',
    detailedDescribe: '请输入结果说明',
  })

/** The faults of a new check: the messages name its number, since there may be several. */
export function newCheckFaults(check: HealthCheck, place: number): Faults {
  const ask = (what: string) => `请输入第${place + 1}条记录${what}`
  const faults = findFaults(check, ['bloodPressureMin', 'bloodPressureMax'], {
    inspectTime: ask('检查日期'),
    bloodPressureMin: ask('血压(低压)'),
    bloodPressureMax: ask('血压(高压)'),
    heartRate: ask('心率'),
    inspectType: ask('检查类目'),
    detailedDescribe: ask('结果说明'),
  })
  // At place 1, a fault of the heart rate gets the key checks.1.heartRate.
  return faults.map(([field, text]) => [`checks.${place}.${field}`, text])
}

const UPLOADING = '图片正在上传中...'

/** The photos of one check. */
export const useCheckPhotos = (elsewhere?: () => boolean) =>
  usePhotos({
    limit: 3,
    elsewhere,
    // A function, so the store's name is read when a target is asked for.
    target: () => pictureTarget('acceptance', { shopName: chosenShop().shopName }),
    texts: { wait: UPLOADING, busy: UPLOADING, failed: '上传失败', removed: '' },
  })
