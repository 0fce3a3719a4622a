import { isSame } from '@/services/codes'

/** The type of devices that a list of stores is opened for. */
export const ENVIRONMENT = 5
export const AI = 3

export const kindOf = (type?: string) => (isSame(type, AI) ? 'ai' : 'environment')
