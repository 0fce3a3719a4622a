import { computed, shallowRef } from 'vue'
import { platform } from '@/platform/device'
import { fetchDocument } from '@/platform/documents'
import { showToast } from '@/services/feedback'
import { fileUrl } from '@/services/files'
import type { Reply } from '@/services/http'
import { usePage } from '@/services/page'

interface ExportTexts {
  /** Said when the back end has written no file. */
  empty: string
  /** Said when the file can't be fetched. */
  failed?: string
  mask?: boolean
}

/**
 * Has the back end write a workbook, then downloads and opens it. `exporting` is true until it has arrived; a
 * page sets it to false to cancel.
 */
export function useExport() {
  const { isTop } = usePage()
  const awaited = shallowRef<object>()
  const exporting = computed({ get: () => !!awaited.value, set: () => (awaited.value = undefined) })

  async function exportReport(ask: () => Promise<Reply<string | null>>, texts: ExportTexts) {
    if (exporting.value) return
    const mine = (awaited.value = {})
    try {
      const { data: file } = await ask()
      const open = file && (await fetchDocument(fileUrl(file)).catch(() => undefined))
      if (awaited.value !== mine || !isTop()) return
      if (!file) showToast(texts.empty, { mask: texts.mask })
      else if (!open) showToast(texts.failed ?? texts.empty, { mask: true })
      // Not awaited: the user may read the report for long.
      else open().catch(() => platform !== 'ios' && showToast('文件打开失败'))
    } finally {
      if (awaited.value === mine) exporting.value = false
    }
  }

  return { exporting, exportReport }
}
