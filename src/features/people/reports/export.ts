import { platform } from '@/platform/device'
import { fetchDocument } from '@/platform/documents'
import { showToast } from '@/services/feedback'
import { fileUrl } from '@/services/files'
import type { Reply } from '@/services/http'
import { usePage } from '@/services/page'
import { useBusy } from '@/ui/busy'

interface ExportTexts {
  /** Said when the back end has written no file. */
  empty: string
  /** Said when the file can't be fetched. */
  failed?: string
  mask?: boolean
}

/** Has the back end write a workbook, then downloads and opens it. `exporting` is true until it is here. */
export function useExport() {
  const { isTop } = usePage()
  const { busy: exporting, once } = useBusy()

  const exportReport = (ask: () => Promise<Reply<string | null>>, texts: ExportTexts) =>
    once(async () => {
      const { data: file } = await ask()
      const open = file && (await fetchDocument(fileUrl(file)).catch(() => undefined))
      if (!isTop()) return
      if (!file) showToast(texts.empty, { mask: texts.mask })
      else if (!open) showToast(texts.failed ?? texts.empty, { mask: true })
      // Not waited for: a report may be read for long.
      else open().catch(() => platform !== 'ios' && showToast('文件打开失败'))
    })

  return { exporting, exportReport }
}
