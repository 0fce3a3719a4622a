import { CapacitorHttp, type HttpOptions } from '@capacitor/core'
import { onPhone } from './device'

export interface HttpRequest {
  method: string
  url: string
  headers: Record<string, string>
  /** Already encoded for the content type in `headers`. */
  body?: string
}

export interface HttpReply {
  status: number
  /** Parsed where it is JSON, else the text as it came. */
  body: unknown
}

const TIMEOUT = 60_000

/** Sends one call. Rejects when there is no reply: no network, a refused connection, no answer in time. */
export function send({ body, ...request }: HttpRequest): Promise<HttpReply> {
  return onPhone ? sendNative({ ...request, data: body }) : sendFromBrowser({ ...request, body })
}

// A web view's own calls would need the back end to allow them; native ones do not.
async function sendNative(request: HttpOptions): Promise<HttpReply> {
  const reply = await CapacitorHttp.request({
    ...request,
    responseType: 'text',
    connectTimeout: TIMEOUT,
    readTimeout: TIMEOUT,
  })
  return { status: reply.status, body: parsed(reply.data) }
}

async function sendFromBrowser({ method, url, headers, body }: HttpRequest): Promise<HttpReply> {
  const reply = await fetch(url, { method, headers, body, signal: AbortSignal.timeout(TIMEOUT) })
  return { status: reply.status, body: parsed(await reply.text()) }
}

export function parsed(text: unknown): unknown {
  if (typeof text !== 'string') return text
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

/** Downloads a file. Rejects when that fails. */
export async function download(url: string): Promise<Blob> {
  const reply = await fetch(url, { signal: AbortSignal.timeout(TIMEOUT) })
  if (!reply.ok) throw Object.assign(new Error(`No file at ${url}`), { status: reply.status })
  return reply.blob()
}

/** The same past the web view, on a phone only: the file's host need not allow it. Gives the file as Base64. */
export async function downloadNative(url: string): Promise<string> {
  const timeouts = { connectTimeout: TIMEOUT, readTimeout: TIMEOUT }
  const { status, data } = await CapacitorHttp.get({ url, responseType: 'blob', ...timeouts })
  if (status !== 200) throw new Error(`No file at ${url}`)
  return data
}
