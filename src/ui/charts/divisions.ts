type Value = number | string | null

/** Whether a value is a number. For times without a reading, a trend has null, an empty text or a dash. */
export const isFigure = (value: Value) => value !== null && value !== '' && !Number.isNaN(Number(value))

/**
 * Into how many steps a chart's axis is divided, so that values that lie close together don't repeat its labels.
 * `whenEqual` holds for values that are all the same, but not 0.
 */
export function setSplitNumber(values: Value[], whenEqual = 5) {
  const numbers = values.filter(isFigure).map(Number)
  const range = Math.max(...numbers) - Math.min(...numbers)
  if (!numbers.length || range >= 5) return 5
  if (!range) return numbers[0] ? whenEqual : 5
  return Math.max(1, Math.round(range))
}

/**
 * An axis with exactly `count` steps around the values, each a whole number: small changes look small, and two axes
 * share their lines. Undefined without values.
 */
export function stepsAround(values: Value[], count: number) {
  const numbers = values.filter(isFigure).map(Number)
  if (!numbers.length) return undefined
  const [lowest, highest] = [Math.min(...numbers), Math.max(...numbers)]

  let interval = 1
  const start = () => Math.floor(lowest / interval) * interval
  for (let i = 0; start() + count * interval < highest; i++)
    interval = [2, 5, 10][i % 3] * 10 ** Math.floor(i / 3)

  // The curve stands in the middle.
  const stepsAbove = Math.floor((start() + count * interval - highest) / interval)
  const min = start() - Math.floor(stepsAbove / 2) * interval
  return { min, max: min + count * interval, interval }
}
