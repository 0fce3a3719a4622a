/** What a tap can start. The icons and texts inside may change without anything else coming under the finger. */
const TAPPABLE = 'button, a, label, input, textarea, select, [role], [tabindex]'
const tappable = (element: Element | null) => element?.closest(TAPPABLE) ?? element

let last = { x: 0, y: 0, time: 0, element: null as Element | null }

/**
 * What has just come under a finger isn't hit by it: a quick second tap at the same place counts only while what was
 * tapped first is still there. So keys and steppers take fast taps, and the neighbour of a deleted photo stays.
 */
export const guardTaps = () => document.addEventListener('click', judge, { capture: true })

function judge(event: MouseEvent) {
  // Without a count it comes from a keyboard or from code.
  if (!event.detail) return
  const { clientX: x, clientY: y, timeStamp: time } = event
  // A mouse counts its clicks itself, and more exactly.
  const isQuick = (event as PointerEvent).pointerType === 'mouse' ? event.detail > 1 : time - last.time < 350
  const isSamePlace = Math.hypot(x - last.x, y - last.y) < 30
  if (isQuick && isSamePlace && tappable(document.elementFromPoint(last.x, last.y)) !== last.element) {
    // A third tap belongs to the same burst.
    last.time = time
    event.preventDefault()
    event.stopImmediatePropagation()
  } else last = { x, y, time, element: tappable(event.target as Element) }
}
