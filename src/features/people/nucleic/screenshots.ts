/** The shape of a report: as wide and as high as the screen of an older phone, or higher. */
export const SHAPE = 9 / 16

export const isTall = ({ width, height }: { width: number; height: number }) => height >= (width * 16) / 9

export async function isTallPicture(file: File) {
  const picture = new Image()
  picture.src = URL.createObjectURL(file)
  try {
    await picture.decode()
    return isTall({ width: picture.naturalWidth, height: picture.naturalHeight })
  } finally {
    URL.revokeObjectURL(picture.src)
  }
}
