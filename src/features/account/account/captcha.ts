import { reactive } from 'vue'
import { showToast } from '@/services/feedback'
import { getCaptchaImage } from './api'

/** The captcha that the back end asks for now and then; `CaptchaDialog` shows it. */
export function useCaptcha() {
  const captcha = reactive({
    show: false,
    image: '',
    answer: { captchaCode: '', captchaUuid: '' },

    /** Forgets picture and answer: a picture can be answered once. */
    clear() {
      captcha.image = ''
      captcha.answer = { captchaCode: '', captchaUuid: '' }
    },
    async refresh() {
      const { code, data } = await getCaptchaImage()
      if (code !== 200 || !data) return showToast('获取图形验证码失败，请稍后再试')
      captcha.image = `data:image/gif;base64,${data.img}`
      captcha.answer.captchaUuid = data.uuid
    },
    /** The picture isn't awaited: if it takes too long, the user can ask for another one. */
    open() {
      captcha.clear()
      captcha.show = true
      captcha.refresh()
    },
  })
  return captcha
}
