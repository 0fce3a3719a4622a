/** A figure from 0 to 1 that looks random, but is always the same for the same numbers. */
export function chance(...numbers: number[]) {
  const mixed = numbers.reduce((sum, number) => Math.imul(sum ^ number, 0x9e3779b1) + 0x7f4a7c15, 7)
  return (Math.imul(mixed ^ (mixed >>> 15), 0x85ebca6b) >>> 0) / 2 ** 32
}
