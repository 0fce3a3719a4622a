import type { Api } from '../api.ts'

/** Messages and warnings of every kind. */
export default function messages(_api: Api) {}
