import type { Api } from '../api.ts'

/** The home tab: its counts, summaries, notices and the records behind its risks. */
export default function home(_api: Api) {}
