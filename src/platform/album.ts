import { fileToBase64 } from './base64'
import { onPhone, platform } from './device'
import { saveBlob } from './documents'
import { download, downloadNative } from './http'

const ALBUM = 'ZorvanePlenvora'

/** Saves a picture to the phone's album; a browser downloads it. Rejects when it can't be saved. */
export async function savePicture(picture: Blob, name: string) {
  if (!onPhone) return saveBlob(picture, name)
  const { Media } = await import('@capacitor-community/media')
  const path = `data:${picture.type};base64,${await fileToBase64(picture)}`
  // Android files a picture under an album, which must exist.
  await Media.savePhoto({ path, albumIdentifier: platform === 'android' ? await androidAlbum() : undefined })
}

/** Downloads a picture. Rejects when that fails. */
export async function fetchPicture(url: string): Promise<Blob> {
  // Pictures that the app has drawn itself have an address that only the web view can read.
  const isStored = url.startsWith('http')
  return download(onPhone && isStored ? `data:image/jpeg;base64,${await downloadNative(url)}` : url)
}

async function androidAlbum() {
  const { Media } = await import('@capacitor-community/media')
  const find = async () => (await Media.getAlbums()).albums.find((album) => album.name === ALBUM)?.identifier
  return (await find()) ?? (await Media.createAlbum({ name: ALBUM }), await find())
}
