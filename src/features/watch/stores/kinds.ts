/** The types of devices that lists of stores are opened for. */
export const ENVIRONMENT = '5'
export const AI = '3'

export const watchKind = (type?: string) => (type === AI ? 'ai' : 'environment')
