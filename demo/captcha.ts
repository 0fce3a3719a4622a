const WIDTH = 240
const HEIGHT = 88
const SHADES = 128

const digits = [
  '01110 10001 10001 10001 10001 10001 01110',
  '00100 01100 00100 00100 00100 00100 01110',
  '01110 10001 00001 00110 01000 10000 11111',
  '01110 10001 00001 00110 00001 10001 01110',
  '00010 00110 01010 10010 11111 00010 00010',
  '11111 10000 11110 00001 00001 10001 01110',
  '00110 01000 10000 11110 10001 10001 01110',
  '11111 00001 00010 00100 01000 01000 01000',
  '01110 10001 10001 01110 10001 10001 01110',
  '01110 10001 10001 01111 00001 00010 01100',
].map((digit) => digit.split(' ').map((row) => [...row].map(Number)))

/** How much ink a digit has at a point between the dots of its drawing: 0 to 1. */
function inkAt(digit: number[][], x: number, y: number) {
  const [left, top] = [Math.floor(x), Math.floor(y)]
  const dot = (column: number, row: number) => digit[row]?.[column] ?? 0
  const upper = dot(left, top) * (left + 1 - x) + dot(left + 1, top) * (x - left)
  const lower = dot(left, top + 1) * (left + 1 - x) + dot(left + 1, top + 1) * (x - left)
  const ink = upper * (top + 1 - y) + lower * (y - top)
  return Math.min(1, Math.max(0, (ink - 0.28) * 5))
}

/** A picture of the code, its digits swaying and crossed by two lines, as a GIF. */
export function drawCaptcha(code: string): Buffer {
  const sway = Math.random() * 6
  const pixels = Buffer.alloc(WIDTH * HEIGHT)
  for (let y = 0; y < HEIGHT; y++)
    for (let x = 0; x < WIDTH; x++) {
      const place = Math.min(code.length - 1, Math.floor((x / WIDTH) * code.length))
      const slot = WIDTH / code.length
      const column = (x - place * slot - slot / 6 + 4 * Math.sin(y / 14 + sway + place)) / 8
      const row = (y - 16 + 5 * Math.sin(x / 26 + sway)) / 9
      const crossed = [28, 58].some(
        (at, i) => Math.abs(y - at - 12 * Math.sin(x / 40 + sway * (i + 1))) < 1.3,
      )
      const ink = Math.max(inkAt(digits[Number(code[place])], column, row), crossed ? 0.45 : 0)
      pixels[y * WIDTH + x] = Math.round(ink * (SHADES - 1))
    }
  return gif(pixels)
}

/** Pixels are shades from paper (0) to ink (127). */
function gif(pixels: Buffer): Buffer {
  const two = (value: number) => [value & 255, value >> 8]
  const [paper, ink] = [
    [243, 245, 249],
    [26, 84, 225],
  ]
  const palette = Array.from({ length: SHADES }, (_, shade) =>
    paper.map((value, i) => Math.round(value + ((ink[i] - value) * shade) / (SHADES - 1))),
  ).flat()

  // Without compression: a pixel's code is its shade, in eight bits, as long as the reader's table is cleared
  // before it has grown past 256 entries.
  const [CLEAR, END] = [SHADES, SHADES + 1]
  const codes: number[] = []
  for (let at = 0; at < pixels.length; at += 120) codes.push(CLEAR, ...pixels.subarray(at, at + 120))
  codes.push(END)
  const blocks: number[] = []
  for (let at = 0; at < codes.length; at += 255) {
    const block = codes.slice(at, at + 255)
    blocks.push(block.length, ...block)
  }

  return Buffer.from([
    ...Buffer.from('GIF89a'),
    ...[...two(WIDTH), ...two(HEIGHT), 0b1111_0110, 0, 0, ...palette],
    ...[0x2c, 0, 0, 0, 0, ...two(WIDTH), ...two(HEIGHT), 0],
    ...[7, ...blocks, 0, 0x3b],
  ])
}
