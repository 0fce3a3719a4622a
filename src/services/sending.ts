import { PATIENCE, quietly, showToast, whileLoading } from './feedback'
import { CallFailed, noAnswer, type Reply } from './http'
import { topPage } from './navigation'

const sleep = (ms: number) => new Promise<undefined>((resolve) => setTimeout(resolve, ms))

/**
 * Looks whether something is stored: `data` is empty if it isn't. Without a reply with code 200, nobody knows.
 */
export type Look = () => Promise<Reply | undefined | void>

/** The data that was found; undefined or empty if it was missing twice, or nobody knew in time. */
async function search(look: Look) {
  const end = Date.now() + PATIENCE
  for (let misses = 0; Date.now() < end; await sleep(2000)) {
    const reply = await Promise.race([look().catch(noAnswer), sleep(end - Date.now())])
    if (reply?.code !== 200) continue
    if (reply.data || ++misses === 2) return reply.data
  }
}

/**
 * Sends something. Without an answer it looks whether that is stored all the same: then it counts as done. Else it
 * throws like a lost call, after calling `onDoubt`, since it may still arrive.
 */
export async function sendAndLook<Answer>(
  send: () => Promise<Answer> | Answer,
  look?: Look,
  onDoubt?: () => unknown,
): Promise<Answer> {
  const page = topPage.value
  // Without a network nothing leaves the phone.
  const mayArrive = navigator.onLine !== false
  async function run() {
    try {
      return await send()
    } catch (error) {
      if (!mayArrive || !(error instanceof CallFailed) || error.sessionLost) throw error
      const data = look && (await whileLoading('正在确认是否已保存', () => search(look), { page }))
      if (data) return { code: 200, message: '保存成功', data: data === true ? null : data } as Answer
      if (look) showToast('没有收到回复，请稍后再试')
      onDoubt?.()
      throw error
    }
  }
  return look ? quietly(run) : run()
}
