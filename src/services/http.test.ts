/*
 * Checks how the two request functions sign calls, filter fields, and turn what comes back into a
 * returned reply, a message or a CallFailed. The platform's `send` is mocked: a test queues a
 * reply with `answer`, makes the call, and reads the request back with `sent`. Feedback and
 * session are the real modules, so toast and token carry over between tests unless they are reset.
 */
import { md5 } from 'js-md5'
import { beforeEach, expect, test, vi } from 'vitest'
import { send, type HttpRequest } from '@/platform/http'
import { feedback, hideToast, moveOn, showToast } from './feedback'
import { accepted, appRequest, CallFailed, FAILURE, noAnswer, pathTo, uRequest } from './http'
import { relaunch } from './navigation'
import { getToken, setToken } from './session'
import { chooseShop, storedShop } from './shop'

vi.mock('@/platform/http')
vi.mock('./navigation', () => ({ relaunch: vi.fn(), isSignInOpen: () => false, holdsEntries: () => false }))
vi.mock('@/platform/storage', () => {
  const values = new Map<string, string>()
  return {
    readText: (key: string) => values.get(key) ?? null,
    writeText: (key: string, value: string) => values.set(key, value),
    removeText: (key: string) => values.delete(key),
  }
})

/**
 * Queues a single reply, so each call needs an `answer` of its own before it; they are used up in
 * that order.
 */
const answer = (body: unknown, status = 200) => vi.mocked(send).mockResolvedValueOnce({ status, body })
const sent = (i = 0): HttpRequest => vi.mocked(send).mock.calls[i][0]
const done = { code: 200, data: null }

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2027-01-01T08:00:00Z') })
  vi.mocked(send).mockReset()
  vi.mocked(relaunch).mockReset()
  // The toast outlives a test, and while one stands `mention` would keep silent about a lost call.
  hideToast()
  setToken('abc')
})

test('a signed call proves who sends it', async () => {
  answer(done)
  await uRequest.get('system/user/profile')
  const { url, headers } = sent()
  expect(url).toBe('/api/system/user/profile')
  expect(headers.Authorization).toBe('Bearer abc')
  expect(headers.nonce).toMatch(/^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/)
  expect(headers.timestamp).toBe('1798790400000')
  const { VITE_SIGN_SALT: salt, VITE_SIGN_VERSION: version } = import.meta.env
  expect(headers.sign).toBe(md5('Bearer abc' + salt + headers.timestamp + headers.nonce + version))
})

test.each([
  ['/system/login/app', 'abc', ''],
  ['/common/doc/protocol/1', 'abc', ''],
  ['/common/doc/protocol/3', 'abc', 'Bearer abc'],
  ['/common/doc/protocol/3', '', ''],
])('%s with the token "%s" is sent as "%s"', async (path, token, authorization) => {
  setToken(token)
  answer(done)
  await uRequest.get(path)
  expect(sent().headers.Authorization).toBe(authorization)
  // Without a token this client leaves the signature fields out, whereas `appRequest` sends them
  // empty.
  expect('sign' in sent().headers).toBe(authorization !== '')
})

test('empty fields are dropped, save where the back end wants them', async () => {
  const fields = { shopId: 0, name: '', remark: null, isPublic: false, rows: [], absent: undefined }
  answer(done)
  await uRequest.post('/any', fields)
  expect(JSON.parse(sent().body!)).toEqual({ shopId: 0, isPublic: false, rows: [] })
  answer(done)
  // This path is exempt from the filter; `absent` is still missing because JSON.stringify drops
  // undefined.
  await uRequest.post('/shop/food/library/xcx/save', fields)
  expect(JSON.parse(sent(1).body!)).toEqual({ shopId: 0, name: '', remark: null, isPublic: false, rows: [] })
})

test.each([[[1, null, '']], [7], ['无'], [false]])('%j as JSON body is sent as it is', async (body) => {
  answer(done)
  await uRequest.post('/any', body)
  expect(JSON.parse(sent().body!)).toEqual(body)
})

test('headers belong to their call alone; a name with signs of its own arrives whole', async () => {
  answer(done)
  // This JSON call goes first so that a content type carried over into the form call would show.
  await uRequest.post('/any', { a: 1 })
  answer(done)
  await uRequest.post('/any', { shopName: '星光&阳光 #1=50%+' }, { as: 'form' })
  expect(sent(1).headers['content-type']).toBe('application/x-www-form-urlencoded;charset=UTF-8')
  expect(new URLSearchParams(sent(1).body).get('shopName')).toBe('星光&阳光 #1=50%+')
})

// A status other than 200 fails the call even if the body says 200. HTTP 401 alone ends no
// session: that takes a body with code 401.
test.each([
  ['HTTP 500', () => answer({ code: 200 }, 500)],
  ['HTTP 401', () => answer({ code: 200 }, 401)],
  ['a body that is no reply', () => answer('<html>Bad gateway</html>')],
  ['no answer', () => vi.mocked(send).mockRejectedValueOnce(new Error('timeout'))],
])('%s settles the call and says so', async (_, fail) => {
  fail()
  await expect(uRequest.get('/any')).rejects.toBeInstanceOf(CallFailed)
  expect(feedback.toast?.text).toBe(FAILURE)
  expect(getToken()).toBe('abc')
})

