import dayjs from 'dayjs'
import { getStorageUserInfo } from './user'

/** Usage events carry the user's attributes. A statistics service can be fed from here. */
export function trackEvent(
  name: string,
  parameters: Record<string, unknown> = {},
  user = getStorageUserInfo(),
) {
  const { userId, userName: account, customerId, customerName } = user
  const createTime = dayjs().format('YYYY-MM-DD HH:mm:ss')
  console.debug('发送app事件', name, { userId, account, customerId, customerName, createTime, ...parameters })
}
