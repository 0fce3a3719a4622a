/**
 * How many characters a field takes. A stored text that is longer stays whole until it is edited: the field would cut
 * off at once what is over its limit.
 */
export const limitOf = (maxlength: number, text = '') => Math.max(maxlength, [...text].length)
