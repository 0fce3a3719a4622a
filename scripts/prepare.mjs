// Installs what is missing, then goes on with an npm script, which finds the project's own Node.
// Plain JavaScript for the oldest Node that a machine may have.
import { spawn } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

const words = process.argv.slice(2)
const [script, ...rest] = words.filter((word) => word !== '--browser')

const succeeds = (command, args) =>
  new Promise((resolve) => {
    const child = spawn(command, args, { stdio: 'inherit', shell: process.platform === 'win32' })
    child.on('error', () => resolve(false))
    child.on('close', (status) => resolve(status === 0))
  })

async function run(command, args) {
  if (!(await succeeds(command, args))) process.exit(1)
}

async function installPackages() {
  const lock = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex')
  const mark = 'node_modules/.installed-for'
  if (existsSync(mark) && readFileSync(mark, 'utf8') === lock) return
  console.log('Installing the packages, which can take minutes …')
  await run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'])
  writeFileSync(mark, lock)
}

const isThere = (program) =>
  (process.env.PATH ?? '')
    .split(process.platform === 'win32' ? ';' : ':')
    .some((folder) => existsSync(join(folder, program)))

/** The small Chromium that is only made for tests, which take twice as long with a large one. */
async function installBrowser(packages) {
  if (process.env.CHROMIUM || isThere('chromium-headless-shell')) return
  const large = ['chromium', 'chromium-browser', 'google-chrome'].some(isThere)
  const root = process.getuid?.() === 0
  if (root && isThere('apt-get')) {
    console.log('Installing Chromium and a Chinese font …')
    await succeeds('apt-get', ['update', '-qq'])
    const install = ['install', '-qq', '-y', '--no-install-recommends', 'fonts-noto-cjk']
    // Not every system has the small one.
    if ((await succeeds('apt-get', [...install, 'chromium-headless-shell'])) || large) return
    await run('apt-get', [...install, 'chromium'])
  } else if (!large) {
    await packages
    await run('npx', ['playwright', 'install', '--only-shell', ...(root ? ['--with-deps'] : []), 'chromium'])
  }
}

const packages = installPackages()
if (words.includes('--browser')) {
  // What drives a browser signs people in, and stores what it likes: only the demo may answer it.
  process.env.BACKEND = ''
  await installBrowser(packages)
}
await packages
await run('npm', ['run', '--silent', script, '--', ...rest])
