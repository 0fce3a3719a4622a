import type { Address } from '@/services/routes'

/** The differences between the pages of journals and their older copies, to which some menus still lead. */
export interface Edition {
  pages: Record<'writeList' | 'writer' | 'records' | 'record', Address>
  /** Shows items that ask for both a text and pictures. */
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
  /** The section of templates that the user must submit is shown even if it is empty. */
  alwaysNeeded: boolean
  /** Journals can be reviewed. */
  reviews: boolean
  /** A usage event is sent when a journal is written. */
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
