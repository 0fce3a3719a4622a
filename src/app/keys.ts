import { nextTick, watch } from 'vue'
import { feedback } from '@/services/feedback'
import { canGoBack, topPage } from '@/services/navigation'
import { closeLayer, followLayers, giveFocus, isSeen, topLayer } from './layers'

// Makes every page usable with a keyboard and a screen reader: Vant's widgets are made for fingers. It is fetched with
// the first tap or key, so that it doesn't slow down the start.

const TEXT = ':is(input, textarea):not([readonly])'
const CONTROL = `button, a[href], ${TEXT}, select, video, iframe, [tabindex]`
/** A field that opens a sheet. The focus goes to the whole field, not to the text in it as Vant has it. */
const FIELD = '.van-cell--clickable:has([readonly])'
const PRESSED = ['button', 'tab', 'switch', 'radio', 'checkbox'].map((role) => `[role=${role}]`).join()
const WHEEL = '.van-picker-column'
/** Groups in which an arrow key not only moves the focus, but also chooses. */
const CHOSEN = '[role=tablist], [role=radiogroup]'
const SET = '[aria-checked=true], [aria-pressed=true], [class*="--selected"]'
const GROUP = `${CHOSEN}, [role=group], .van-popup ul`

/** The control used last, in the app and on each page: the focus returns there. An iPhone's taps set no focus. */
let used: HTMLElement | undefined
const places = new WeakMap<Element, HTMLElement>()

function remember({ target }: Event) {
  const control = (target as Element).closest?.<HTMLElement>(CONTROL)
  const page = control?.closest('.page')
  const text = control?.matches(FIELD) && control.querySelector<HTMLElement>('[readonly]')
  if (text) text.tabIndex = -1
  if (text && text === target) control!.focus({ preventScroll: true })
  if (control) used = control
  if (control && page) places.set(page, control)
}

function stopsIn(area: Element) {
  const controls = Array.from(area.querySelectorAll<HTMLElement>(CONTROL))
  return controls.filter((control) => !control.matches(':disabled, [readonly]') && isSeen(control))
}

/** The nearest control in the arrow's direction, else the next one in the document. */
function neighbourOf(from: HTMLElement, arrow: string, stops: HTMLElement[]) {
  const isAcross = arrow === 'ArrowLeft' || arrow === 'ArrowRight'
  const sign = arrow === 'ArrowLeft' || arrow === 'ArrowUp' ? -1 : 1
  const middle = (element: HTMLElement) => {
    const { x, y, width, height } = element.getBoundingClientRect()
    return [x + width / 2, y + height / 2]
  }
  const [x, y] = middle(from)
  const near = stops
    .map((stop) => {
      const [dx, dy] = middle(stop).map((at, i) => at - [x, y][i])
      return { stop, ahead: sign * (isAcross ? dx : dy), aside: Math.abs(isAcross ? dy : dx) }
    })
    .filter(({ ahead, aside }) => ahead > 1 && aside < ahead)
    .sort((a, b) => a.ahead + a.aside - b.ahead - b.aside)
  return near[0]?.stop ?? stops[stops.indexOf(from) + sign]
}

function turnWheel(wheel: Element, arrow: string) {
  const chosen = (column?: Element | null) => column?.querySelector<HTMLElement>('[class*="--selected"]')
  if (arrow === 'ArrowLeft') return chosen(wheel.previousElementSibling)
  if (arrow === 'ArrowRight') return chosen(wheel.nextElementSibling)
  const now = chosen(wheel)
  const next = (arrow === 'ArrowUp' ? now?.previousElementSibling : now?.nextElementSibling) as HTMLElement
  next?.click()
  return next
}

/** Does what a tap does. Buttons and links answer keys by themselves. */
function press(piece: HTMLElement) {
  if (piece.matches('button, a') || !piece.matches(PRESSED)) return false
  piece.click()
  return true
}

/** Moves by an arrow key, and tells whether there was anything to move to. */
function move(from: HTMLElement, arrow: string) {
  const wheel = from.closest(WHEEL)
  if (wheel) return focus(turnWheel(wheel, arrow))
  // The down key opens the sheet of a field.
  if (arrow === 'ArrowDown' && from.matches(FIELD)) return press(from)
  const group = from === topLayer() ? from.querySelector(GROUP) : from.closest(GROUP)
  if (!group) return false
  const stops = stopsIn(group)
  const next = stops.includes(from)
    ? neighbourOf(from, arrow, stops)
    : (stops.find((stop) => stop.matches(SET)) ?? stops[0])
  if (next && group.matches(CHOSEN)) next.click()
  return focus(next)
}

