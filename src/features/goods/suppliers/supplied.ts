import type { RawMaterial } from '@/features/goods/materials/api'
import { pickedMaterials } from '@/features/goods/materials/picked'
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
const toSupplied = ({ id, typeName, chooseData }: PickedCategory): SuppliedCategory => ({
  id,
  typeName,
  raws: chooseData.map(({ choose: _, ...material }) => material),
})

/** Has a supplier's materials picked on their own page; `take` gets them on return. */
export function useMaterialPicker(take: (supplied: SuppliedCategory[]) => void) {
  // What lies there now belongs to another record.
  choice.remove()
  usePage({
    show() {
      const picked = choice.take()?.filter(({ chooseData }) => chooseData?.length)
      if (picked?.length) take(picked.map(toSupplied))
    },
  })
  return (supplied: SuppliedCategory[]) => {
    choice.write(supplied.map(toPicked))
    openPage('/pages/shop/supplier/raw/index')
  }
}
