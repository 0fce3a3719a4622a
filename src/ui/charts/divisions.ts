/**
 * Into how many steps a chart's axis is divided, so that values that lie close together don't repeat its labels.
 * `whenEqual` holds for values that are all the same, but not 0.
 */
export function setSplitNumber(values: (number | string | null)[], whenEqual = 5) {
  const numbers = values.map(Number)
  const range = Math.max(...numbers) - Math.min(...numbers)
  if (!numbers.length || range >= 5) return 5
  if (!range) return numbers[0] ? whenEqual : 5
  return Math.max(1, Math.round(range))
}
