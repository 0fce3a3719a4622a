import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { VantResolver } from '@vant/auto-import-resolver'
import icons from 'unplugin-icons/vite'
import components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { backEnd } from './demo/server.ts'

export default defineConfig({
  plugins: [
    vue(),
    // Vant's widgets need no import; ours are imported by name.
    components({ resolvers: [VantResolver()], dirs: [], dts: false }),
    icons({ compiler: 'vue3', scale: 1 }),
    backEnd(),
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  build: {
    target: ['chrome107', 'safari16'],
    chunkSizeWarningLimit: 1200,
    reportCompressedSize: false,
    // What every start needs is one file: many small ones would each cost a slow network another round.
    rolldownOptions: { output: { codeSplitting: { groups: [{ name: 'app', tags: ['$initial'] }] } } },
  },
  server: { port: 5173 },
  preview: { port: 5173 },
  test: { include: ['src/**/*.test.ts', 'demo/**/*.test.ts'], environment: 'node' },
})
