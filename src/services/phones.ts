/** Eleven digits that begin with 1: that is all that is checked of the numbers of stores, suppliers and staff. */
export const isPhone = (text = '') => /^1\d{10}$/.test(text)

/** A number that a mobile phone can have: somebody is called or gets a code there. */
export const isMobile = (text = '') => /^1[3-9]\d{9}$/.test(text)
