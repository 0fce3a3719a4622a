import { inject, onUnmounted, provide, type InjectionKey } from 'vue'
import type { Uploads } from '@/ui/media/uploads'

const key: InjectionKey<Uploads[]> = Symbol('the uploads of a ledger')

/** For the page with the form: whatever its fields upload, now and later. */
export function collectUploads() {
  const all: Uploads[] = []
  provide(key, all)
  return all
}

/** Has the form wait for what a field uploads. */
export function joinUploads(uploads: Uploads) {
  const all = inject(key, [])
  all.push(uploads)
  onUnmounted(() => all.splice(all.indexOf(uploads), 1))
}
