import { md5 } from 'js-md5'
import { send, type HttpReply } from '@/platform/http'
import { getUuid } from '@/platform/uuid'
import { hideLoading, showToast } from './feedback'
import { endSession, getToken } from './session'

/** The body of every reply. `data` is typed by the operation that asked; `code` 200 is success. */
export interface Reply<T = unknown> {
  code: number
  msg?: string
  message?: string
  data: T
}

/** The text of a refusal stands in either field. */
export const refusalOf = (reply: Reply | undefined) => reply?.msg || reply?.message || ''

/** A call failed and the user has been told: pages clean up in `finally` and need not catch it. */
export class CallFailed extends Error {
  constructor(
    readonly reply?: HttpReply,
    /** The app is on its way to sign-in. */
    readonly sessionLost = false,
  ) {
    super('The call failed; the user was told')
  }
}

export const FAILURE = '无法获取数据，请稍后再试'
const FORM = 'application/x-www-form-urlencoded;charset=UTF-8'
export const JSON_TYPE = { 'content-type': 'application/json;charset=UTF-8' }

export type Fields = object

/** Paths that are never signed, even when a session is open. */
const openPaths = [
  '/application/login',
  '/system/login/app',
  '/common/doc/protocol/2',
  '/common/doc/protocol/1',
]
/** Paths whose empty fields are sent. */
const exactPaths = ['/shop/food/library/xcx/edit', '/shop/food/library/xcx/save']

const apiHost = import.meta.env.VITE_API_HOST

/** The signature headers, each agreed with the back end. */
function signature(token: string, salt: string, version: string): Record<string, string> {
  const Authorization = `Bearer ${token}`
  const nonce = getUuid()
  const timestamp = String(Date.now())
  return { Authorization, nonce, timestamp, sign: md5(Authorization + salt + timestamp + nonce + version) }
}

function form(fields: Fields): string {
  const pairs = new URLSearchParams()
  for (const [name, value] of Object.entries(fields)) {
    if (value === undefined) continue
    const isRecord = typeof value === 'object' && value !== null && !Array.isArray(value)
    pairs.append(name, isRecord ? JSON.stringify(value) : String(value ?? ''))
  }
  return pairs.toString()
}

function withQuery(url: string, fields: Fields) {
  const query = form(fields)
  return query ? url + (url.includes('?') ? '&' : '?') + query : url
}

const isEmpty = (value: unknown) =>
  value === '' || value === null || value === undefined || value === 'undefined'

/** Drops empty text, null and absent values, at the top level only; 0, false and empty lists travel. */
export const withoutEmpty = (fields: Fields): Fields =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => !isEmpty(value)))

async function call<T>(
  method: string,
  path: string,
  parameters: Fields = {},
  headers: Record<string, string> = {},
): Promise<Reply<T>> {
  const token = openPaths.includes(path) ? '' : getToken()
  const fields = exactPaths.includes(path) ? parameters : withoutEmpty(parameters)
  const sent: Record<string, string> = {
    'content-type': FORM,
    ...headers,
    ...(token
      ? signature(token, import.meta.env.VITE_SIGN_SALT, import.meta.env.VITE_SIGN_VERSION)
      : { Authorization: '' }),
  }
  const whole = /^https?:\/\//.test(path) ? path : apiHost + (path.startsWith('/') ? '' : '/') + path
  const reply = await send({
    method,
    url: method === 'GET' ? withQuery(whole, fields) : whole,
    headers: sent,
    body:
      method === 'GET'
        ? undefined
        : sent['content-type'].includes('json')
          ? JSON.stringify(fields)
          : form(fields),
  }).catch(() => undefined)

  const body = reply?.body as Reply<T> | undefined
  // A success status with something else than a reply is no success: a proxy's page, say.
  if (reply?.status !== 200 || typeof body !== 'object' || body === null) {
    hideLoading()
    showToast(FAILURE)
    throw new CallFailed(reply)
  }
  if (Number(body.code) === 401) {
    hideLoading()
    endSession(token, '需要您的登录授权', 1000)
    throw new CallFailed(reply, true)
  }
  return body
}

/** The app's client: signs, sends, and always settles. Callers test `code` themselves. */
export const uRequest = {
  get: <T>(path: string, parameters?: Fields, headers?: Record<string, string>) =>
    call<T>('GET', path, parameters, headers),
  post: <T>(path: string, parameters?: Fields, headers?: Record<string, string>) =>
    call<T>('POST', path, parameters, headers),
  put: <T>(path: string, parameters?: Fields, headers?: Record<string, string>) =>
    call<T>('PUT', path, parameters, headers),
  delete: <T>(path: string, parameters?: Fields, headers?: Record<string, string>) =>
    call<T>('DELETE', path, parameters, headers),
}

/**
 * The second request function, with a salt and a version of its own: sends every field as it is, speaks JSON,
 * and hands over whatever body came, also with a lost session or a failing status other than 500.
 */
export async function appRequest<T>(
  path: string,
  method: 'GET' | 'POST' = 'GET',
  data: Fields = {},
  asForm = false,
  signed = true,
): Promise<Reply<T>> {
  const token = signed ? getToken() : ''
  const reply = await send({
    method,
    url: method === 'GET' ? withQuery(apiHost + path, data) : apiHost + path,
    headers: {
      'Content-Type': asForm ? 'application/x-www-form-urlencoded' : 'application/json;charset=utf-8',
      ...(token
        ? signature(token, import.meta.env.VITE_APP_SIGN_SALT, import.meta.env.VITE_APP_SIGN_VERSION)
        : { Authorization: '', nonce: '', timestamp: '', sign: '' }),
    },
    body: method === 'GET' ? undefined : asForm ? form(data) : JSON.stringify(data),
  }).catch(() => undefined)

  if (!reply || reply.status === 500) {
    hideLoading()
    showToast(FAILURE)
    throw new CallFailed(reply)
  }
  const body = reply.body as Reply<T>
  if (Number(body?.code) === 401) {
    hideLoading()
    endSession(token, '登录过期，请重新登录', 0)
  }
  return body
}
