import { uRequest } from '@/services/http'
import { withUser } from '@/services/user'

/** The signed-in user as the personal centre shows them. */
export interface UserProfile {
  user: {
    userId: number | string
    userName: string
    nickName: string
    /** An object key, or a whole address; none without a picture. */
    avatar?: string
    phonenumber?: string
    /** 1 once the phone number was verified, else 0. */
    verifyStatus?: number | string
    /** 1 marks a supervisor. */
    isDudao?: number | string
  }
  /** The user's roles and posts, each as one text. */
  roleGroup?: string
  postGroup?: string
}

export const getUserInfo = () => withUser(uRequest.get<UserProfile | null>('/system/user/profile'))

/** Has a code sent to the user's own phone number. */
export const getCode = (phoneNo: string) => uRequest.get('/system/user/verify/send/code', { phoneNo })
export const verificateCode = (phoneNo: string, code: string) =>
  uRequest.get('/system/user/verify/phone', { phoneNo, code })
