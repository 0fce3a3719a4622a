/*
 * Builds xlsx files in memory, without a spreadsheet library. The rows become sheet XML, workbook
 * adds the fixed parts that tie the sheet to its styles, and zip packs them all into one archive.
 * saveWorkbook hands the result to pictures under the path that it returns.
 */
import { crc32, deflateRawSync } from 'node:zlib'
import { pictures } from './pictures.ts'

type Cell = string | number

const XML = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>'
const MAIN = 'http://schemas.openxmlformats.org/spreadsheetml/2006/main'
const LINKS = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships'
const PARTS = 'http://schemas.openxmlformats.org/package/2006'

/**
 * The & must go first, or the & of a fresh &lt; would be escaped once more. Quotes matter because
 * the sheet's name stands in an attribute.
 */
const escape = (text: string) =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('"', '&quot;')

/**
 * The style is an index into cellXfs: 0 is plain, 1 takes the second font, the bold one. Text is
 * written inline, so no part with shared strings is needed.
 */
const cell = (value: Cell, style: number) =>
  typeof value === 'number'
    ? `<c s="${style}"><v>${value}</v></c>`
    : `<c s="${style}" t="inlineStr"><is><t>${escape(value)}</t></is></c>`

/** An xlsx workbook of one sheet; the first row is its bold head. */
export function workbook(sheet: string, rows: Cell[][]): Buffer {
  const lines = rows.map(
    (row, i) => `<row>${row.map((value) => cell(value, i === 0 ? 1 : 0)).join('')}</row>`,
  )
  // Names must agree across the parts: each Target leads to a file listed here, and r1 in the
  // workbook leads to the sheet. At least one row is needed, since Math.max gives -Infinity for
  // none.
  return zip({
    '[Content_Types].xml': `<Types xmlns="${PARTS}/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Override PartName="/xl/workbook.xml" ContentType="application/vnd.openxmlformats-officedocument.spreadsheetml.sheet.main+xml"/><Override PartName="/xl/styles.xml" ContentType="application/vnd.openxmlformats-officedocument.spreadsheetml.styles+xml"/><Override PartName="/xl/sheet.xml" ContentType="application/vnd.openxmlformats-officedocument.spreadsheetml.worksheet+xml"/></Types>`,
    '_rels/.rels': `<Relationships xmlns="${PARTS}/relationships"><Relationship Id="r1" Type="${LINKS}/officeDocument" Target="xl/workbook.xml"/></Relationships>`,
    'xl/_rels/workbook.xml.rels': `<Relationships xmlns="${PARTS}/relationships"><Relationship Id="r1" Type="${LINKS}/worksheet" Target="sheet.xml"/><Relationship Id="r2" Type="${LINKS}/styles" Target="styles.xml"/></Relationships>`,
    'xl/workbook.xml': `<workbook xmlns="${MAIN}" xmlns:r="${LINKS}"><sheets><sheet name="${escape(sheet)}" sheetId="1" r:id="r1"/></sheets></workbook>`,
    'xl/styles.xml': `<styleSheet xmlns="${MAIN}"><fonts count="2"><font><sz val="11"/></font><font><b/><sz val="11"/></font></fonts><fills count="1"><fill><patternFill patternType="none"/></fill></fills><borders count="1"><border/></borders><cellStyleXfs count="1"><xf/></cellStyleXfs><cellXfs count="2"><xf/><xf fontId="1" applyFont="1"/></cellXfs></styleSheet>`,
    'xl/sheet.xml': `<worksheet xmlns="${MAIN}"><cols><col min="1" max="${Math.max(...rows.map((row) => row.length))}" width="16" customWidth="1"/></cols><sheetData>${lines.join('')}</sheetData></worksheet>`,
  })
}

/** Writes a workbook where the app can download it, and returns its path, as an export's reply holds it. */
export function saveWorkbook(name: string, rows: Cell[][]) {
  // The UUID keeps two exports of the same name apart.
  const path = `/export/${crypto.randomUUID()}/${name}.xlsx`
  const type = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'
  pictures.save(path, { bytes: workbook(name, rows), type })
  return path
}

/** A zip archive: each file behind a head of its own, then a directory of them all. */
function zip(files: Record<string, string>): Buffer {
  const bodies: Buffer[] = []
  const directory: Buffer[] = []
  let offset = 0
  for (const [path, text] of Object.entries(files)) {
    const name = Buffer.from(path)
    const content = Buffer.from(XML + text)
    // Raw deflate, because a zip entry has no zlib header; sum and sizes stand in its heads
    // instead.
    const packed = deflateRawSync(content)
    // What both heads say: version 2.0, UTF-8 names, deflated, 1 January 1980, then sum, sizes and name length.
    const facts = Buffer.alloc(26)
    facts.writeUInt16LE(20, 0)
    facts.writeUInt16LE(0x0800, 2)
    facts.writeUInt16LE(8, 4)
    facts.writeUInt16LE(0x21, 8)
    facts.writeUInt32LE(crc32(content), 10)
    facts.writeUInt32LE(packed.length, 14)
    facts.writeUInt32LE(content.length, 18)
    facts.writeUInt16LE(name.length, 22)
    const entry = Buffer.alloc(14)
    entry.writeUInt32LE(offset, 10)
    bodies.push(Buffer.from('PK\x03\x04'), facts, name, packed)
    // 6 bytes of signature and version, 26 of facts and 14 of entry make the 46 that come before
    // the name.
    directory.push(Buffer.from('PK\x01\x02\x14\x00'), facts, entry, name)
    // A file's own head is 30 bytes, 4 of signature and 26 of facts. A name of 11 bytes with 200
    // packed ones moves the offset on by 241.
    offset += 30 + name.length + packed.length
  }
  const listed = Buffer.concat(directory)
  const end = Buffer.alloc(18)
  end.writeUInt16LE(Object.keys(files).length, 4)
  end.writeUInt16LE(Object.keys(files).length, 6)
  end.writeUInt32LE(listed.length, 8)
  // After the loop, offset is the length of all bodies, which is where the directory starts.
  end.writeUInt32LE(offset, 12)
  return Buffer.concat([...bodies, listed, Buffer.from('PK\x05\x06'), end])
}
