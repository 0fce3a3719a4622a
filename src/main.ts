import { createApp } from 'vue'
import App from './app/App.vue'
import './app/style.css'
import { guardTaps } from './app/taps'
import { onPhone } from './platform/device'
import { loadStorage } from './platform/storage'
import { CallFailed } from './services/http'
import { startNavigation } from './services/navigation'

// The client has told the user of these; a page only cleans up after itself.
window.addEventListener('unhandledrejection', (event) => {
  if (event.reason instanceof CallFailed) event.preventDefault()
})

// Not awaited out here: what a phone's storage loads imports this file's chunk, and would wait for its end.
async function start() {
  await loadStorage()
  startNavigation()
  createApp(App).mount('#app')
  guardTaps()
  if (onPhone) import('./app/phone').then(({ settleOnPhone }) => settleOnPhone())
}
start()
