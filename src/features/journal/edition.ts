/** Where the pages of journals differ from the older copies that some menus still lead to. */
export interface Edition {
  pages: Record<'writeList' | 'writer' | 'records' | 'record', string>
  /** Knows items that ask for a text and pictures at once; others don't show them. */
  pictureTexts: boolean
  /** Items show the pictures of their template in place of the app's own icons. */
  templateIcons: boolean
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
}
