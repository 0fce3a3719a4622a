import { chance } from './chance.ts'

/** A town that doesn't exist: streets, parks and a river, drawn alike at every zoom of the map. */

const BLOCK = 230
/** The middle of the river, in pixels of zoom 17 from the map's top. */
const RIVER = 13_820_850

const street = (i: number) => (i + chance(i) * 0.4) * BLOCK
const wide = (i: number) => i % 4 === 0

/** A tile of the map: "/demo/tile/17/109303/53970.svg". */
export function drawTile(key: string): string | undefined {
  const [, zoom, column, row] = (key.match(/^\/demo\/tile\/(\d+)\/(\d+)\/(\d+)\.svg$/) ?? []).map(Number)
  if (zoom === undefined) return undefined
  const size = 256 * 2 ** (17 - zoom)
  const left = column * size
  const top = row * size

  const shapes: string[] = []
  // From far away only the river and the ground are seen.
  if (zoom > 13) {
    const firstX = Math.floor(left / BLOCK) - 1
    const firstY = Math.floor(top / BLOCK) - 1
    const count = Math.ceil(size / BLOCK) + 3
    for (let i = firstX; i < firstX + count; i++)
      for (let k = firstY; k < firstY + count; k++) {
        const [x, y] = [street(i) - left, street(k) - top]
        const [width, height] = [street(i + 1) - street(i), street(k + 1) - street(k)]
        const ground = chance(i, k) > 0.75 ? '#D3EBD3' : '#E9ECF1'
        shapes.push(`<rect x="${x}" y="${y}" width="${width}" height="${height}" fill="${ground}"/>`)
      }
    for (let i = firstX; i < firstX + count; i++)
      shapes.push(`<path d="M${street(i) - left} 0v${size}" stroke-width="${wide(i) ? 26 : 12}"/>`)
    for (let k = firstY; k < firstY + count; k++)
      shapes.push(`<path d="M0 ${street(k) - top}h${size}" stroke-width="${wide(k) ? 26 : 12}"/>`)
  }
  const bank = (x: number) => RIVER - top + 90 * Math.sin((left + x) / 700)
  const step = size / 8
  const river = Array.from({ length: 11 }, (_, i) => `${(i - 1) * step} ${bank((i - 1) * step)}`)
  shapes.push(`<path d="M${river.join('L')}" stroke="#BFDDF7" stroke-width="220" fill="none"/>`)
  return `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256" viewBox="0 0 ${size} ${size}" stroke="#fff"><rect width="${size}" height="${size}" fill="#E9ECF1" stroke="none"/>${shapes.join('')}</svg>`
}
