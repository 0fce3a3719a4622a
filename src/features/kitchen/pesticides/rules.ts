/** Up to this value, a sample passes. */
export const STANDARD = '检测合格标准：检测值≤50%'

/** A value as lists write it, without its unit. */
export const percentOf = (value: string | number | null | undefined) => String(value ?? '').replace(/%$/, '')

/** From 0.0 to 100 with at most three decimals, no zeros before it; a bare 0 isn't a measured value. */
export const isPercent = (text: string) => /^(100(\.0{1,3})?|[1-9]\d?(\.\d{1,3})?|0\.\d{1,3})$/.test(text)

export const isSampleName = (text: string) => /^[\u4e00-\u9fa5]{1,10}$/.test(text)
