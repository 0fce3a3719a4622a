import { createApp } from 'vue'

/** The part that was chosen, 'another' if the user wants another photo, or undefined if he gave up. */
export type Cropped = File | 'another' | undefined

/**
 * Lets the user move and zoom a photo with the fingers under a frame of this ratio (width to height). `only` offers no
 * other photo.
 */
export async function cropPhoto(file: File, ratio: number, only = false): Promise<Cropped> {
  const { default: PhotoCropper } = await import('./PhotoCropper.vue')
  return new Promise((resolve) => {
    const place = document.body.appendChild(document.createElement('div'))
    const cropper = createApp(PhotoCropper, {
      file,
      ratio,
      only,
      onEnd(result: Cropped) {
        cropper.unmount()
        place.remove()
        resolve(result)
      },
    })
    cropper.mount(place)
  })
}
