// Types, style, rule tests, then the browser tests against the built app; ends with the sum of both.
import { spawn } from 'node:child_process'
import { readFileSync, rmSync } from 'node:fs'

/**
 * Resolves to whether the command ended with code 0, and keeps its output until then, so commands
 * that run side by side don't mix their lines.
 */
const run = (title, command) =>
  new Promise((resolve) => {
    const started = Date.now()
    const child = spawn(command, { shell: true, stdio: ['ignore', 'pipe', 'pipe'] })
    let output = ''
    child.stdout.on('data', (text) => (output += text))
    child.stderr.on('data', (text) => (output += text))
    child.on('close', (code) => {
      const seconds = ((Date.now() - started) / 1000).toFixed(0)
      console.log(`\n${code === 0 ? '✓' : '✗'} ${title} (${seconds} s)`)
      if (code !== 0 || title.includes('tests')) console.log(output.trim())
      resolve(code === 0)
    })
  })

/**
 * A missing or broken report gives undefined, which adds nothing to the sums but fails the whole
 * check at the end.
 */
const read = (file) => {
  try {
    return JSON.parse(readFileSync(file, 'utf8'))
  } catch {
    return undefined
  }
}

// Old reports must go first, or a run that dies before writing one would be judged by earlier
// figures.
rmSync('test-results', { recursive: true, force: true })
const first = await Promise.all([
  run('Types', 'vue-tsc --noEmit'),
  run('Style', 'eslint . && prettier --check .'),
  run(
    'Rule tests',
    'vitest run --reporter=default --reporter=json --outputFile.json=test-results/rules.json',
  ),
  run('Build', 'vite build --mode demo --logLevel warn'),
])
const rules = read('test-results/rules.json')
/**
 * The index is the place of the build in the list above. After a failed build there is nothing new
 * to test.
 */
const pagesPassed = first[3] && (await run('Browser tests', 'playwright test'))
const pages = read('test-results/pages.json')

/**
 * Flaky tests passed on their second try: 98 expected and 2 flaky give 100.
 */
const passed = (rules?.numPassedTests ?? 0) + (pages?.stats.expected ?? 0) + (pages?.stats.flaky ?? 0)
const failed = (rules?.numFailedTests ?? 0) + (pages?.stats.unexpected ?? 0)
console.log(`\n${passed} passed, ${failed} failed`)
process.exit(first.every(Boolean) && pagesPassed && rules && pages && passed > 0 && !failed ? 0 : 1)
