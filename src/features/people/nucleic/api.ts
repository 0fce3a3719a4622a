import { listed, uRequest, type Id } from '@/services/http'

/** A picture of somebody's test report. */
export interface NucleicReport {
  recordId: Id
  /** Its object key. */
  pictureUrl: string
  createTime: string
}

export const nucleinList = (shopId: number) =>
  listed(uRequest.get<NucleicReport[] | null>('/nat/record/list', { shopId }))

/** Ids are joined by commas. */
export const nucleinDel = (reports: { recordIds: string; shopId: number }) =>
  uRequest.delete('/nat/record/del', reports, { as: 'form' })

/** Deletes a report after its picture was cut to size and stored as a new one. */
export const nucleinRecut = (report: { recordId: Id; shopId: Id }) => uRequest.get('/nat/record/del', report)

/** Uploaded pictures become reports only with this call. */
export const nucleinSave = (reports: { recordIds: string; shopId: Id }) =>
  uRequest.post('/nat/save', reports, { as: 'form' })
