import { showToast, whileLoading } from '@/services/feedback'
import type { Id } from '@/services/http'
import { openPage, topPage } from '@/services/navigation'
import { getUuid } from './listApi'

/** The token in the back end's JSON text, if there is one. */
export function tokenOf(text: string | null) {
  try {
    return JSON.parse(text ?? '').data.token as string | undefined
  } catch {
    return undefined
  }
}

/** Opens the dashboard that a screen shows. */
export async function previewScreen(dashboardId: Id | undefined, uuid = '', waiting = '加载中') {
  const opener = topPage.value
  const { code, data } = await whileLoading(waiting, () => getUuid(uuid))
  // The user has gone on in the meantime.
  if (topPage.value !== opener) return
  const token = code === 200 && tokenOf(data)
  if (token) openPage('/pages/food-safety/dashboard-show/index', { dashboardId, uuid, token })
  else showToast('预览失败')
}
