/*
 * Asks the back end for the newest release for the running platform and for the paged list of
 * versions.
 */
import { platform } from '@/platform/device'
import { uRequest, type PageReply, type PageRequest } from '@/services/http'

const packageName = 'com.zorvane.shop'

/** The release that the back end offers for this kind of phone. */
export interface LatestVersion {
  versionNo?: string
  upgradeDesc?: string
  /**
   * Without an address, checkForUpdate opens nothing even if the user agrees.
   */
  downloadUrl?: string
}

const systems = {
  ios: { upgradeOs: '2', upgradePlatform: '2' },
  android: { upgradeOs: '1', upgradePlatform: '2' },
  web: { upgradeOs: '2', upgradePlatform: '1' },
}

export const getAppLatestVersion = () =>
  uRequest.post<LatestVersion | null>('/app/version/latest/get', { ...systems[platform], packageName })

export interface Version {
  versionNo: string
  updateTime: string
  /** Lines, separated by line breaks. */
  upgradeDesc?: string
}

/**
 * The list doesn't depend on the running platform: it always sends the pair that systems holds for
 * android. These fields follow the spread, so page can't override them.
 */
export const versionPage = (page: PageRequest) =>
  uRequest.get<PageReply<Version>>('/app/version/page', {
    ...page,
    upgradeOs: 1,
    upgradePlatform: 2,
    packageName,
  })
