import { showToast } from '@/services/feedback'
import { FAILURE, noAnswer, refusalOf, type Reply } from '@/services/http'
import { uploadFile, type UploadTarget } from '@/services/upload'
import { getStorageUserInfo } from '@/services/user'
import { usePhotos, type PhotoOptions } from '@/ui/media/photos'

type Kind = 'face' | 'health' | 'card'

const targetOf = (path: string, type: Kind): UploadTarget => ({
  path,
  field: 'file',
  fields: { type, cusId: getStorageUserInfo().customerId },
})

/** The single photo of a field. With a ratio, width to height, the user chooses a part of it. */
export const useStaffPhoto = (
  kind: Kind,
  crop?: number,
  options: Pick<PhotoOptions, 'elsewhere' | 'uploaded' | 'maxWidth' | 'maxBytes' | 'texts'> = {},
) =>
  usePhotos({
    limit: 1,
    crop,
    maxWidth: 0,
    dropFailed: true,
    target: () => targetOf('/common/upload/cos', kind),
    texts: { wait: '图片正在上传中' },
    ...options,
  })

interface Recognition extends Reply<{ code: number | string; idCard?: string; msg?: string } | null> {
  errMsg?: string
}

/** Has the back end read the number on an identity card; without one, the user is told why. */
export async function recogniseIdCard(photo: File) {
  const target = targetOf('/staff/health/archives/staffCardRecognition', 'card')
  const reply = (await uploadFile(target, photo).catch(noAnswer)) as Recognition | undefined
  const { code, idCard, msg } = reply?.data ?? {}
  if (reply?.code === 200 && Number(code) === 200 && idCard) return idCard
  showToast((reply?.code === 200 ? msg : reply && (reply.errMsg || refusalOf(reply))) || FAILURE)
}