// `message` goes before `msg`, and an empty one is passed over. A code that comes as text is
// turned into a number, so "200" counts as success.
test.each([
  [{ code: '500', msg: '库存不足' }, '库存不足'],
  [{ code: 500, message: '库存不足' }, '库存不足'],
  [{ code: 500, msg: 'error', message: '库存不足' }, '库存不足'],
  [{ code: 500, msg: '', message: null }, '操作失败，请稍后重试'],
  [{ code: '200', msg: '保存成功' }, undefined],
])('of %j the user reads "%s"', async (reply, words) => {
  answer(reply)
  expect(accepted(await uRequest.get('/any'))).toBe(!words)
  expect(feedback.toast?.text).toBe(words)
})

test.each([
  ['7', '/view/7'],
  ['../../files/upload/page.html?x', '/view/..%2F..%2Ffiles%2Fupload%2Fpage.html%3Fx'],
  ['..', '/view/%252E'],
  ['.', '/view/%252E'],
])('a value stays in its place in the path: %s', (value, path) => {
  // Parsing as a URL resolves dot segments, "%2E%2E" too, so a value that climbed out would change
  // the address. A value of dots alone becomes one "%252E".
  expect(new URL(pathTo`/view/${value}`, 'https://app.example').href).toBe('https://app.example' + path)
})

test('a refusal reaches the caller', async () => {
  answer({ code: 500, msg: '库存不足' })
  expect(await uRequest.get('/any')).toEqual({ code: 500, msg: '库存不足' })
  expect(feedback.toast).toBeUndefined()
})

test('a lost session ends once, keeps the store, and leads to sign-in', async () => {
  chooseShop({ shopId: 7, shopName: '食堂' })
  const lost = { code: 401 }
  // `send` is reached before the first await, so all ten calls go out with the same token and each
  // takes the reply just queued.
  const calls = Array.from({ length: 10 }, () => (answer(lost), uRequest.get('/any').catch((error) => error)))
  for (const failure of await Promise.all(calls)) expect(failure).toBeInstanceOf(CallFailed)
  expect(getToken()).toBe('')
  expect(storedShop()?.shopId).toBe(7)
  expect(relaunch).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1000)
  expect(relaunch).toHaveBeenCalledExactlyOnceWith('/pages/security/login/index')
  expect(feedback.toast?.text).toBe('需要您的登录授权')
})

// Both paths are listed as sessionless, so code 401 comes back as a reply instead of throwing.
test.each(['app', 'phone'])('a refused sign-in (%s) says why, and ends no session', async (way) => {
  answer({ code: 401, msg: '账号已停用' })
  expect(accepted(await uRequest.post(`/system/login/${way}`))).toBe(false)
  expect(feedback.toast?.text).toBe('账号已停用')
  expect(getToken()).toBe('abc')
})

test('a late refusal of an earlier session throws nobody out', async () => {
  let reply!: (value: { status: number; body: unknown }) => void
  vi.mocked(send).mockReturnValueOnce(new Promise((resolve) => (reply = resolve)))
  const call = uRequest.get('/any').catch(() => {})
  // The call took "abc" when it was sent, and its refusal names that token, which is no longer the
  // current one.
  setToken('new')
  reply({ status: 200, body: { code: 401 } })
  await call
  vi.advanceTimersByTime(2000)
  expect(getToken()).toBe('new')
  expect(relaunch).not.toHaveBeenCalled()
})

test('the second request function sends all fields and hands over what came', async () => {
  // Only status 500 or no answer at all throws here. A text body can't be read as a reply, so it
  // is handed over raw.
  answer('Not found', 404)
  expect(await appRequest('/any', 'POST', { name: '', remark: null })).toBe('Not found')
  expect(JSON.parse(sent().body!)).toEqual({ name: '', remark: null })
  expect(feedback.toast).toBeUndefined()

  answer({ code: 401 })
  const refused = await appRequest('/any')
  expect(refused).toEqual({ code: 401 })
  expect(relaunch).toHaveBeenCalledOnce()
  // Whatever the caller says about it, the user reads why he has to sign in, until he goes on.
  expect(accepted(refused)).toBe(false)
  expect(feedback.toast?.text).toBe('登录过期，请重新登录')
  // A firm toast turns later ones away only until the user acts, so the next `showToast` gets
  // through.
  moveOn()
  showToast('请输入登录密码')
  expect(feedback.toast?.text).toBe('请输入登录密码')

  answer({ code: 200 })
  await appRequest('/any')
  // The refusal above ended the session, so no token is left to sign with.
  expect(sent(2).headers).toMatchObject({ Authorization: '', nonce: '', timestamp: '', sign: '' })

  answer({ code: 200 }, 500)
  await expect(appRequest('/any')).rejects.toBeInstanceOf(CallFailed)
})

test('a fault of our own doesn’t pass for a lost call', async () => {
  const report = vi.spyOn(console, 'error').mockReturnValue()
  // A CallFailed has been reported to the user already, so it isn't logged; either kind of error
  // resolves to undefined.
  expect(await Promise.reject(new CallFailed()).catch(noAnswer)).toBeUndefined()
  expect(report).not.toHaveBeenCalled()
  const fault = new TypeError('rows.map is not a function')
  expect(await Promise.reject(fault).catch(noAnswer)).toBeUndefined()
  expect(report).toHaveBeenCalledExactlyOnceWith(fault)
  report.mockRestore()
})
