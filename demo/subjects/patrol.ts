import type { Api } from '../api.ts'

/** Patrol records with their check tables, and rectifications. */
export default function patrol(_api: Api) {}
