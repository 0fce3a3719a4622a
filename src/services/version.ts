/*
 * Posts the package name, with the pair of codes that belongs to the current platform, to learn
 * which version is the latest.
 */
import { platform } from '@/platform/device'
import { JSON_TYPE, uRequest } from './http'

export const APP_VERSION = '1.17.3'
export const PACKAGE_NAME = 'com.zorvane.shop'

/**
 * Needs an entry for each value of `platform`: spreading a missing one would add no fields.
 */
const upgradeCodes = {
  ios: { upgradeOs: '2', upgradePlatform: '2' },
  android: { upgradeOs: '1', upgradePlatform: '2' },
  web: { upgradeOs: '2', upgradePlatform: '1' },
}

export interface AppVersion {
  versionNo?: string
  versionCode?: number
  downloadUrl?: string
  versionDesc?: string
}

export const getAppLatestVersion = () =>
  uRequest.post<AppVersion | null>(
    '/app/version/latest/get',
    { ...upgradeCodes[platform], packageName: PACKAGE_NAME },
    JSON_TYPE,
  )
