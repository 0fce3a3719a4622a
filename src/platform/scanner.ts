/** The scanner's codes for a user who went back, or refused the use of the camera. */
const GAVE_UP = ['OS-PLUG-BARC-0006', 'OS-PLUG-BARC-0007']

/** Opens the phone's scanner for QR codes. Undefined: the user gave up. A browser has no scanner. */
export async function scanQrCode(): Promise<string | undefined> {
  const { CapacitorBarcodeScanner, CapacitorBarcodeScannerTypeHint } =
    await import('@capacitor/barcode-scanner')
  try {
    const { ScanResult } = await CapacitorBarcodeScanner.scanBarcode({
      hint: CapacitorBarcodeScannerTypeHint.QR_CODE,
    })
    return ScanResult
  } catch (error) {
    if (GAVE_UP.includes((error as { code?: string }).code ?? '')) return undefined
    throw error
  }
}

/** Finds the QR code in a picture; undefined when there is none. */
export async function readQrCode(picture: Blob): Promise<string | undefined> {
  const { default: jsQR } = await import('jsqr')
  const image = await createImageBitmap(picture)
  // A photo has far more dots than its code needs.
  const scale = Math.min(1, 1600 / Math.max(image.width, image.height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(image.width * scale)
  canvas.height = Math.round(image.height * scale)
  const context = canvas.getContext('2d')!
  context.drawImage(image, 0, 0, canvas.width, canvas.height)
  image.close()
  const { data, width, height } = context.getImageData(0, 0, canvas.width, canvas.height)
  return jsQR(data, width, height)?.data
}
