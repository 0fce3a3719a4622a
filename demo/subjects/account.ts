import { CUSTOMER, findAccount } from '../accounts.ts'
import { openSession, refuse, type Api } from '../api.ts'

export default function account(api: Api) {
  api.open('POST', '/system/login/app', ({ body }) => {
    const person = findAccount(body.username)
    if (!person || person.password !== body.password) refuse('用户名或密码错误')
    if (person.mustChangePassword) return { code: '1', phoneNo: person.phoneNo }
    return { code: '0', token: openSession(person) }
  })

  api.get('/system/user/info/get', ({ account }) => {
    const { userId, userName, nickName, is_dudao, roleKey } = account
    const { customerId, customerName } = CUSTOMER
    return {
      user: { userId, roleId: 10, userName, nickName, is_dudao, isDudao: is_dudao, customerId },
      customerName,
      roleKey,
    }
  })
}
