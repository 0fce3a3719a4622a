/** A document of one page with a few lines of text, in a font that every reader brings along. */
export function pdf(title: string, lines: string[]): Uint8Array {
  const show = (text: string, size: number, y: number) => {
    // Four hex digits for each letter, "A" as 0041, keep the whole document in ASCII whatever the
    // text is. The lengths and places below count characters and are right as bytes only because
    // of that.
    const hex = [...text].map((letter) => letter.charCodeAt(0).toString(16).padStart(4, '0')).join('')
    return `BT /F ${size} Tf 60 ${y} Td <${hex}> Tj ET`
  }
  // The title stands at 760 and the lines go down from 710 in steps of 26, the third one at 658.
  const content = [show(title, 22, 760), ...lines.map((line, i) => show(line, 13, 710 - i * 26))].join('\n')
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 7 0 R /Resources << /Font << /F 4 0 R >> >> >>',
    '<< /Type /Font /Subtype /Type0 /BaseFont /STSong-Light /Encoding /UniGB-UCS2-H /DescendantFonts [5 0 R] >>',
    '<< /Type /Font /Subtype /CIDFontType0 /BaseFont /STSong-Light /FontDescriptor 6 0 R /CIDSystemInfo << /Registry (Adobe) /Ordering (GB1) /Supplement 2 >> /DW 1000 >>',
    '<< /Type /FontDescriptor /FontName /STSong-Light /Flags 4 /FontBBox [0 -200 1000 900] /ItalicAngle 0 /Ascent 880 /Descent -120 /CapHeight 880 /StemV 93 >>',
    `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
  ]
  let text = '%PDF-1.4\n'
  const places = objects.map((object, i) => {
    // Taken before the object is appended, since the table needs where it begins: 9 for the first,
    // right after the header.
    const place = text.length
    text += `${i + 1} 0 obj\n${object}\nendobj\n`
    return `${String(place).padStart(10, '0')} 00000 n \n`
  })
  // One more than the seven objects, for the free entry 0 that opens the table.
  const size = objects.length + 1
  const start = text.length
  text += `xref\n0 ${size}\n0000000000 65535 f \n${places.join('')}`
  text += `trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${start}\n%%EOF\n`
  return new TextEncoder().encode(text)
}
