import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { parseEnv } from 'node:util'

const file = join(import.meta.dirname, '../.env')

/** Only the settings of `.env`: those of `.env.local` may name a real back end. */
export const demoSettings = parseEnv(readFileSync(file, 'utf8')) as Record<string, string>
