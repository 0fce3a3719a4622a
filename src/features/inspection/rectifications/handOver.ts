import { storageItem } from '@/services/storage'

/** Left for the list by the page of a record: the tab that the record belongs to now, counted from 0. */
export const tabOfRecord = storageItem<number>('type')
/** Left for the list when a record has no problems left. */
export const recordIsOver = storageItem<1>('flush')
