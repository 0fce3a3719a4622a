import { isSet, type Value } from '@/services/codes'
import { mention, showToast } from '@/services/feedback'
import { usePageToast } from '@/services/page'

/**
 * What is ticked is what is seen. When a list has been read anew, its page takes out what was ticked and isn't among the
 * rows any more, and has the user told here by name.
 */
export function useGoneTicks() {
  // Why a step was refused is read first.
  const say = usePageToast((text) => mention(text) || showToast(text, { delay: 2000 }))
  return (names: (Value | undefined)[]) => {
    if (names.length) say(`${names.filter(isSet).join('、')}已不在列表中，已取消选择`)
  }
}
