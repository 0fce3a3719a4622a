/*
 * Pins the three answers of areStored: true when more equal checks stand there than before, false
 * when none was added, undefined when only some arrived or a different one did.
 */
import { expect, it } from 'vitest'
import { areStored, type HealthCheck } from './archivesApi'

const check: HealthCheck = { type: 1, inspectTime: '2026-12-01', heartRate: '70' }
/**
 * The form's '70' comes back as the number 70 and must still count as equal.
 */
const stored = (id: number, changes = {}) => ({ ...check, id, heartRate: 70, ...changes })

it.each<[string, HealthCheck[], HealthCheck[], HealthCheck[], boolean | undefined]>([
  ['the new check stands there', [check], [], [stored(1)], true],
  ['only one that said the same before', [check], [stored(1)], [stored(1)], false],
  ['one more than before that says the same', [check], [stored(1)], [stored(1), stored(2)], true],
  ['one of two that say the same', [check, check], [], [stored(1)], undefined],
  ['another new one', [check], [], [stored(1, { heartRate: 80 })], undefined],
])('tells whether checks were stored: %s', (_, added, known, now, expected) => {
  expect(areStored(added, known, now)).toBe(expected)
})
