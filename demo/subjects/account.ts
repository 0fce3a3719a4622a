import { CUSTOMER, findAccount } from '../accounts.ts'
import { openSession, refuse, type Api, type World } from '../api.ts'

/** The account's own details; changes stay. */
export const profileOf = (world: World) =>
  world.keep('profile', () => {
    const { userId, userName, nickName, phoneNo, is_dudao, roleName, mustChangePassword } = world.account
    return {
      user: {
        userId,
        userName,
        nickName,
        avatar: `/demo/face/${nickName}.svg`,
        phonenumber: phoneNo,
        // Whoever is new has not verified the phone number yet.
        verifyStatus: mustChangePassword ? 0 : 1,
        isDudao: Number(is_dudao),
      },
      roleGroup: roleName,
      postGroup: roleName,
    }
  })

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

  api.get('/system/user/profile', ({ world }) => profileOf(world))
}
