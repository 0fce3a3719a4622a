import { defineConfig } from '@playwright/test'
import { chromium, phone } from './tests/browser.ts'

const port = Number(process.env.PORT ?? 4173)

export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  workers: '75%',
  // On a full machine, a long test needs more than half a minute.
  timeout: 60_000,
  expect: { timeout: 7_000 },
  // On a busy machine a test may run out of time; it gets a second try, and the report names it as flaky.
  retries: 1,
  // Failures stand at the end of the output, where a cut log still has them.
  reporter: [['dot'], ['json', { outputFile: 'test-results/pages.json' }]],
  use: {
    baseURL: `http://localhost:${port}`,
    ...phone,
    launchOptions: {
      executablePath: chromium,
      args: [
        '--disable-background-networking',
        '--disable-sync',
        // Whatever the app was built with, it reaches nobody but the demo.
        '--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE localhost',
        // The tests are bound by the processor, and none runs long enough for optimised code to pay.
        '--js-flags=--max-lazy --no-opt',
      ],
    },
    // What stood on the page at each step would cost a fifth of the time: only a second try keeps it.
    trace: { mode: 'on-first-retry', screenshots: false },
  },
  webServer: {
    command: `vite preview --port ${port} --strictPort --bypass-lock`,
    // The demo's today is that of the browser.
    env: { BACKEND: '', DEMO_QUIET: '1', TZ: 'Asia/Shanghai' },
    port,
    reuseExistingServer: !process.env.CI,
  },
})
