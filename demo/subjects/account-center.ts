/*
 * Stores avatars, verifies phone numbers and collects feedback for the signed-in user. The avatar
 * and the verified state are written to the object from profileOf, where later reads of the
 * profile find them. Registering the routes also draws a QR code into the picture store, without
 * waiting for it.
 */
import { toBuffer } from 'qrcode'
import { Answer, refuse, type Api, type Call } from '../api.ts'
import { sms } from '../codes.ts'
import { pictures } from '../pictures.ts'
import { profileOf } from './account.ts'

/** Keeps the avatar and answers with its key where only this upload puts it. */
async function keepAvatar({ world, body }: Call) {
  if (!(body.avatarfile instanceof File)) refuse('请选择要上传的图片')
  const imgUrl = `/${body.imgPath}/${world.account.userId}-${Date.now()}.jpeg`
  // Stores the picture before the profile points to it, so a failed upload leaves the old avatar
  // in place.
  await pictures.keep(imgUrl, body.avatarfile)
  profileOf(world).user.avatar = imgUrl
  return new Answer({ code: 200, msg: '操作成功', imgUrl })
}

/** What the center tab's pages read and write. */
export default function center(api: Api) {
  toBuffer('https://work.weixin.qq.com/demo', { width: 440, margin: 1 }).then((bytes) =>
    pictures.save('/app_images/images/weixin.jpg', { bytes, type: 'image/png' }),
  )

  api.post('/system/user/profile/avatar', keepAvatar)
  api.get('/system/user/verify/send/code', ({ account }) => {
    sms.send(account.phoneNo)
    return new Answer({ code: 200, message: '验证码发送成功', data: null })
  })
  api.get('/system/user/verify/phone', ({ world, account, query }) => {
    if (!sms.accepts(account.phoneNo, query.code)) refuse('验证码错误，请重新输入')
    profileOf(world).user.verifyStatus = 1
    return new Answer({ code: 200, message: '验证成功', data: null })
  })

  api.post('/business/personal/center/problem/feedback', ({ world, body }) => {
    if (!body.feedbackContent || !body.feedbackType) refuse('请填写反馈内容')
    // The list is created at the first feedback, and later ones are added to it.
    world.keep('feedback', () => [] as object[]).push(body)
  })
}
