/**
 * Tells the styles how many pixels of the window the keyboard covers. Android makes the window itself smaller; on an
 * iPhone the keyboard lies over its lower half, buttons included.
 */
export function followKeyboard() {
  const view = window.visualViewport
  if (!view) return
  const measure = () => {
    // While the user has zoomed in, the visible part is smaller without any keyboard.
    const covered = view.scale > 1 ? 0 : innerHeight - view.offsetTop - view.height
    document.documentElement.style.setProperty('--keyboard', `${Math.max(0, covered)}px`)
  }
  view.addEventListener('resize', measure)
  view.addEventListener('scroll', measure)
}
