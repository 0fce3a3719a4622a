/*
 * Runs every example through both searches for faults, that of an edited check and that of a new
 * one, and compares just the first message, so the order of the faults is tested too. The expected
 * texts often differ, since a new check names its place and asks for the low pressure first.
 */
import { describe, expect, it } from 'vitest'
import type { HealthCheck } from './archivesApi'
import { checkFaults, newCheckFaults } from './checks'

/**
 * Valid as it stands, so a message in a case below comes from the fields which that case replaces.
 */
const routine = {
  type: 1,
  inspectTime: '2026-12-01',
  bloodPressureMin: '80',
  bloodPressureMax: '120',
  heartRate: '70',
}
const other = { type: '2', inspectTime: '2026-12-01', inspectType: '胸片', detailedDescribe: '正常' }
const pressure = '血压只能输入3位以内的正整数'

describe('a health check', () => {
  it.each<[string, HealthCheck, edited?: string, added?: string]>([
    ['a routine one', routine],
    ['one that the back end wrote with a decimal', { ...routine, bloodPressureMin: '80.0' }],
    ['another one', other],
    ['equal pressures', { ...routine, bloodPressureMin: 80, bloodPressureMax: 80 }],
    ['no day', { ...other, inspectTime: '' }, '请选择检测日期', '请输入第2条记录检查日期'],
    [
      'no pressures',
      { ...routine, bloodPressureMin: '', bloodPressureMax: undefined },
      '请输入高压',
      '请输入第2条记录血压(低压)',
    ],
    [
      'an odd pressure under a lower one',
      { ...routine, bloodPressureMin: '05', bloodPressureMax: '1' },
      pressure,
      pressure,
    ],
    ['a pressure of 0', { ...routine, bloodPressureMin: 0 }, pressure, pressure],
    [
      'pressures compared as numbers',
      { ...routine, bloodPressureMin: '120', bloodPressureMax: '80' },
      '高压不能小于低压',
      '高压不能小于低压',
    ],
    ['no heart rate', { ...routine, heartRate: '' }, '请输入心率', '请输入第2条记录心率'],
    [
      'an odd heart rate',
      { ...routine, heartRate: '7.' },
      '心率只能输入3位以内的正整数',
      '心率只能输入3位以内的正整数',
    ],
    ['no category', { ...other, inspectType: '' }, '请输入检查类目', '请输入第2条记录检查类目'],
    ['no result', { ...other, detailedDescribe: '' }, '请输入结果说明', '请输入第2条记录结果说明'],
  ])('%s', (_name, check, edited, added) => {
    // Without a fault this is undefined, which equals the texts that a valid case leaves out.
    const firstOf = (faults: ReturnType<typeof checkFaults>) => (faults[0] || [])[1]
    expect(firstOf(checkFaults(check))).toBe(edited)
    // Places count from 0, so place 1 gives the 第2条 in the expected texts.
    expect(firstOf(newCheckFaults(check, 1))).toBe(added)
  })
})
