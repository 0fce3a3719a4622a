import { watch } from 'vue'
import type { Id } from '@/services/http'
import { usePage } from '@/services/page'
import { createRecord } from '@/ui/records/record'
import { templateDetailData } from './recordsApi'

/** Gives the page the name of a template as soon as that is known. If it can't be read, nothing is said. */
export function useTemplateTitle() {
  const page = usePage()
  let templateId: Id
  const template = createRecord(() => templateDetailData(templateId), '')
  watch(
    () => template.data?.ledgerTemplateName,
    (name) => name && page.setTitle(name),
  )
  return (id: Id) => {
    templateId = id
    return template.read()
  }
}
