import { readText, removeText, writeText } from '@/platform/storage'
import { parseJson } from './json'

/** A stored value, or undefined when there is none or it can't be read. */
export const getStored = <T>(key: string) => parseJson<T | undefined>(readText(key), undefined)

export const setStored = (key: string, value: unknown) => writeText(key, JSON.stringify(value))

export const removeStored = (key: string) => removeText(key)

/** A choice handed back to the page below: that page takes it when it shows again, and it is gone. */
export function takeStored<T>(key: string): T | undefined {
  const value = getStored<T>(key)
  removeText(key)
  return value
}

/** What one page leaves for another, under its own key. */
export const stored = <T>(key: string) => ({
  read: () => getStored<T>(key),
  write: (value: T) => setStored(key, value),
  /** Reads it and removes it. */
  take: () => takeStored<T>(key),
})
