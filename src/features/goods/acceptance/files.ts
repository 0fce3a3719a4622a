import { openPage } from '@/services/navigation'
import type { AcceptanceItem } from './api'

type Group = Pick<AcceptanceItem, 'rawType' | 'supplierId' | 'acceptanceId'>

/** Opens the files of all that an item's supplier delivered of its category. */
export const openFiles = ({ rawType, supplierId, acceptanceId }: Group, readonly?: boolean) =>
  openPage('/pages/traceability/warehous-acceptance/upload-accept/index', {
    rawTypeId: rawType,
    supplierId,
    acceptanceId,
    isCompelete: readonly ? 1 : undefined,
  })
