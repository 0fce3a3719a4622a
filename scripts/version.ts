import { readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

/** Where the projects for phones name the app's version, and the number by which stores tell a newer one. */
const places: [file: string, version: RegExp, build: RegExp][] = [
  ['android/app/build.gradle', /(?<=versionName ").*(?=")/g, /(?<=versionCode )\d+/g],
  [
    'ios/App/App.xcodeproj/project.pbxproj',
    /(?<=MARKETING_VERSION = ).*(?=;)/g,
    /(?<=CURRENT_PROJECT_VERSION = )\d+/g,
  ],
]

/** Carries the version in package.json over to the projects for phones. */
export function carryVersion(folder = '.') {
  const { version } = JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'))
  const [major, minor, patch] = version.split('.').map(Number)
  const build = String(major * 100_000 + minor * 1000 + patch)
  for (const [name, versions, builds] of places) {
    const file = join(folder, name)
    writeFileSync(file, readFileSync(file, 'utf8').replace(versions, version).replace(builds, build))
  }
}
