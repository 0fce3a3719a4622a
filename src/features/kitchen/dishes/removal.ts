/*
 * Asks for consent, deletes the dish, then reports success and goes back after 500 ms. Declining,
 * or a reply that isn't accepted, ends the run before any of that.
 */
import { askUser, showToast } from '@/services/feedback'
import { accepted } from '@/services/http'
import { usePage } from '@/services/page'
import { useBusy } from '@/ui/busy'
import { libraryDel, type Dish } from './api'

/** Deletes the dish of a page, if the user agrees, and leaves the page. */
export function useRemoval() {
  const page = usePage()
  const { busy, once } = useBusy()
  // Without the default, a dish that comes without a name would read “undefined” in the question.
  async function remove({ libraryId, foodName = '' }: Pick<Dish, 'libraryId'> & Partial<Dish>) {
    const message = `删除后留样员无法选择“${foodName}”，是否确认删除`
    if (!(await askUser({ message, danger: true }))) return
    await once(async () => {
      if (!accepted(await libraryDel(libraryId))) return
      showToast('删除成功')
      page.saved()
      page.later(500, page.back)
      return 'leaving'
    })
  }
  return { removing: busy, remove }
}
