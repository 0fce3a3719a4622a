import { openSession, refuse, type Api, type World } from '../api.ts'

/** Which account's world a WeChat user is bound to, by union id. */
const bound = new Map<string, World>()

const unionOf = (world: World) => [...bound].find(([, owner]) => owner.account === world.account)?.[0]

/** Binding accounts to WeChat users, and signing in as one. In this WeChat the code names its user. */
export default function wechat(api: Api) {
  api.open('GET', '/wechat/user', ({ query }) => ({
    unionid: `union-${query.code}`,
    nickname: '食堂小陈',
    headimgurl: '/demo/face/食堂小陈.svg',
  }))

  api.get('/system/user/check/bind/wx', ({ world }) => ({
    bindWx: unionOf(world) !== undefined,
    skipFlag: world.keep('WeChat guide skipped', () => '0'),
  }))
  api.get('/system/user/unbind/wx/skip', ({ world }) => world.set('WeChat guide skipped', '1'))
  api.post('/system/login/bind', ({ world, body }) => {
    if (bound.has(body.unionid)) refuse('该微信已绑定其他账号')
    bound.set(body.unionid, world)
  })
  api.post('/system/login/unbind', ({ world }) => {
    if (!bound.delete(unionOf(world) ?? '')) refuse('当前账号未绑定微信')
  })

  api.open('POST', '/system/login/wechat/mp', ({ body }) => ({ openid: `open-${body.code}` }))
  api.open('POST', '/system/login/wechat/mp/decrypt', ({ body }) => ({
    openid: body.openid,
    unionid: body.unionid,
  }))
  api.open('POST', '/system/login/check/openid', ({ body }) => {
    const world = bound.get(body.miniOpenId?.replace('open-', 'union-'))
    return world ? { status: '2', token: openSession(world.account) } : { status: '1' }
  })
}
