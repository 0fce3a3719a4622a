/*
 * Tests what has to be right before the app is built for phones: its settings, its version in the
 * native projects, and the changes to the WeChat plugin. Each test works in a temporary folder of
 * its own, so the real projects and the installed plugin stay as they are. The copies come from
 * paths relative to the working directory, so the tests must start at the project's root.
 */
import { spawnSync } from 'node:child_process'
import { cpSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { carryVersion } from './version.ts'
import { mendWechat } from './wechat.ts'

let folder: string
beforeEach(() => void (folder = mkdtempSync(join(tmpdir(), 'phone-'))))
afterEach(() => rmSync(folder, { recursive: true }))

test('a phone build names the settings that it lacks, and goes no further', () => {
  // Replaces the whole environment, so settings of the machine can't fill the gaps. PATH stays for
  // finding Node.
  const env = {
    PATH: process.env.PATH,
    VITE_API_HOST: 'https://api.example',
    VITE_IMAGE_HOST: 'http://files.example',
    VITE_DASHBOARD_HOST: '/files/dashboard',
    VITE_READINGS_PAGE: 'https://readings.example/#/',
    VITE_MAP_TILES: '',
  }
  // Run as its own process, since it acts on being loaded and ends with process.exit.
  const script = join(import.meta.dirname, 'phone.ts')
  const { status, stderr } = spawnSync('node', [script], { cwd: folder, env })
  expect(status).toBe(1)
  // One is http, one has no host and one is absent. The empty map setting isn't listed, because it
  // is optional.
  expect(String(stderr).match(/VITE_\w+=.*/g)).toEqual([
    'VITE_IMAGE_HOST=http://files.example',
    'VITE_DASHBOARD_HOST=/files/dashboard',
    'VITE_STATIC_HOST=',
  ])
}, 30_000)

test('the projects for phones take the app’s version', () => {
  const projects = ['android/app/build.gradle', 'ios/App/App.xcodeproj/project.pbxproj']
  for (const project of projects) {
    mkdirSync(join(folder, dirname(project)), { recursive: true })
    cpSync(project, join(folder, project))
  }
  writeFileSync(join(folder, 'package.json'), '{ "version": "2.4.15" }')
  carryVersion(folder)
  const [gradle, xcode] = projects.map((project) => readFileSync(join(folder, project), 'utf8'))
  // Android wants a whole number as version code, so 2.4.15 becomes 204015.
  expect(gradle).toMatch(/versionCode 204015\s+versionName "2.4.15"/)
  // Both settings stand twice in the Xcode project, and no place may keep an old value.
  const versions = xcode.match(/(?<=(MARKETING|PROJECT)_VERSION = )[\d.]+/g)
  expect(versions).toEqual(['204015', '2.4.15', '204015', '2.4.15'])
})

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
  // Every phone build mends again, so a second run must change nothing.
  mendWechat(folder)
  expect(read()).toBe(mended)

  // Unknown source must stop the build, not pass unmended.
  writeFileSync(join(folder, 'ios/Sources/CapacitorWechatPlugin/CapacitorWechatPlugin.swift'), '// New')
  expect(() => mendWechat(folder)).toThrow('has changed')
})
