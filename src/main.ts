import { createApp } from 'vue'
import App from './app/App.vue'
import './app/style.css'
import { beginAnewOvernight } from './app/days'
import { followKeyboard } from './app/keyboard'
import { storageUserInfo } from './app/user'
import { guardTaps } from './app/taps'
import { onPhone } from './platform/device'
import { loadStorage } from './platform/storage'
import { CallFailed, noAnswer } from './services/http'
import { startNavigation } from './services/navigation'
import { HOME, SIGN_IN } from './services/routes'
import { getToken, removeToken, takeUpSession } from './services/session'
import { storedUser } from './services/user'

const app = createApp(App)

// Of a failed call the client has told the user; a page only cleans up after itself.
app.config.errorHandler = (error, _component, part) => {
  if (!(error instanceof CallFailed)) console.error(error, part)
}
window.addEventListener('unhandledrejection', (event) => {
  if (event.reason instanceof CallFailed) event.preventDefault()
})

/** Fetched with the first key or tap, so that no start waits for it. */
async function beginKeys(first: Event) {
  for (const type of ['keydown', 'click']) window.removeEventListener(type, beginKeys, true)
  const { guardKeys } = await import('./app/keys')
  guardKeys(first)
}

// Not awaited out here: what a phone's storage loads imports this file's chunk, and would wait for its end.
async function start() {
  await loadStorage()
  const hasJustSignedIn = takeUpSession()
  // A phone may have closed the app between the two writes of a sign-in or a sign-out.
  if (getToken() && !storedUser()) removeToken()
  startNavigation(getToken() ? HOME : SIGN_IN)
  app.mount('#app')
  guardTaps()
  for (const type of ['keydown', 'click']) window.addEventListener(type, beginKeys, true)
  followKeyboard()
  beginAnewOvernight()
  storageUserInfo().catch(noAnswer)
  if (onPhone) import('./app/phone').then(({ settleOnPhone }) => settleOnPhone(hasJustSignedIn))
}
start()
