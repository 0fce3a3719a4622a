import { CapacitorHttp } from '@capacitor/core'
import { fileToBase64 } from './base64'
import { onPhone, platform } from './device'
import { saveBlob } from './documents'

const ALBUM = 'ZorvanePlenvora'

/** Saves a picture to the phone's album; a browser downloads it. Rejects when it can't be saved. */
export async function savePicture(picture: Blob, name: string) {
  if (!onPhone) return saveBlob(picture, name)
  const { Media } = await import('@capacitor-community/media')
  const path = `data:${picture.type};base64,${await fileToBase64(picture)}`
  // Android files a picture under an album, which must exist.
  await Media.savePhoto({ path, albumIdentifier: platform === 'android' ? await androidAlbum() : undefined })
}

/** Downloads a picture. Rejects when it can't be had. */
export async function fetchPicture(url: string): Promise<Blob> {
  // A web view's own download would need the image host to allow it; a native one does not, but it doesn't know
  // the pictures that the app itself has drawn.
  const reply = await (onPhone && url.startsWith('http') ? fetchNative(url) : fetch(url))
  if (!reply.ok) throw new Error(`No picture at ${url}`)
  return reply.blob()
}

async function fetchNative(url: string) {
  const { status, data } = await CapacitorHttp.get({ url, responseType: 'blob' })
  return status === 200 ? fetch(`data:image/jpeg;base64,${data}`) : Response.error()
}

async function androidAlbum() {
  const { Media } = await import('@capacitor-community/media')
  const find = async () => (await Media.getAlbums()).albums.find((album) => album.name === ALBUM)?.identifier
  return (await find()) ?? (await Media.createAlbum({ name: ALBUM }), await find())
}
