/*
 * Checks workbook by unpacking its archive with a small reader and looking for the expected text
 * in its parts.
 */
import { crc32, inflateRawSync } from 'node:zlib'
import { expect, test } from 'vitest'
import { workbook } from './workbook.ts'

/** Reads an archive the way a spreadsheet program does: from the directory at its end. */
function unzip(archive: Buffer) {
  const files: Record<string, string> = {}
  // The end record is 22 bytes when the archive has no comment, so counting back finds it.
  const end = archive.length - 22
  let at = archive.readUInt32LE(end + 16)
  for (let left = archive.readUInt16LE(end + 10); left > 0; left--) {
    const nameLength = archive.readUInt16LE(at + 28)
    const name = archive.toString('utf8', at + 46, at + 46 + nameLength)
    const start = archive.readUInt32LE(at + 42) + 30 + nameLength
    const content = inflateRawSync(archive.subarray(start, start + archive.readUInt32LE(at + 20)))
    expect(crc32(content)).toBe(archive.readUInt32LE(at + 16))
    files[name] = content.toString()
    at += 46 + nameLength
  }
  // The directory must end exactly where the end record starts, or a length or offset is wrong.
  expect(at).toBe(end)
  return files
}

test('a workbook holds its rows, with special signs escaped', () => {
  const files = unzip(workbook('晨检', [['姓名'], ['陈慧 & <李>', 36.5]]))
  expect(Object.keys(files)).toContain('[Content_Types].xml')
  expect(files['xl/workbook.xml']).toContain('name="晨检"')
  // A bare > is allowed in XML text, so it stays as it is.
  expect(files['xl/sheet.xml']).toContain('<t>陈慧 &amp; &lt;李></t>')
  expect(files['xl/sheet.xml']).toContain('<v>36.5</v>')
})
