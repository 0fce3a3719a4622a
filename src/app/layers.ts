import { openQuestion } from '@/services/feedback'

/** Sheets, questions, pictures and films over the page, the topmost last, each with what had the focus before. */
let layers: { element: HTMLElement; opener?: HTMLElement }[] = []
const drawn = document.getElementsByClassName('van-popup') as HTMLCollectionOf<HTMLElement>
const films = document.getElementsByClassName('video-layer') as HTMLCollectionOf<HTMLElement>

export const topLayer = () => layers.at(-1)?.element
export const isSeen = (element: HTMLElement) =>
  element.isConnected && element.checkVisibility?.({ visibilityProperty: true }) !== false

const isOpen = (layer: HTMLElement) =>
  layer.style.display !== 'none' && !layer.className.includes('-leave-active') && !layer.closest('.covered')

/** Finds layers that were opened or closed since the last call; `used` is the control that the user touched last. */
export function followLayers(used?: HTMLElement) {
  const open = [...drawn, ...films].filter(isOpen)
  const closed = layers.filter(({ element }) => !open.includes(element))
  const opened = open.filter((element) => !layers.some((layer) => layer.element === element))
  if (!closed.length && !opened.length) return

  layers = layers.filter((layer) => !closed.includes(layer))
  // If a closed sheet has opened this layer, the focus later returns to the control that had opened the sheet.
  const last = closed.find(({ element }) => element.contains(used ?? null))
  const opener = last ? last.opener : used
  for (const element of opened) layers.push({ element, opener })
  shutOff(topLayer())
  if (opened.length) enter(topLayer()!)
  else giveFocus(closed[0].opener)
}

/** Without scrolling: a page may still be sliding in. A text field would bring up the phone's keyboard. */
export function giveFocus(element?: HTMLElement) {
  if (!element || !isSeen(element) || element.matches('input, textarea')) return false
  element.focus({ preventScroll: true })
  return true
}

function enter(layer: HTMLElement) {
  layer.ariaModal = 'true'
  // Vant puts the title itself into this attribute, where the id of an element belongs.
  const words = layer.getAttribute('aria-labelledby')
  if (words) {
    layer.ariaLabel = [...new Set([words, layer.querySelector('.van-dialog__message')?.textContent])].join(
      ' ',
    )
    layer.removeAttribute('aria-labelledby')
  }
  const cross = layer.querySelector<HTMLElement>('[class*="__close-icon"]')
  if (cross) Object.assign(cross, { tabIndex: 0, ariaLabel: '关闭' })
  if (layer.contains(document.activeElement)) return
  layer.tabIndex = -1
  // Enter answers a question: an unread one mustn't delete anything.
  giveFocus(layer.querySelector<HTMLElement>('.asks-danger .van-dialog__cancel') ?? layer)
}

let shut: HTMLElement[] = []
/** Makes everything but the layer and the messages over it unreachable, also for a screen reader. */
function shutOff(layer?: HTMLElement) {
  for (const element of shut) element.inert = false
  shut = []
  for (let inner = layer; inner && !inner.matches('.page, body'); inner = inner.parentElement!)
    for (const other of inner.parentElement!.children) {
      const parts = other.id === 'app' ? other.querySelectorAll('.page:not(.covered) > *') : [other]
      for (const part of parts as Iterable<HTMLElement>)
        if (part !== inner && !part.inert && !part.matches('.van-overlay, [aria-live]')) shut.push(part)
    }
  for (const element of shut) element.inert = true
}

/**
 * Closes the topmost layer by its own button, else by a tap beside it; a layer that needs an answer stays. Tells
 * whether there was a layer.
 */
export function closeLayer() {
  if (openQuestion.value) {
    openQuestion.value.answer()
    return true
  }
  followLayers()
  const layer = topLayer()
  if (!layer) return false
  const ways = layer.querySelectorAll<HTMLElement>(
    '.van-dialog__cancel, .form-dialog .cancel, .van-dialog__confirm:only-child, [aria-label="关闭"], [class*="__close-icon"]',
  )
  const way = [...ways].find((way) => way.closest('.van-popup, .video-layer') === layer)
  const beside = layer.previousElementSibling
  if (way) way.click()
  else if (beside?.matches('.van-overlay')) (beside as HTMLElement).click()
  return true
}
