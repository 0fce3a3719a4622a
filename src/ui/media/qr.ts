/** Draws a QR code as a PNG picture. */
export async function drawQrCode(text: string, size = 664): Promise<Blob> {
  const { toCanvas } = await import('qrcode')
  const canvas = document.createElement('canvas')
  await toCanvas(canvas, text, { width: size, margin: 2, errorCorrectionLevel: 'M' })
  // `toBlob` answers through a callback and gives null when no picture could be made, which here
  // becomes a rejection.
  return new Promise((resolve, reject) =>
    canvas.toBlob((blob) => (blob ? resolve(blob) : reject(new Error('No picture'))), 'image/png'),
  )
}
