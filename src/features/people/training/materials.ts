/*
 * Decides whether a study material can be read, opens its page, groups study records by day and
 * sorts attachments by file name. The icon, the tone and the computer-only flag of an attachment
 * all come from one table, which the picture check reads too.
 */
import type { Component } from 'vue'
import IconFile from '~icons/tabler/file'
import IconWord from '~icons/tabler/file-type-doc'
import IconPdf from '~icons/tabler/file-type-pdf'
import IconSheet from '~icons/tabler/file-type-xls'
import IconPicture from '~icons/tabler/photo'
import { timeformat } from '@/services/dates'
import { openPage } from '@/services/navigation'
import type { Tone } from '@/ui/StatusTag.vue'
import type { Material, StudyRecord } from './api'

/** What a material hands over to the page that shows it. */
export type ShownMaterial = Pick<Material, 'meansName' | 'createTime' | 'meansContent' | 'appendix'>

/**
 * A missing delFlag becomes NaN and null becomes 0, so both count as not deleted; 2 or '2'
 * doesn't. After that, one attachment or a non-empty content is enough.
 */
export const isReadable = ({ appendixNum, meansContent, delFlag }: Material) =>
  !Number(delFlag) && (Number(appendixNum) > 0 || !!meansContent)

export function openMaterial({ meansName, createTime, meansContent, appendix }: Material) {
  // Only these four fields travel, as JSON in the page's parameter; those that are undefined drop
  // out of it.
  const material: ShownMaterial = { meansName, createTime, meansContent, appendix }
  openPage('/pages/shop/internal-learn/in-detail/index', { param: JSON.stringify(material) })
}

/** Study records by their days, in the order in which the days first appear. */
export function byDay(records: StudyRecord[]) {
  // A Map keeps a key's first position when it is set again, so a day that returns later joins its
  // earlier group.
  const days = new Map<string, StudyRecord[]>()
  for (const record of records) {
    const day = timeformat(record.createTime, 'YYYY年MM月DD日')
    days.set(day, [...(days.get(day) ?? []), record])
  }
  return [...days]
}

export interface Attachment {
  /** Object key. */
  path: string
  fileName: string
  size?: string
}

interface AttachmentKind {
  parts: string[]
  icon: Component
  tone: Tone
  /** A phone can't show it. */
  onlyComputer?: boolean
}

/**
 * The pictures must stay first, as isPicture reads kinds[0]. The parts must be in lower case,
 * because only the file name is lowered before they are compared.
 */
const kinds: AttachmentKind[] = [
  { parts: ['.jpg', '.jpeg', '.png'], icon: IconPicture, tone: 'fine' },
  { parts: ['.pdf'], icon: IconPdf, tone: 'serious' },
  { parts: ['.xlsx', '.xls'], icon: IconSheet, tone: 'neutral', onlyComputer: true },
  { parts: ['.docx', '.doc'], icon: IconWord, tone: 'neutral', onlyComputer: true },
]

const unknown: AttachmentKind = { parts: [], icon: IconFile, tone: 'neutral' }

const holds = (name: string, parts: string[]) => parts.some((part) => name.toLowerCase().includes(part))
export const isPicture = ({ fileName }: Attachment) => holds(fileName, kinds[0].parts)
export const isDocument = ({ fileName }: Attachment) => holds(fileName, ['.pdf'])
/**
 * The first matching kind wins, and a name that matches none gets the plain file icon.
 */
export const fileKind = ({ fileName }: Attachment) =>
  kinds.find(({ parts }) => holds(fileName, parts)) ?? unknown
