import { uRequest } from './http'

/** What the customer has settled for a part of the app. */
export interface ClientConfig {
  module: string | number
  configValue: string | number
}

export const getNewClientConfig = (configType: number) =>
  uRequest.get<ClientConfig[] | null>('/setting/client/config/list', { configType })
