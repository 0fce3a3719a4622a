import { refusedAt } from '@/ui/focus'

/** Elements that take a tap. Icons and texts inside them may change: the finger is still on the same element. */
const TAPPABLE = 'button, a, label, input, textarea, select, [role], [tabindex]'
const tappable = (element: Element | null) => element?.closest(TAPPABLE) ?? element

const isNear = (one: { x: number; y: number }, other: { x: number; y: number }, reach = 30) =>
  Math.hypot(one.x - other.x, one.y - other.y) < reach

/** Where and when the finger went down, on what, and how far down the screen that stood. */
let press = { x: 0, y: 0, time: 0, element: null as HTMLElement | null, top: 0 }
let last = { x: 0, y: 0, time: 0, element: null as Element | null }

/**
 * A tap counts for what the finger went down on, also if that moves: leaving a field may show a message above it. A
 * quick second tap at the same place counts only if the same element is still there. So keys and steppers take fast
 * taps, but a double tap that deletes a photo doesn't delete the next one, too. Nor does a tap count if the field that
 * it leaves refuses what an input method puts in just then: the older text would be saved.
 */
export function guardTaps() {
  document.addEventListener('pointerdown', begin, { capture: true })
  document.addEventListener('click', judge, { capture: true })
}

function begin({ target, clientX: x, clientY: y, timeStamp: time }: PointerEvent) {
  const element = (target as Element).closest<HTMLElement>(TAPPABLE)
  press = { x, y, time, element, top: element?.getBoundingClientRect().top ?? 0 }
}

/** What has moved away from under the finger, so that the click went past it. Who moves off it himself taps nothing. */
function findMissed({ target, clientX: x, clientY: y }: MouseEvent) {
  const { element, top } = press
  const [box] = element?.getClientRects() ?? []
  const hasMoved = box && box.top !== top && !element!.contains(target as Element)
  return hasMoved && isNear(press, { x, y }, 15) ? element : undefined
}

function judge(event: MouseEvent) {
  // A click with a count of 0 comes from a keyboard or from code.
  if (!event.detail) return
  const { clientX: x, clientY: y, timeStamp: time } = event
  // A mouse counts its clicks itself, and more exactly.
  const isQuick = (event as PointerEvent).pointerType === 'mouse' ? event.detail > 1 : time - last.time < 350
  const isOther = tappable(document.elementFromPoint(last.x, last.y)) !== last.element
  const isUnread = press.time < refusedAt && time - refusedAt < 1000
  // A third tap belongs to the same burst.
  if (isQuick && isNear(last, { x, y }) && isOther) last.time = time
  else if (!isUnread) {
    const missed = findMissed(event)
    last = { x, y, time, element: missed ?? tappable(event.target as Element) }
    if (!missed) return
    missed.click()
  }
  event.preventDefault()
  event.stopImmediatePropagation()
}
