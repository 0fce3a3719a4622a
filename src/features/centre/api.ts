import { JSON_TYPE, uRequest } from '@/services/http'

/** How many messages of a store the user hasn't read. */
export const messageNum = (shopId: number) =>
  uRequest.get<number | null>(`/home/page/message/index/number?shopId=${shopId}`)

interface WechatBinding {
  bindWx?: boolean
  /** "0" while the user hasn't waved the guide away. */
  skipFlag?: string | number
}

export const checkBindWx = () => uRequest.get<WechatBinding | null>('/system/user/check/bind/wx')
export const addWxSkip = () => uRequest.get('/system/user/unbind/wx/skip')

export const wxBind = (user: { unionid: string; wxNickName: string; avatar: string }) =>
  uRequest.post('/system/login/bind', user, JSON_TYPE)
export const wxUnbind = () => uRequest.post('/system/login/unbind')

/** Has a code sent to the user's own phone number. */
export const getCode = (phoneNo: string) => uRequest.get('/system/user/verify/send/code', { phoneNo })
export const verificateCode = (phoneNo: string, code: string) =>
  uRequest.get('/system/user/verify/phone', { phoneNo, code })

export const feedbackSubmit = (feedback: {
  feedbackContent: string
  /** Object keys, joined by commas. */
  feedbackImgs: string
  feedbackType: number
}) => uRequest.post('/business/personal/center/problem/feedback', feedback, JSON_TYPE)
