import type { Api } from '../api.ts'

/** Health checks of the staff, and attendance. */
export default function checks(_api: Api) {}
