import { creates } from '@/services/creates'
import { pathTo, uRequest, type Id } from '@/services/http'

/** The template's own record; only its name is read. */
export const templateDetailData = (templateId: Id) =>
  uRequest.get<{ ledgerTemplateName?: string | null } | null>(pathTo`/ledger/template/detail/${templateId}`)

/** A field of a record. What else it has goes back as it came. */
export interface SavedField {
  /** What the template says of the field, with what was entered, as JSON: see `fields/definition`. */
  assemblySet: string
  /** What was entered, or what the back end gives; of a range of dates the beginning. */
  ledgerFieldValue?: string | null
  /** The end of a range of dates. */
  ledgerFieldValue1?: string | null
  errorMsg?: string
}

/** Which record is written: without `taskRecordId` a new one. */
interface RecordIds {
  shopId: Id
  taskId: Id
  templateId: Id
  taskRecordId?: Id
}

/** The fields of a new record. */
export const getTemplateComponent = (ids: RecordIds) =>
  uRequest.get<SavedField[] | null>('/ledger/task/record/fields', { ...ids, status: 1, fields: [] })

interface TaskRecord {
  templateId: Id
  fields?: SavedField[] | null
}
export const taskRecordDetail = ({ taskRecordId }: { taskRecordId: Id }) =>
  uRequest.get<TaskRecord | null>(pathTo`/ledger/task/record/detail/${taskRecordId}`)

interface RecordEntry extends RecordIds {
  /** 0 keeps a draft, 1 hands it in. */
  status: 0 | 1
  fields: SavedField[]
}
export const taskSave = creates(
  (entry: RecordEntry) => uRequest.post('/ledger/task/record/save/or/staging', entry),
  // A draft can be saved again, but once it was handed in the back end refuses it.
  { when: ({ taskRecordId, status }) => !taskRecordId || status === 1 },
)

/** Whether a task may be written now. The back end judges that at every save, too. */
export const isWrite = (taskId: Id) => uRequest.get(pathTo`/ledger/task/is/in/time?taskId=${taskId}`)
