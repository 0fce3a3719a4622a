import { initSdk } from '@/platform/video'
import { uRequest, type Reply } from './http'

/** Starts the video SDK. Pages that play video need not wait for it. */
export async function initVideoSdk(get: (path: string) => Promise<Reply> = uRequest.get) {
  const { code, data } = await get('/videos/shop/device/get/hik/auth/token')
  if (code === 200) await initSdk(data)
}
