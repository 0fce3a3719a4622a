import { uRequest, type Reply } from '@/services/http'
import type { UserInfo } from '@/services/user'

/** A reply without the user counts as empty. */
async function withUser<Data extends { user: unknown }>(call: Promise<Reply<Data | null>>) {
  const reply = await call
  return reply.data?.user ? reply : { ...reply, data: null }
}

interface AuthUser {
  /** `isDudao` is 1 for supervisors. */
  user: Omit<UserInfo, 'customerName' | 'roleKey'> & { isDudao?: string | number }
  /** Null for users who belong to no customer. */
  customerName: string | null
  roleKey: string
}

/** Who is signed in, and in which role. */
export const getAuthUserInfo = () => withUser(uRequest.get<AuthUser | null>('/system/user/info/get'))

/** What the app keeps of that. */
export function userInfoOf({ user, customerName, roleKey }: AuthUser): UserInfo {
  const { userId, roleId, userName, nickName, is_dudao, customerId } = user
  return {
    userId,
    roleId,
    customerName: customerName ?? '',
    userName,
    nickName,
    is_dudao,
    customerId,
    roleKey,
  }
}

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
