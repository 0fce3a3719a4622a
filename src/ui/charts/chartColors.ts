/** The colours of all charts. */
export const chartColors = {
  red: '#FE5A5A',
  orange: '#FF8040',
  violet: '#6469FF',
  blue: '#009AD6',
  yellow: '#FFC95E',
  azure: '#1876FF',
  green: '#00C8A5',
  lemon: '#F1E543',
  grey: '#D9E1E8',
}

/** Gives each part of a chart that has no colour of its own the next one that is free. */
export function colored<T extends { color?: string }>(parts: T[]) {
  const free = Object.values(chartColors).filter((color) => !parts.some((part) => part.color === color))
  return parts.map((part) => ({ ...part, color: part.color ?? free.shift() ?? chartColors.grey }))
}
