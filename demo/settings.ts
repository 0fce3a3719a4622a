import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { parseEnv } from 'node:util'

const file = join(import.meta.dirname, '../.env')

/** Those of `.env` alone: what stands in `.env.local` may lead to a real back end. */
export const demoSettings = parseEnv(readFileSync(file, 'utf8')) as Record<string, string>
