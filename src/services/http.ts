import { md5 } from 'js-md5'
import { send, type HttpReply, type HttpRequest } from '@/platform/http'
import { getUuid } from '@/platform/uuid'
import { feedback, hideToast, mention, showToast } from './feedback'
import { endSession, getToken } from './session'

/** Ids come as numbers or as text. */
export type Id = number | string

/** The body of every reply. `data` is typed by the operation that asked; `code` 200 is success. */
export interface Reply<T = unknown> {
  code: number
  msg?: string
  message?: string
  data: T
}

/** One page of a list, and what asks for it. */
export interface PageReply<Row> {
  records: Row[]
  total?: number
  current?: number
  pages?: number
}
export interface PageRequest {
  current: number
  size?: number
}

/** An empty list may come as no list at all, or as an empty record. */
export async function listed<Row>(call: Promise<Reply<Row[] | null>>): Promise<Reply<Row[]>> {
  const reply = await call
  return { ...reply, data: Array.isArray(reply.data) ? reply.data : [] }
}

/** Some operations send null for an empty record. */
export async function fieldsOf<Fields extends object>(
  call: Promise<Reply<Fields | null>>,
): Promise<Reply<Partial<Fields>>> {
  const reply = await call
  return { ...reply, data: reply.data ?? {} }
}

/** The only row of a page that was asked for one record. */
export async function firstOf<Row>(call: Promise<Reply<PageReply<Row> | null>>): Promise<Reply<Row | null>> {
  const reply = await call
  return { ...reply, data: reply.data?.records?.[0] ?? null }
}

/** The rows of a page that was asked for all of them. */
export async function rowsOf<Row>(call: Promise<Reply<PageReply<Row> | null>>): Promise<Reply<Row[]>> {
  const reply = await call
  return { ...reply, data: reply.data?.records ?? [] }
}

/**
 * A path with values in it: pathTo`/business/shop/${shopId}`. Each value stays within its place, whatever it holds:
 * slashes, dots and question marks in it lead nowhere else.
 */
export const pathTo = (texts: TemplateStringsArray, ...values: unknown[]) =>
  String.raw(
    { raw: texts },
    // Dots alone mean a folder above even when they are encoded, but not when that is done twice.
    ...values.map((value) => encodeURIComponent(String(value)).replace(/^\.+$/, '%252E')),
  )

/** What the back end says to the user: operations fill one field or the other. */
export const wordsOf = (reply: Reply | undefined) => reply?.message || reply?.msg || ''

/** What the back end says after a success, or `words` if it says nothing. */
export const successOf = (reply: Reply, words = '操作成功') => wordsOf(reply) || words

export const FAILURE = '无法获取数据，请稍后再试'

/** Why the back end refused; never empty. A reply without a code isn't a refusal, but a failure on the way. */
export const refusalOf = (reply: Reply | undefined) =>
  wordsOf(reply) || (reply?.code ? '操作失败，请稍后重试' : FAILURE)

/**
 * Tells whether the back end agreed; if it didn't, the user reads why. `words` take the place of the back end's; empty
 * ones say nothing.
 */
export function accepted(reply: Reply, words = refusalOf(reply)) {
  if (reply.code === 200) return true
  if (words) showToast(words)
  return false
}

/** Says what has become of a record: in place of the message that a reply got lost, but of no other one. */
export function mentionState(text: string) {
  if (feedback.toast?.text === FAILURE) hideToast()
  mention(text)
}

/** A call failed and the user has been told: pages clean up in `finally` and need not catch it. */
export class CallFailed extends Error {
  constructor(
    readonly reply?: HttpReply,
    /** The app is on its way to sign-in. */
    readonly sessionLost = false,
    /** Another message was open, so the user may not know of this failure yet. */
    readonly untold = false,
  ) {
    super('The call failed; the user was told')
  }
}

/**
 * For the `catch` of a call whose answer isn't needed to go on. The user has been told of a failed call; any other
 * error is a fault in the app, and is logged.
 */
export function noAnswer(error: unknown): undefined {
  if (!(error instanceof CallFailed)) console.error(error)
}

/** The reply in a body, its code as a number. Undefined for anything else, a proxy's page say. */
export function readReply<T>(body: unknown): Reply<T> | undefined {
  if (typeof body !== 'object' || body === null) return undefined
  return { ...(body as Reply<T>), code: Number((body as Reply).code) }
}

/** How many calls were sent, and how many of them were refused or not answered: a step compares before and after. */
export const calls = { sent: 0, failed: 0 }

/** Sends a call; `body` is undefined if it can't be read. */
async function exchange<T>(request: HttpRequest) {
  calls.sent++
  const reply = await send(request).catch(() => undefined)
  const body = readReply<T>(reply?.body)
  if (reply?.status !== 200 || body?.code !== 200) calls.failed++
  return { reply, body }
}

