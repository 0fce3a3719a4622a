import { isSet, type Value } from '@/services/codes'
import { mention, showToast } from '@/services/feedback'
import { usePageToast } from '@/services/page'

/**
 * Only rows that are seen may be ticked. When a list was read anew, its page removes the ticks of rows that are gone,
 * and tells the user their names with this.
 */
export function useGoneTicks() {
  // If another message is open, a refusal say, this one follows it.
  const say = usePageToast((text) => mention(text) || showToast(text, { delay: 2000 }))
  return (names: (Value | undefined)[]) => {
    if (names.length) say(`${names.filter(isSet).join('、')}已不在列表中，已取消选择`)
  }
}
