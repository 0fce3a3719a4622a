import { toRaw } from 'vue'

/** What the user had entered when he saved it. */
export interface Sent {
  values: unknown
  /** Each row of it, whatever becomes of that row in the form. */
  rows: WeakMap<object, unknown>
  /** His form still stands as he sent it, or as he has changed it since: he can take back what has arrived. */
  goesOn: boolean
}

export function sentWith(entered: object): Sent {
  const rows: Sent['rows'] = new WeakMap()
  function copy(value: unknown): unknown {
    if (typeof value !== 'object' || !value) return value
    if (Array.isArray(value)) return value.map(copy)
    const fields = Object.fromEntries(Object.entries(value).map(([name, field]) => [name, copy(field)]))
    rows.set(toRaw(value), fields)
    return fields
  }
  return { values: copy(entered), rows, goesOn: true }
}

/** Stands for what wasn't sent at all, which isn't the same as sent empty. */
export const UNSENT = Symbol()
