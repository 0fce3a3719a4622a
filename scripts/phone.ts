// Builds the app for phones and copies it into the projects in android/ and ios/.
import { execSync } from 'node:child_process'
import { loadEnv } from 'vite'
import { carryVersion } from './version.ts'
import { mendWechat } from './wechat.ts'

/** In a browser the app finds these at its own address; on a phone it has none. */
const needed = [
  'VITE_API_HOST',
  'VITE_IMAGE_HOST',
  'VITE_DASHBOARD_HOST',
  'VITE_READINGS_PAGE',
  'VITE_STATIC_HOST',
]
/** Without these the app shows no maps and finds no places nearby. */
const optional = ['VITE_MAP_TILES', 'VITE_AMAP_HOST']

const settings = loadEnv('phone', process.cwd())
const isWhole = (name: string) => /^https:\/\/[^/]/.test(settings[name])
const wrong = [
  ...needed.filter((name) => !isWhole(name)),
  ...optional.filter((name) => settings[name] && !isWhole(name)),
]
if (wrong.length) {
  const lines = wrong.map((name) => `  ${name}=${settings[name] ?? ''}`)
  console.error(`A phone needs whole addresses (https://...) for these settings. Put them into .env.phone.local:
${lines.join('\n')}
These may be empty, the app then shows no maps and finds no places nearby: ${optional.join(', ')}`)
  process.exit(1)
}

carryVersion()
mendWechat()
for (const step of ['vite build --mode phone --logLevel warn', 'cap sync'])
  execSync(step, { stdio: 'inherit' })
console.log('Eleven warnings about plugins that are "built for Capacitor 8" are expected.')
