import type { RawMaterial } from '@/features/materials/api'
import { stored } from '@/services/storage'

/** The material that was picked to be put into stock without an acceptance. */
export const pickedMaterial = stored<RawMaterial>('raw-meaasge')
