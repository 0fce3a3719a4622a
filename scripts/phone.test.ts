import { spawnSync } from 'node:child_process'
import { cpSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { mendWechat } from './wechat.ts'

let folder: string
beforeEach(() => void (folder = mkdtempSync(join(tmpdir(), 'phone-'))))
afterEach(() => rmSync(folder, { recursive: true }))

test('a phone build names the settings that it lacks, and goes no further', () => {
  const env = {
    PATH: process.env.PATH,
    VITE_API_HOST: 'https://api.example',
    VITE_IMAGE_HOST: 'http://files.example',
    VITE_DASHBOARD_HOST: '/files/dashboard',
    VITE_READINGS_PAGE: 'https://readings.example/#/',
    VITE_MAP_TILES: '',
  }
  const script = join(import.meta.dirname, 'phone.ts')
  const { status, stderr } = spawnSync('node', [script], { cwd: folder, env })
  expect(status).toBe(1)
  expect(String(stderr).match(/VITE_\w+=.*/g)).toEqual([
    'VITE_IMAGE_HOST=http://files.example',
    'VITE_DASHBOARD_HOST=/files/dashboard',
    'VITE_STATIC_HOST=',
  ])
}, 30_000)

test('the installed WeChat plugin is mended once, and another release of it is noticed', () => {
  cpSync('node_modules/@capgo/capacitor-wechat', folder, { recursive: true })
  const read = () =>
    ['CapacitorWechatPlugin', 'CapacitorWechat+Operations']
      .map((name) => readFileSync(join(folder, `ios/Sources/CapacitorWechatPlugin/${name}.swift`), 'utf8'))
      .join('')
  mendWechat(folder)
  const mended = read()
  expect(mended).toContain('.capacitorOpenUniversalLink')
  expect(mended).not.toContain('sendAuthReq')
  expect(readFileSync(join(folder, 'android/build.gradle'), 'utf8')).not.toContain('jcenter')
  mendWechat(folder)
  expect(read()).toBe(mended)

  writeFileSync(join(folder, 'ios/Sources/CapacitorWechatPlugin/CapacitorWechatPlugin.swift'), '// New')
  expect(() => mendWechat(folder)).toThrow('has changed')
})
