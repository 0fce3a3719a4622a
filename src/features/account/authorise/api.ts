import { uRequest } from '@/services/http'

export const AUTHORISE = 2
export const CANCEL = -1

export interface Decision {
  uuid?: string
  status: typeof AUTHORISE | typeof CANCEL
  shopId?: number
}

// Two calls for each kind of code: is it still valid, and what has the user decided?

/** Another client that waits to be signed in. */
export const scanCheck = (uuid: string) => uRequest.get('/antechamber/scan/login/check', { uuid })
export const scanConfirm = (decision: Decision) => uRequest.get('/antechamber/scan/login/confirm', decision)

export const antechamberScanCheck = (uuid: string) =>
  uRequest.get('/antechamber/scan/login/antechamber/check', { uuid })
export const antechamberScanConfirm = (decision: Decision) =>
  uRequest.get('/antechamber/scan/login/antechamber/confirm', decision)

export const traceabilityScanCheck = (uuid: string) =>
  uRequest.get('/traceability/scan/login/traceability/check', { uuid })
export const traceabilityScanConfirm = (decision: Decision) =>
  uRequest.get('/traceability/scan/login/traceability/confirm', decision)

export const sampleScanCheck = (uuid: string) => uRequest.get('/sample/scan/login/check', { uuid })
export const sampleScanConfirm = (decision: Decision) => uRequest.get('/sample/scan/login/confirm', decision)
