import { showToast, whileLoading } from '@/services/feedback'
import { writeDay } from '@/services/dates'
import { accepted, FAILURE, type Id } from '@/services/http'
import { chosenShop } from '@/services/shop'
import { getAcceptance, ledgerSubmission, startAcceptance } from './api'

/** Starts the acceptance of a declaration and tells its id; a refusal is told to the user. */
export async function beginAcceptance(customsDeclarationId: Id) {
  const reply = await whileLoading('请求中', () =>
    startAcceptance({ shopId: chosenShop().shopId, customsDeclarationId }),
  )
  if (!accepted(reply)) return
  return reply.data || void showToast(FAILURE)
}

/** Stores the chosen day of an acceptance, if there is one and it isn't stored yet. Tells whether it is there now. */
export async function keepDay(acceptanceId: Id, createTime?: string) {
  if (!createTime) return true
  const { shopId } = chosenShop()
  const { code, data } = await getAcceptance({ shopId, acceptanceId })
  if (code === 200 && writeDay(data?.acceptanceDate) === createTime) return true
  return accepted(await ledgerSubmission({ shopId, id: acceptanceId, createTime }))
}
