import { createHash } from 'node:crypto'
import { Hono, type Context } from 'hono'
import type { Account } from './accounts.ts'

/** Data that the demo keeps until it ends. */
export class Memory {
  private readonly parts = new Map<string, unknown>()

  /** A part of this memory: made by `make` at the first call, kept from then on. */
  keep<T>(name: string, make: () => T): T {
    if (!this.parts.has(name)) this.parts.set(name, make())
    return this.parts.get(name) as T
  }
  set(name: string, value: unknown) {
    this.parts.set(name, value)
  }
}

/** Each store has so many ids to itself; those of the first one begin with 1. */
const IDS = 1_000_000

/** The number of a record in its store: the same record has this number as its id in the first store. */
export const numberOf = (id: unknown) => Number(id) % IDS

/**
 * What an account sees and changes, made when it is first needed: in `keep` what is its own, in `store` the records
 * of the store that a call asks for, in `company` what all stores share. Twins of several people with the same suffix
 * work in the same stores, as "chenhui-2" and "lijianping-2" do.
 */
export class World extends Memory {
  /** The store that the call asks for. */
  readonly shopId: number

  constructor(
    readonly account: Account,
    readonly company: Memory,
  ) {
    super()
    this.shopId = account.shopIds[0]
  }

  get store(): Memory {
    return this.company.keep(`store ${this.shopId}`, () => new Memory())
  }

  /** The same with the records of another store. */
  at = (shopId: number): World => Object.create(this, { shopId: { value: shopId } })

  /** The id of one of the store's first records. Each store has other ids, so an id alone names the store, too. */
  id(number: number) {
    return (this.shopId - 1) * IDS + number
  }
}

/** All numbers that a call gives as ids, or that its serial numbers end with. */
function idsIn(value: unknown, name = ''): number[] {
  if (value && typeof value === 'object')
    return Object.entries(value).flatMap(([key, part]) => idsIn(part, Array.isArray(value) ? name : key))
  return /(id|ids|sn)$/i.test(name) ? [Number(String(value).match(/^\D*(\d+)(,|$)/)?.[1])] : []
}

/** The world at the store that a call names, or whose record it names. */
function atAskedStore(world: World, call: Pick<Call, 'query' | 'body' | 'params'>) {
  const { query, body, params } = call
  const shopId = Number(query.shopId || body?.shopId)
  if (shopId && !world.account.shopIds.includes(shopId)) refuse('您没有该门店的权限')
  if (shopId) return world.at(shopId)
  const stores = idsIn([params, query, body]).map((id) => 1 + Math.floor(id / IDS))
  return world.at(stores.find((id) => id > 1 && world.account.shopIds.includes(id)) ?? world.shopId)
}

export interface Call {
  world: World
  account: Account
  token: string
  query: Record<string, string>
  /** The fields of a JSON or form body. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  body: any
  /** Variable parts of the path, as `:id`. */
  params: Record<string, string>
}

/** An answer that isn't simply `code` 200 with the returned data. */
export class Answer {
  constructor(readonly body: Record<string, unknown>) {}
}

/** Whether a weight, a count or a price anywhere in a body is below zero. */
function isBelowZero(value: unknown, name = ''): boolean {
  if (value && typeof value === 'object')
    return Object.entries(value).some(([key, part]) => isBelowZero(part, Array.isArray(value) ? name : key))
  return /(weight|price|money|num|number|count|quantity)$/i.test(name) && Number(value) < 0
}

/** Does what was asked, and says so: the app shows the message. */
export const done = (message: string, data: unknown = null) => new Answer({ code: 200, message, data })

/** Refuses the call: the app shows the message. */
export function refuse(msg: string, code = 500): never {
  throw new Answer({ code, msg, message: msg, data: null })
}

type Handler = (call: Call) => unknown

const openPaths = new Set<string>()
const sessions = new Map<string, World>()
const worlds = new Map<string, World>()

const companies = new Memory()

function worldOf(account: Account) {
  const { userName } = account
  if (!worlds.has(userName)) {
    const suffix = userName.replace(/^[^-]+/, '')
    worlds.set(
      userName,
      new World(
        account,
        companies.keep(suffix, () => new Memory()),
      ),
    )
  }
  return worlds.get(userName)!
}

export function openSession(account: Account) {
  const token = crypto.randomUUID()
  sessions.set(token, worldOf(account))
  return token
}

/** A page of rows as the app's lists expect it. */
export function paged<Row>(rows: Row[], query: Record<string, unknown>) {
  const current = Number(query.current || 1)
  const size = Number(query.size || 10)
  const records = rows.slice((current - 1) * size, current * size)
  return { records, total: rows.length, current, size, pages: Math.ceil(rows.length / size) }
}