function focus(element?: HTMLElement | null) {
  element?.focus({ preventScroll: !!element.closest(WHEEL) })
  return !!element
}

/** Keeps the focus in the topmost layer. Tab stops once at a wheel, not at each of its entries. */
function goRound(layer: HTMLElement, back: boolean) {
  const stops = stopsIn(layer).filter(
    (stop) => stop.tabIndex >= 0 && !stop.matches(`${WHEEL} :not([class*="--selected"])`),
  )
  const at = stops.indexOf(document.activeElement as HTMLElement)
  focus(stops.at(at < 0 && back ? -1 : (at + (back ? -1 : 1)) % stops.length))
  return true
}

function answer(event: KeyboardEvent) {
  const { key, repeat, shiftKey, isComposing } = event
  const target = event.target as HTMLElement
  const layer = topLayer()
  const types = target.matches(`${TEXT}, select, video, [contenteditable]`)
  const presses = key === 'Enter' || key === ' '
  let done = false
  if (isComposing || event.ctrlKey || event.altKey || event.metaKey) return
  if (key === 'Escape') done = closeLayer()
  else if (key === 'Tab') done = !!layer && goRound(layer, shiftKey)
  else if (types) return
  // A key that is held down must not answer the question that it has just called up.
  else if (presses && repeat) done = true
  else if (presses) done = press(target)
  else if (key.startsWith('Arrow')) done = move(target, key)
  if (!done) return
  event.preventDefault()
  event.stopPropagation()
}

/** A page without a title: it is announced by its first heading, once its content is there. */
let nameless: HTMLElement | undefined

/** A new page is announced by its title, or else by its first heading; on return the focus is where it was. */
async function arrive() {
  await nextTick()
  const page = document.querySelector<HTMLElement>('.page:not(.covered, .page-leave-active)')
  nameless = undefined
  if (!page || page.contains(document.activeElement) || giveFocus(places.get(page))) return
  if (announce(page)) return
  nameless = page
  page.tabIndex = -1
  giveFocus(page)
}

function announce(page: HTMLElement) {
  const headings = page.querySelectorAll<HTMLElement>(
    '.title-bar h1, .title-bar ~ .page-body :is(h1, h2, h3)',
  )
  const title = Array.from(headings).find((heading) => heading.textContent.trim() && isSeen(heading))
  if (title) title.tabIndex = -1
  return giveFocus(title)
}

/** Names parts of Vant's widgets for screen readers. */
function nameParts() {
  for (const veil of document.querySelectorAll('.van-overlay[role]:not([aria-label])'))
    veil.ariaLabel = '收起'
  for (const picture of document.querySelectorAll<HTMLImageElement>('.van-image-preview img:not([alt])'))
    picture.alt = '大图'
}

/** Shows the ring around the focus only to users of a keyboard. */
function followHand(event: Event) {
  const byKeys = event instanceof KeyboardEvent
  if (!byKeys || /^(Tab|Arrow)/.test(event.key)) document.documentElement.classList.toggle('by-keys', byKeys)
}

const voice = document.createElement('div')

/** Reads out the first fault that a form marks without a message, with the name of its field. */
function sayFault(changes: MutationRecord[]) {
  const added = changes.flatMap(({ addedNodes }) => Array.from(addedNodes))
  const fault = added.find((node) => (node as Element).classList?.contains('van-field__error-message'))
  if (!fault || feedback.toast) return
  const label = fault.parentElement!.closest('.van-field')?.querySelector('label')?.textContent
  voice.textContent = [label, fault.textContent].filter(Boolean).join('：')
}

/** Begins with the first key or tap, which came before this file was loaded. */
export function guardKeys(first: Event) {
  voice.ariaLive = 'assertive'
  voice.style.cssText = 'position: fixed; clip-path: inset(50%)'
  document.body.append(voice)
  document.addEventListener('focus', remember, { capture: true })
  document.addEventListener('click', remember, { capture: true })
  document.addEventListener('keydown', answer, { capture: true })
  for (const type of ['keydown', 'pointerdown'])
    document.addEventListener(type, followHand, { capture: true })
  watch(topPage, arrive, { flush: 'post' })
  new MutationObserver((changes) => {
    followLayers(used)
    nameParts()
    sayFault(changes)
    if (nameless && (document.activeElement !== nameless || announce(nameless))) nameless = undefined
  }).observe(document.body, { subtree: true, childList: true, attributeFilter: ['style', 'class'] })

  if (!('ontouchstart' in window)) import('./mouse')

  remember(first)
  followHand(first)
  if (first instanceof KeyboardEvent && first.key !== 'Tab') answer(first)
  followLayers(used)
  if (canGoBack.value) arrive()
}
