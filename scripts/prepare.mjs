// Installs what is missing, then goes on with an npm script, which finds the project's own Node.
// Plain JavaScript for the oldest Node that a machine may have.
import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

const words = process.argv.slice(2)
const script = words.find((word) => !word.startsWith('--'))

function run(command, args) {
  const { status } = spawnSync(command, args, { stdio: 'inherit', shell: process.platform === 'win32' })
  if (status !== 0) process.exit(status ?? 1)
}

const lock = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex')
const mark = 'node_modules/.installed-for'
if (!existsSync(mark) || readFileSync(mark, 'utf8') !== lock) {
  console.log('Installing the packages …')
  run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'])
  writeFileSync(mark, lock)
}

if (words.includes('--browser') && !findBrowser()) {
  const root = process.getuid?.() === 0
  if (existsSync('/usr/bin/apt-get') && root) {
    console.log('Installing Chromium and a Chinese font …')
    run('apt-get', ['update', '-qq'])
    const install = ['install', '-qq', '-y', 'fonts-noto-cjk']
    // Not every system has the small one for tests.
    const small = spawnSync('apt-get', [...install, 'chromium-headless-shell'], { stdio: 'inherit' })
    if (small.status !== 0) run('apt-get', [...install, 'chromium'])
  } else {
    run('npx', ['playwright', 'install', ...(root ? ['--with-deps'] : []), 'chromium'])
  }
}

run('npm', ['run', '--silent', script])

function findBrowser() {
  const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome']
  const folders = (process.env.PATH ?? '').split(process.platform === 'win32' ? ';' : ':')
  return (
    process.env.CHROMIUM || folders.some((folder) => names.some((name) => existsSync(join(folder, name))))
  )
}
