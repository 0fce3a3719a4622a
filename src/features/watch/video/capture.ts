import { readCapture } from '@/platform/channelPlayer'
import { showToast, whileLoading } from '@/services/feedback'
import { noAnswer } from '@/services/http'
import { pictureTarget, uploadFile } from '@/services/upload'
import type { FiledUnder } from './cameras'

/** What the gallery calls a picture that was taken from a camera. */
const VIDEO_INSPECTION = 15

/** Sends the picture that a player has taken to the patrol gallery, filed under its store. */
export const sendCapture = (path: string, { shopId, shopName }: FiledUnder, host?: string) =>
  whileLoading('抓图上传中，请稍等', async () => {
    const target = pictureTarget('video_inspection', {
      path: '/check/gallery/upload',
      folder: '',
      extension: '.jpg',
      shopId,
      shopName,
      needThumb: 1,
      checkType: VIDEO_INSPECTION,
      pointId: 0,
    })
    const reply =
      target &&
      (await readCapture(path)
        .then((picture) => uploadFile({ ...target, host, field: 'pictureFile' }, picture))
        .catch(noAnswer))
    showToast(reply?.code === 200 ? '抓图上传成功，请到巡查图库中查看' : '抓图上传失败，请稍后再试')
  })
