import type { Ref } from 'vue'
import type { RawMaterial } from '@/features/goods/materials/api'
import { pickedMaterials } from '@/features/goods/materials/picked'
import { isSame } from '@/services/codes'
import type { Id } from '@/services/http'
import { openPage } from '@/services/navigation'
import { usePage } from '@/services/page'
import type { SuppliedCategory } from './api'

/** A category on the page where materials are picked, with those that are. */
interface PickedCategory {
  id: Id
  typeName: string
  chooseNum: number
  chooseData: (RawMaterial & { choose?: boolean })[]
}
const choice = pickedMaterials<PickedCategory>()

export const namesOf = ({ raws }: SuppliedCategory) => (raws ?? []).map(({ rawName }) => rawName)

const toPicked = ({ id, typeName, raws }: SuppliedCategory): PickedCategory => ({
  id,
  typeName,
  chooseNum: raws.length,
  chooseData: raws,
})

/** What was picked. Materials that were `supplied` before stay as their record has them: nobody has changed them. */
const toSupplied = (
  { id, typeName, chooseData }: PickedCategory,
  supplied: SuppliedCategory[],
): SuppliedCategory => {
  const known = supplied.find((one) => isSame(one.id, id))
  const raws = chooseData.map(
    ({ choose: _, ...material }) => known?.raws.find((one) => isSame(one.id, material.id)) ?? material,
  )
  return { id, typeName, ...known, raws }
}

/** Has a supplier's materials picked on their own page. */
export function useMaterialPicker(supplied: Ref<SuppliedCategory[]>) {
  // What lies there now belongs to another record.
  choice.remove()
  usePage({
    show() {
      const picked = choice.take()?.filter(({ chooseData }) => chooseData?.length)
      if (picked?.length) supplied.value = picked.map((one) => toSupplied(one, supplied.value))
    },
  })
  return () => {
    choice.write(supplied.value.map(toPicked))
    openPage('/pages/shop/supplier/raw/index')
  }
}
