import { drawCaptcha } from './captcha.ts'
import { say } from './say.ts'

const captchas = new Map<string, string>()
const smsCodes = new Map<string, string>()

const digits = (count: number) =>
  String(Math.random())
    .slice(2, 2 + count)
    .padEnd(count, '7')

/** Captchas by their id; each can be answered once. */
export const captcha = {
  create() {
    const [uuid, code] = [crypto.randomUUID(), digits(4)]
    captchas.set(uuid, code)
    say(`  图形验证码：${code}`)
    return { uuid, img: drawCaptcha(code).toString('base64') }
  },
  read: (uuid: string) => captchas.get(uuid),
  take(uuid: string) {
    const code = captchas.get(uuid)
    captchas.delete(uuid)
    return code
  },
}

/** The last code that was sent to a phone; it is gone once it was accepted. */
export const sms = {
  send(phoneNo: string) {
    smsCodes.set(phoneNo, digits(6))
    say(`  短信验证码（${phoneNo}）：${smsCodes.get(phoneNo)}`)
  },
  read: (phoneNo: string) => smsCodes.get(phoneNo),
  accepts(phoneNo: string, code: string) {
    const accepted = smsCodes.has(phoneNo) && smsCodes.get(phoneNo) === code
    if (accepted) smsCodes.delete(phoneNo)
    return accepted
  },
}