/** The row with an id, which travels as a number or as text. */
export const byId = <Row>(rows: Row[], name: keyof Row, id: unknown) =>
  rows.find((row) => String(row[name]) === String(id))

/** The id of a row that is about to be added to the store's rows, which have their ids under this name. */
export const nextId = <Name extends string = 'id'>(
  world: World,
  rows: Record<NoInfer<Name>, number>[],
  name = 'id' as Name,
) => Math.max(world.id(0), ...rows.map((row) => row[name])) + 1

/** Whether a row has the values that a query asks for under these names, as far as it asks. */
export const fits = <Row>(row: Row, query: Record<string, string>, ...names: (keyof Row & string)[]) =>
  names.every((name) => !query[name] || String(row[name]) === query[name])

/** Stores the fields of a record that was saved whole. The app doesn't send empty fields: missing ones were emptied. */
export function overwrite<Row extends object>(row: Row, body: Partial<Row>, ...fields: (keyof Row)[]) {
  for (const field of fields) row[field] = body[field] ?? ('' as Row[typeof field])
}

/** Whether a code is one of those that a query joins with commas; without any, all are wanted. */
export const isAmong = (codes: string | number | undefined, code: unknown) =>
  !codes || String(codes).split(',').includes(String(code))

/** The demo's operations. A subject adds its own with `get`, `post`, `put` and `delete`. */
export class Api {
  readonly hono = new Hono()
  constructor(readonly settings: Record<string, string>) {}

  get = (path: string, handler: Handler) => this.add('GET', path, handler)
  post = (path: string, handler: Handler) => this.add('POST', path, handler)
  put = (path: string, handler: Handler) => this.add('PUT', path, handler)
  delete = (path: string, handler: Handler) => this.add('DELETE', path, handler)

  /** An operation that needs no session; its `world` and `account` are undefined without one. */
  open(method: 'GET' | 'POST' | 'PUT', path: string, handler: Handler) {
    openPaths.add(path)
    this.add(method, path, handler)
  }

  private add(method: string, path: string, handler: Handler) {
    this.hono.on(method, path, async (context) => {
      try {
        const data = await handler(await this.read(context, openPaths.has(path)))
        return context.json(
          data instanceof Answer ? data.body : { code: 200, msg: '操作成功', data: data ?? null },
        )
      } catch (error) {
        if (error instanceof Answer) return context.json(error.body)
        console.error(`${method} ${path}`, error)
        return context.json({ code: 500, msg: '系统繁忙，请稍后再试' }, 500)
      }
    })
  }

  private async read(context: Context, open: boolean): Promise<Call> {
    const token = (context.req.header('authorization') ?? '').replace(/^Bearer /, '')
    const world = sessions.get(token)
    if (!open) {
      if (!world) refuse('登录状态已过期', 401)
      // Uploads carry the token alone.
      const upload = context.req.header('content-type')?.startsWith('multipart/')
      if (!upload && !this.signed(context, token)) refuse('签名验证失败', 403)
    }
    const asked = {
      query: context.req.query() as Record<string, string>,
      body: await bodyOf(context),
      params: context.req.param() as Record<string, string>,
    }
    if (isBelowZero(asked.body)) refuse('重量、数量和金额不能小于0')
    return {
      ...asked,
      world: world && atAskedStore(world, asked)!,
      account: world?.account as Account,
      token,
    } as Call
  }

  private signed(context: Context, token: string) {
    const { settings } = this
    const [nonce, timestamp, sign] = ['nonce', 'timestamp', 'sign'].map(
      (name) => context.req.header(name) ?? '',
    )
    const pairs = [
      [settings.VITE_SIGN_SALT, settings.VITE_SIGN_VERSION],
      [settings.VITE_APP_SIGN_SALT, settings.VITE_APP_SIGN_VERSION],
    ]
    return pairs.some(([salt, version]) => {
      const text = `Bearer ${token}${salt}${timestamp}${nonce}${version}`
      return createHash('md5').update(text).digest('hex') === sign
    })
  }
}

async function bodyOf(context: Context): Promise<unknown> {
  const type = context.req.header('content-type') ?? ''
  if (context.req.method === 'GET') return {}
  if (type.includes('json')) return context.req.json().catch(() => ({}))
  if (type.includes('multipart')) return context.req.parseBody()
  return Object.fromEntries(new URLSearchParams(await context.req.text()))
}
