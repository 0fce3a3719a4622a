import type { Address } from '@/services/routes'

/** Where the pages of journals differ from the older copies that some menus still lead to. */
export interface Edition {
  pages: Record<'writeList' | 'writer' | 'records' | 'record', Address>
  /** Knows items that ask for a text and pictures at once; others don't show them. */
  pictureTexts: boolean
  /** Items show the pictures of their template in place of the app's own icons. */
  templateIcons: boolean
  /** Pictures can have a remark. */
  pictureRemarks: boolean
  /** The tile for more pictures stands before them. */
  addFirst: boolean
  /** While a journal is written, one picture answers an item that needs several; submitting it still asks for all. */
  onePictureWillDo: boolean
  /** What the store is called. */
  place: string
  /** The title of a journal that was begun. */
  draftName: (title: string) => string
  /** The templates that the user must submit have their place also when there are none. */
  alwaysNeeded: boolean
  /** Journals can be reviewed. */
  reviews: boolean
  /** Its writer is counted among the pages that are used. */
  countsWriting: boolean
  /** The entries of the bar at the bottom. */
  bar: ('write' | 'look')[]
}

export const current: Edition = {
  pages: {
    writeList: '/pages/bill/journal/write/list/index',
    writer: '/pages/bill/journal/write/detail/index',
    records: '/pages/bill/journal/look/list/index',
    record: '/pages/bill/journal/look/detail/index',
  },
  pictureTexts: true,
  templateIcons: false,
  pictureRemarks: true,
  addFirst: true,
  onePictureWillDo: false,
  place: '所在食堂',
  draftName: (title) => `《${title}》`,
  alwaysNeeded: false,
  reviews: true,
  countsWriting: false,
  bar: ['write', 'look'],
}

export const older: Edition = {
  pages: {
    writeList: '/pages/shop-check/journal/journal/write/list/index',
    writer: '/pages/shop-check/journal/journal/write/detail/index',
    records: '/pages/shop-check/journal/journal/look/list/index',
    record: '/pages/shop-check/journal/journal/look/detail/index',
  },
  pictureTexts: false,
  templateIcons: true,
  pictureRemarks: false,
  addFirst: false,
  onePictureWillDo: true,
  place: '所在门店',
  draftName: (title) => `<${title}>`,
  alwaysNeeded: true,
  reviews: false,
  countsWriting: true,
  bar: ['look', 'write'],
}
