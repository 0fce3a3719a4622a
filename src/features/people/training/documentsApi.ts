/*
 * Lists the documents for all stores: the categories come in one request, the documents in pages,
 * narrowed to a category if one is given.
 */
import { listed, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** What the back end publishes for the staff of all stores. */
export interface ListedDocument {
  documentId: Id
  documentName: string
  createTime?: string
}

interface DocumentCategory {
  documentCategoryId: Id
  documentCategoryName: string
}

export const studyType = () =>
  listed(uRequest.get<DocumentCategory[] | null>('/business/document/app/category/list'))

/**
 * No shopId is sent, and the data may be null.
 */
export const studyList = (query: PageRequest & { documentCategoryId?: Id }) =>
  uRequest.get<PageReply<ListedDocument> | null>('/business/document/page', query)
