import type { Api } from '../api.ts'

/** Samples, shifts, disinfection and the photo ledger. */
export default function records(_api: Api) {}