const contentTypes = {
  form: 'application/x-www-form-urlencoded;charset=UTF-8',
  json: 'application/json;charset=UTF-8',
}

export type Fields = object
/** A JSON body may also be a bare value. */
export type Body = Fields | string | number | boolean

/** Paths that are never signed, even when a session is open. */
const openPaths = [
  '/application/login',
  '/system/login/app',
  '/common/doc/protocol/2',
  '/common/doc/protocol/1',
]
/** Paths that are called before sign-in: a refusal ends no session, and the page says why. */
const sessionless = [...openPaths, '/system/login/phone']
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

function form(fields: Body): string {
  const pairs = new URLSearchParams()
  for (const [name, value] of Object.entries(fields)) {
    if (value === undefined) continue
    const isRecord = typeof value === 'object' && value !== null && !Array.isArray(value)
    pairs.append(name, isRecord ? JSON.stringify(value) : String(value ?? ''))
  }
  return pairs.toString()
}

/** An address with fields in it, also for a call that has no body. */
export function withQuery(url: string, fields: Body) {
  const query = form(fields)
  return query ? url + (url.includes('?') ? '&' : '?') + query : url
}

const isEmpty = (value: unknown) =>
  value === '' || value === null || value === undefined || value === 'undefined'

/**
 * Drops a record's empty text, null and absent values, at the top level only; 0, false and empty lists travel.
 * A list or a bare value stays as it is.
 */
const withoutEmpty = (body: Body): Body =>
  typeof body !== 'object' || Array.isArray(body)
    ? body
    : Object.fromEntries(Object.entries(body).filter(([, value]) => !isEmpty(value)))

interface CallOptions {
  /** How the fields travel. Those of a write are JSON unless it says `form`. */
  as?: keyof typeof contentTypes
  accept?: string
  /** Says nothing when the call gets lost: the user hasn't asked for it, and may be reading. */
  quiet?: boolean
}

async function call<T>(
  method: string,
  path: string,
  parameters: Body | undefined,
  { as = method === 'GET' || parameters === undefined ? 'form' : 'json', accept, quiet }: CallOptions = {},
): Promise<Reply<T>> {
  const token = openPaths.includes(path) ? '' : getToken()
  const fields = exactPaths.includes(path) ? (parameters ?? {}) : withoutEmpty(parameters ?? {})
  const headers: Record<string, string> = {
    'content-type': contentTypes[as],
    ...(accept && { accept }),
    ...(token
      ? signature(token, import.meta.env.VITE_SIGN_SALT, import.meta.env.VITE_SIGN_VERSION)
      : { Authorization: '' }),
  }
  const whole = /^https?:\/\//.test(path) ? path : apiHost + (path.startsWith('/') ? '' : '/') + path
  const { reply, body } = await exchange<T>({
    method,
    url: method === 'GET' ? withQuery(whole, fields) : whole,
    headers,
    body: method === 'GET' ? undefined : as === 'json' ? JSON.stringify(fields) : form(fields),
  })

  if (reply?.status !== 200 || !body) {
    throw new CallFailed(reply, false, !quiet && !mention(FAILURE))
  }
  if (body.code === 401 && !sessionless.includes(path)) loseSession(token, reply)
  return body
}

/** The back end no longer knows the session that was sent with a call. */
export function loseSession(token: string, reply: HttpReply): never {
  endSession(token, '需要您的登录授权', 1000)
  throw new CallFailed(reply, true)
}

const caller =
  <Parameters extends Body>(method: string) =>
  <T>(path: string, parameters?: Parameters, options?: CallOptions) =>
    call<T>(method, path, parameters, options)

/** The app's client: signs, sends, and always settles. Callers test `code` themselves. */
export const uRequest = {
  get: caller<Fields>('GET'),
  post: caller<Body>('POST'),
  put: caller<Body>('PUT'),
  delete: caller<Body>('DELETE'),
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
  const { reply, body } = await exchange<T>({
    method,
    url: method === 'GET' ? withQuery(apiHost + path, data) : apiHost + path,
    headers: {
      'Content-Type': asForm ? 'application/x-www-form-urlencoded' : 'application/json;charset=utf-8',
      ...(token
        ? signature(token, import.meta.env.VITE_APP_SIGN_SALT, import.meta.env.VITE_APP_SIGN_VERSION)
        : { Authorization: '', nonce: '', timestamp: '', sign: '' }),
    },
    body: method === 'GET' ? undefined : asForm ? form(data) : JSON.stringify(data),
  })

  if (!reply || reply.status === 500) {
    throw new CallFailed(reply, false, !mention(FAILURE))
  }
  if (body?.code === 401) {
    endSession(token, '登录过期，请重新登录', 0)
  }
  return body ?? (reply.body as Reply<T>)
}
