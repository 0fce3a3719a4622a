import { installedVersion, openOutside } from '@/platform/device'
import { askUser, showToast, whileLoading } from '@/services/feedback'
import { refusalOf } from '@/services/http'
import { getAppLatestVersion } from './api'

/** Whether version `a` comes after version `b`; their parts are numbers. */
export function isNewer(a: string, b: string) {
  const [left, right] = [a, b].map((version) => version.split('.').map(Number))
  for (let i = 0; i < Math.max(left.length, right.length); i++) {
    const difference = (left[i] || 0) - (right[i] || 0)
    if (difference) return difference > 0
  }
  return false
}

/** Offers a newer version of the app. Only a user who asked is told that there is none. */
export async function checkForUpdate(asked = false) {
  const find = () => Promise.all([getAppLatestVersion(), installedVersion()])
  const [reply, installed] = await (asked ? whileLoading('加载中', find) : find())
  const { code, data } = reply
  if (code !== 200 || !data?.versionNo || !isNewer(data.versionNo, installed)) {
    if (asked) showToast(code === 200 ? '当前已是最新版本' : refusalOf(reply))
    return
  }
  const agreed = await askUser({
    title: `发现新版本 V${data.versionNo}`,
    message: data.upgradeDesc || '建议您立即更新',
    confirmText: '立即更新',
    cancelText: '稍后再说',
    page: null,
  })
  if (agreed && data.downloadUrl) openOutside(data.downloadUrl)
}
