import { fetchPicture } from '@/platform/album'
import { fileToBase64 } from '@/platform/base64'
import { isSame } from '@/services/codes'
import { fileUrl } from '@/services/files'
import { storedUser, type UserInfo } from '@/services/session'
import { stored } from '@/services/storage'
import { storageUserInfo } from '@/services/user'

const signature = stored<string>('check-sign')
const signer = stored<UserInfo['userId']>('check-sign-user')

/** The checker's signature, on its way into a new report. Nobody else sees or sends it. */
export const checkSign = {
  read() {
    const user = storedUser()
    return user && isSame(user.userId, signer.read()) ? signature.read() : undefined
  },
  async write(picture: string) {
    if (!storedUser()) await storageUserInfo()
    signature.write(picture)
    signer.write(storedUser()?.userId ?? '')
  },
  remove() {
    signature.remove()
    signer.remove()
  },
}

/** A report holds its signatures themselves, as data addresses. Rejects when the picture can't be read. */
export const readSignature = async (key: string) =>
  'data:image/jpeg;base64,' + (await fileToBase64(await fetchPicture(fileUrl(key))))
