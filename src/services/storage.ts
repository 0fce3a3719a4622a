import { readText, removeText, writeText } from '@/platform/storage'
import { parseJson } from './json'

/** A value that the phone keeps under its own key: a setting, or what one page leaves for another. */
export function storageItem<T>(key: string) {
  /** Undefined when there is none or it can't be read. */
  const read = () => parseJson<T | undefined>(readText(key), undefined)
  const write = (value: T) => writeText(key, JSON.stringify(value))
  const remove = () => removeText(key)
  /** Reads it and removes it. */
  function take() {
    const value = read()
    remove()
    return value
  }
  return { read, write, remove, take }
}
