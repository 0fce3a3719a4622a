import { onPhone } from './device'

export type PhotoSource = 'camera' | 'album'

/**
 * Lets the user take a photo or pick some. Nothing picked, or no permission: an empty list. `toAlbum` also keeps a
 * photo from the camera in the phone's album. A browser can't hold the user to the limit: there may be more.
 */
export async function pickPhotos(source: PhotoSource, limit: number, toAlbum = false): Promise<File[]> {
  if (!onPhone) return pickFiles('image/*', limit, source === 'camera')
  const { Camera } = await import('@capacitor/camera')
  const options = { quality: 85, correctOrientation: true }
  const picked = await (
    source === 'camera'
      ? Camera.takePhoto({ ...options, saveToGallery: toAlbum }).then((photo) => [photo])
      : Camera.chooseFromGallery({ ...options, allowMultipleSelection: limit > 1, limit }).then(
          (answer) => answer.results,
        )
  ).catch(() => [])
  const files = await Promise.all(
    picked.map(async ({ webPath }, i) => {
      const bytes = await (await fetch(webPath!)).blob()
      return new File([bytes], `IMG_${Date.now()}_${i + 1}.jpeg`, { type: bytes.type || 'image/jpeg' })
    }),
  )
  return files
}

/** The browser's own file picker; `camera` asks a phone's browser for its camera. */
export function pickFiles(accept: string, limit: number, camera = false): Promise<File[]> {
  return new Promise((resolve) => {
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = accept
    input.multiple = limit > 1
    if (camera) input.capture = 'environment'
    input.onchange = () => resolve(Array.from(input.files ?? []))
    input.oncancel = () => resolve([])
    input.click()
  })
}
