/** Elements that take a tap. Icons and texts inside them may change: the finger is still on the same element. */
const TAPPABLE = 'button, a, label, input, textarea, select, [role], [tabindex]'
const tappable = (element: Element | null) => element?.closest(TAPPABLE) ?? element

let last = { x: 0, y: 0, time: 0, element: null as Element | null }

/**
 * A quick second tap at the same place counts only if the same element is still there. So keys and steppers take fast
 * taps, but a double tap that deletes a photo doesn't delete the next one, too.
 */
export const guardTaps = () => document.addEventListener('click', judge, { capture: true })

function judge(event: MouseEvent) {
  // A click with a count of 0 comes from a keyboard or from code.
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
