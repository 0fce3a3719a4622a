/*
 * Lays down which photo ledgers exist and finds a kind's photos among the records that were read.
 * The table supplies the codes, labels and upload kinds that a card uses when it saves, and the
 * two functions at the end match records to it by child type.
 */
import { isSame } from '@/services/codes'
import { keysOf, type UploadKind } from '@/services/files'
import type { LedgerPhotos } from './api'

export interface LedgerKind {
  /**
   * Unique across all modules, not just within one: records are matched by this number alone.
   */
  childType: number
  /** On the page with the figures. */
  label: string
  /** On the page with the photos, where it differs. */
  uploadLabel?: string
}

export interface LedgerModule {
  moduleType: number
  tab: string
  title: string
  /** What its photos are uploaded as. */
  fileKind: UploadKind
  kinds: LedgerKind[]
}

/**
 * The order is not that of the numbers: 2 comes before 1 in the first module.
 */
export const modules: LedgerModule[] = [
  {
    moduleType: 1,
    tab: '出入库',
    title: '出入库记录',
    fileKind: 'sample',
    kinds: [
      { childType: 2, label: '入库记录' },
      { childType: 1, label: '验货记录' },
      { childType: 3, label: '索证索票' },
      { childType: 4, label: '出库记录' },
      { childType: 5, label: '添加剂领用记录', uploadLabel: '添加剂使用' },
    ],
  },
  {
    moduleType: 2,
    tab: '食材加工',
    title: '食材加工记录',
    fileKind: 'complaint_reply',
    kinds: [
      { childType: 6, label: '食品添加剂使用记录' },
      { childType: 7, label: '熟食加工记录' },
      { childType: 8, label: '餐线温度记录' },
    ],
  },
  {
    moduleType: 3,
    tab: '环境记录',
    title: '环境记录',
    fileKind: 'advise_reply',
    kinds: [
      { childType: 9, label: '清洗消毒' },
      { childType: 10, label: '消杀记录' },
      { childType: 11, label: '垃圾处理' },
    ],
  },
  {
    moduleType: 4,
    tab: '人员健康',
    title: '人员健康记录',
    fileKind: 'visitor_face',
    kinds: [{ childType: 12, label: '晨检记录' }],
  },
]

/**
 * The first match counts; a kind without a record gives undefined.
 */
export const photosOf = (records: LedgerPhotos[], { childType }: LedgerKind) =>
  records.find((record) => isSame(record.childType, childType))

/**
 * Counts keys, not records: "a.jpeg,b.jpeg" in one record makes 2.
 */
export const countOf = (records: LedgerPhotos[], kind: LedgerKind) =>
  keysOf(photosOf(records, kind)?.picture).length
