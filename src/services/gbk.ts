/** The two bytes of every character that GBK has, made with the decoder that each browser has. */
let table: Map<string, [number, number]> | undefined

function makeTable() {
  const pairs: [number, number][] = []
  for (let first = 0x81; first < 0xff; first++)
    for (let second = 0x40; second < 0xff; second++) if (second !== 0x7f) pairs.push([first, second])
  // Each pair has its own line, since the decoder may turn an invalid pair into two characters.
  const lines = new Uint8Array(pairs.flatMap((pair) => [...pair, 0x0a]))
  const characters = new TextDecoder('gbk').decode(lines).split('\n')
  // The full-width blank has two pairs; printers know the first.
  return new Map(pairs.map((pair, i) => [characters[i], pair] as const).reverse())
}

/** A text as GBK, as label printers read it; "?" stands for a character that GBK lacks. */
export function toGBKBytes(text: string): Uint8Array {
  const known = (table ??= makeTable())
  return new Uint8Array(
    Array.from(text).flatMap((character) => {
      const code = character.codePointAt(0)!
      return code < 0x80 ? [code] : (known.get(character) ?? [0x3f])
    }),
  )
}
