/*
 * Describes a tableware disinfection record and the requests that add, change, list, read and
 * confirm one under a common path. Lists are asked for by store, a single record by its recordId,
 * and both may come back null.
 */
import { creates } from '@/services/creates'
import { uRequest } from '@/services/http'

/** How tableware was disinfected; counts and times are as somebody typed them. */
export interface Disinfection {
  recordId?: number | string
  shopId?: number
  bowlCount?: number | string
  plateCount?: number | string
  chopstickCount?: number | string
  otherCount?: number | string
  disinfectionType?: number | string
  disinfectionTime?: string
  depositMode?: string
  operName?: string
  /** 1: somebody has confirmed it. */
  checkStatus?: number | string
}

/**
 * The const assertion keeps each field a literal key of Disinfection; widened to string, it could
 * no longer index a record under strict typing.
 */
export const counts = [
  { field: 'bowlCount', label: '餐碗数量' },
  { field: 'plateCount', label: '餐盘数量' },
  { field: 'chopstickCount', label: '筷子数量' },
  { field: 'otherCount', label: '其他数量' },
] as const

export const methods = [
  { value: 1, text: '洗碗机', note: '（物理）' },
  { value: 2, text: '消毒柜', note: '（物理）' },
  { value: 3, text: '药物', note: '（化学）' },
]

const path = '/shop/qualification/tableware/disinfection/record'

export const recordInsert = creates((record: Disinfection) => uRequest.post(`${path}/insert`, record))

export const recordUpdate = (record: Disinfection) => uRequest.post(`${path}/update`, record)

export const recordList = (shopId: number) =>
  uRequest.get<Disinfection[] | null>(`${path}/shopId`, { shopId })

export const disinfectDetail = (recordId: number | string) =>
  uRequest.get<Disinfection | null>(`${path}/recordId`, { recordId })

/**
 * The id goes in the query string and the request has no body, so it is encoded by hand; an id
 * such as a&b would otherwise be cut at the &.
 */
export const disinfectCheck = (recordId: number | string) =>
  uRequest.post(`${path}/checkStatus?recordId=${encodeURIComponent(recordId)}`)
