import type { Id } from '@/services/http'
import { storageItem } from '@/services/storage'
import type { RawMaterial } from './api'

export type PickedMaterial = Id | (RawMaterial & { choose?: boolean })
/** A category with what is picked in it. */
export interface PickedType {
  id?: Id
  /** Its id, where materials go by their numbers. */
  rawTypeId?: Id
  chooseData?: PickedMaterial[]
}

/**
 * What is picked, between a form and the page where materials are picked. Each form has categories of its own there:
 * some hold the numbers of materials, others all of them.
 */
export const pickedMaterials = <Category extends PickedType = PickedType>() =>
  storageItem<Category[]>('raw-list')
