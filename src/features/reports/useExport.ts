import { ref } from 'vue'
import { NoDocument, openDocument } from '@/platform/documents'
import { platform } from '@/platform/device'
import { showToast } from '@/services/feedback'
import { fileUrl } from '@/services/files'
import type { Reply } from '@/services/http'

interface ExportTexts {
  /** Said when the back end has written no file. */
  empty: string
  /** Said when the file can't be fetched. */
  failed?: string
  mask?: boolean
}

/** Has the back end write a workbook, then downloads and opens it. `exporting` is true until it is written. */
export function useExport() {
  const exporting = ref(false)

  async function exportReport(ask: () => Promise<Reply<string | null>>, texts: ExportTexts) {
    if (exporting.value) return
    exporting.value = true
    let file: string | null
    try {
      file = (await ask()).data
    } finally {
      exporting.value = false
    }
    if (!file) return showToast(texts.empty, { mask: texts.mask })
    try {
      await openDocument(fileUrl(file))
    } catch (error) {
      if (error instanceof NoDocument) showToast(texts.failed ?? texts.empty, { mask: true })
      else if (platform !== 'ios') showToast('文件打开失败')
    }
  }

  return { exporting, exportReport }
}
