/*
 * Asks the back end for what a store's staff may learn, and notes there that a material was
 * studied. The two paged lists, the current materials and the study records, take the same query
 * with the store's id, and a record adds its category's name and the store's access to the
 * material's fields. Documents come one at a time by their id and share nothing with the
 * categories.
 */
import { pathTo, uRequest, type PageReply, type PageRequest } from '@/services/http'

export interface MaterialCategory {
  id: number | string
  label: string
  createTime?: string
  children?: MaterialCategory[] | null
}

export interface Material {
  meansId: number | string
  meansName: string
  createTime: string
  /** HTML. */
  meansContent?: string | null
  /** Its attachments as JSON. */
  appendix?: string | null
  appendixNum?: number | string | null
  /** 0 for a current material, anything else for a deleted one. */
  delFlag?: number | string | null
}

export interface StudyRecord extends Material {
  meansCategoryName?: string
  /** Whether the store may read the material. */
  isBindShop?: number | string | boolean | null
}

/** A document by itself, outside the categories. */
export interface TrainingDocument {
  documentName: string
  createTime: string
  /** HTML. */
  documentContent?: string
}

/**
 * isApp can only be 1, so a caller that leaves it out doesn't compile.
 */
interface StudyQuery extends PageRequest {
  isApp: 1
  shopId: number
}

export const fileCategory = () => uRequest.get<MaterialCategory[] | null>('/shop/general/information/option')

export const inLearnList = (query: StudyQuery & { meansCategory?: number | string }) =>
  uRequest.get<PageReply<Material>>('/shop/general/information/page', query)

export const studyRecord = (query: StudyQuery) =>
  uRequest.get<PageReply<StudyRecord>>('/shop/general/information/study/record/page', query)

export const insertStydy = (meansId: number | string) =>
  uRequest.post('/shop/general/information/study/record/insert', { meansId, userType: 2 }, { quiet: true })

/**
 * The id becomes part of the path here, not a query field, and the data may be null.
 */
export const studyDetail = (documentId: string) =>
  uRequest.get<TrainingDocument | null>(pathTo`/business/document/${documentId}`)
