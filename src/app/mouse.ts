import '@vant/touch-emulator'

// Where there is no touch screen, a mouse signs, swipes and turns wheels as a finger does. After a
// swipe a finger taps nothing: nor does a mouse.

let start = { x: 0, y: 0 }
window.addEventListener('mousedown', ({ clientX: x, clientY: y }) => (start = { x, y }), true)
window.addEventListener(
  'click',
  (event) => {
    // A click with a count of 0 comes from a keyboard or from code.
    if (!event.detail || Math.hypot(event.clientX - start.x, event.clientY - start.y) < 30) return
    event.preventDefault()
    event.stopImmediatePropagation()
  },
  true,
)
