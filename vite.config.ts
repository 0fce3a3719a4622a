import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import icons from 'unplugin-icons/vite'
import components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { backEnd } from './demo/server.ts'
import { firstPage, sharedFiles } from './scripts/files.ts'
import { contentPolicy } from './scripts/policy.ts'
import { vantIcons, vantWidget } from './scripts/vant.ts'

const file = (path: string) => fileURLToPath(new URL(path, import.meta.url))

export default defineConfig({
  plugins: [
    vue(),
    // Vant's widgets need no import; ours are imported by name.
    components({ resolvers: [vantWidget], dirs: [], dts: false }),
    icons({ compiler: 'vue3', scale: 1 }),
    vantIcons(),
    firstPage(),
    contentPolicy(),
    backEnd(),
  ],
  // Everything here is written with "setup", Vant included.
  define: { __VUE_OPTIONS_API__: false },
  // Every start loads this library; the app needs only a part of it.
  resolve: { alias: { '@': file('./src'), 'js-md5': 'js-md5/build/md5-lite.mjs' } },
  build: {
    target: ['chrome107', 'safari16'],
    chunkSizeWarningLimit: 1200,
    reportCompressedSize: false,
    rolldownOptions: {
      // A table of how long each plugin took reads like a fault.
      checks: { bundlerTimings: false },
      output: {
        codeSplitting: {
          groups: [
            { name: 'app', tags: ['$initial'], priority: 9 },
            ...sharedFiles(file('./src/app/packages.ts')),
          ],
        },
      },
    },
  },
  // Found one by one, they would have the dev server reload the page again and again.
  optimizeDeps: { include: ['vant/es/*/index.mjs', 'vant/es/*/style/index.mjs'] },
  server: { port: 5173 },
  preview: {
    port: 5173,
    // Another site could lay a button of the app under one of its own. The built page can't forbid that by itself.
    headers: { 'Content-Security-Policy': "frame-ancestors 'self'" },
  },
  // Threads start in half the time that processes need.
  test: {
    include: ['{src,demo,scripts}/**/*.test.ts'],
    environment: 'node',
    pool: 'threads',
    // A busy machine needs seconds for the imports alone.
    testTimeout: 30_000,
    server: { deps: { inline: [/vant/] } },
  },
})
