import { showToast, whileLoading } from '@/services/feedback'
import { accepted, type Reply } from '@/services/http'
import { relaunch } from '@/services/navigation'
import { usePage } from '@/services/page'
import { HOME } from '@/services/routes'
import { useBusy } from '@/ui/busy'
import { AUTHORISE, CANCEL, type Decision } from './api'

export interface CodeOperations {
  check: (uuid: string) => Promise<Reply>
  confirm: (decision: Decision) => Promise<Reply>
}

/** A device's scanned code: checked as the page opens, then authorised or cancelled by the user. */
export function useDeviceCode(uuid: string | undefined, { check, confirm }: CodeOperations) {
  const { busy, once } = useBusy()
  const { isTop } = usePage()

  async function verify() {
    if (!uuid) return showToast('二维码参数错误')
    const reply = await check(uuid)
    if (isTop()) accepted(reply)
  }
  verify()

  /** `done` runs once the device has been authorised; from then on the buttons take no taps. */
  const confirmLogin = (loading: string, done: () => void) =>
    once(async () => {
      const reply = await whileLoading(loading, () => confirm({ uuid, status: AUTHORISE }))
      if (!accepted(reply)) return
      done()
      return 'leaving'
    })

  /** Not awaited: the user goes on before the device knows. */
  function cancelLogin() {
    confirm({ uuid, status: CANCEL })
    relaunch(HOME)
  }

  return { busy, confirmLogin, cancelLogin }
}
