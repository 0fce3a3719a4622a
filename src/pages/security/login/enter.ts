import { promiseTimeout } from '@vueuse/core'
import { settleShop } from '@/features/shops/settle'
import { showToast } from '@/services/feedback'
import { setToken } from '@/services/session'

/** The back end has let the user in: leads into the app, unless the user has left the page meanwhile. */
export async function enter(token = '', isTop: () => boolean) {
  setToken(token)
  showToast('登录成功，即将跳转')
  await promiseTimeout(1000)
  if (isTop()) await settleShop({ loginType: '账号密码登录' })
}
