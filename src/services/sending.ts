import { askUser, PATIENCE, quietly, showToast, whileLoading, type Question } from './feedback'
import { CallFailed, noAnswer, type Reply } from './http'
import { topPage, type OpenPage } from './navigation'

/** Something from the `page` can't be sent as it is. Whoever has left it sees that nowhere, and so is told. */
export function tellIfLeft(page?: OpenPage) {
  if (page !== topPage.value) showToast('刚才填写的内容没有保存，请重新提交')
}
/** Asks before something is sent from the `page`. */
export async function askSender(question: Question, page?: OpenPage) {
  const agrees = await askUser({ ...question, page })
  if (!agrees) tellIfLeft(page)
  return agrees
}

const sleep = (ms: number) => new Promise<undefined>((resolve) => setTimeout(resolve, ms))

/**
 * Looks whether something is stored: `data` is empty if it isn't. Without a reply with code 200, nobody knows.
 */
export type Find = () => Promise<Reply | undefined | void>

/** The data that was found; undefined or empty if it was missing twice, or nobody knew in time. */
async function search(find: Find) {
  const end = Date.now() + PATIENCE
  for (let misses = 0; Date.now() < end; await sleep(2000)) {
    const reply = await Promise.race([find().catch(noAnswer), sleep(end - Date.now())])
    if (reply?.code !== 200) continue
    if (reply.data || ++misses === 2) return reply.data
  }
}

/**
 * Sends something. Without an answer it looks whether that is stored all the same: then it counts as done. Else it
 * throws like a lost call, after calling `onDoubt`, since it may still arrive.
 */
export async function sendAndFind<Answer>(
  send: () => Promise<Answer> | Answer,
  find?: Find,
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
      const data = find && (await whileLoading('正在确认是否已保存', () => search(find), { page }))
      if (data) return { code: 200, message: '保存成功', data: data === true ? null : data } as Answer
      if (find) showToast('没有收到回复，请稍后再试')
      onDoubt?.()
      throw error
    }
  }
  return find ? quietly(run) : run()
}
