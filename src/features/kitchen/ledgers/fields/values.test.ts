/*
 * Checks both ways of a field's value: what a new record's field begins with, and how an entered
 * value is written back. Each field carries its definition as JSON text, so the cases also pass
 * through the reading of that text.
 */
import { expect, test, vi } from 'vitest'
import { firstValue, withValue } from './values'

const field = (definition: object, ledgerFieldValue?: string) => ({
  assemblySet: JSON.stringify(definition),
  ledgerFieldValue,
})

// A default date only says that the field begins filled: 2020-01-01 gives way to today. Choices
// that aren't offered drop out, so "A,B,D" leaves A and B. Where "A,B" is itself one choice, it is
// matched whole before it would be split at the comma.
test.each([
  [{ id: 1, originValue: 'A03' }, 'A03'],
  [{ id: 4, originValue: '' }, '0'],
  [{ id: 4, originValue: 5, precision: 2 }, '5.00'],
  [{ id: 5, originValue: '2020-01-01', dateFormat: 'YYYY/MM/DD' }, '2027/01/06'],
  [{ id: 5, originValue: '', dateFormat: 'YYYY/MM/DD' }, ''],
  [{ id: 6, originValue: ['2020-01-01', '2020-02-01'], dateFormat: 'YYYY.MM' }, ['2020.01', '2020.02']],
  [{ id: 6, originValue: '' }, []],
  [{ id: 6, originValue: ['', ''] }, []],
  [{ id: 7, radioList: [{ value: 0 }], originValue: 0 }, '0'],
  [{ id: 9, radioList: '[{"value":"A"}]', originValue: 'B' }, ''],
  [{ id: 8, radioList: 'A,B,C', originValue: 'A,B,D' }, ['A', 'B']],
  [{ id: 10, radioList: ['A,B', 'C'], originValue: 'A,B' }, ['A,B']],
  [{ id: 14, originValue: [{ image: 'old' }] }, []],
  [{ id: 19, originValue: 'old' }, 'TZ1'],
])('a new record of %o begins with %o', (definition, value) => {
  // The date case expects today, 2027/01/06, so the clock has to be set before `firstValue` runs.
  vi.useFakeTimers({ now: new Date(2027, 0, 6, 12) })
  expect(firstValue(field(definition, 'TZ1'))).toEqual(value)
  vi.useRealTimers()
})

// Undefined photos have no JSON text and are saved as an empty text, while an empty list of files
// is saved as "[]".
test.each([
  [{ id: 1 }, undefined, ''],
  [{ id: 4 }, 0, '0'],
  [{ id: 5, dateFormat: 'YYYY年MM月DD日' }, '2027年01月06日', '2027年01月06日'],
  [{ id: 5, dateFormat: 'YYYY-MM' }, '', ''],
  [{ id: 8 }, ['A', 'C', 'B'], 'A,C,B'],
  [{ id: 10 }, '', ''],
  [{ id: 13 }, [], '[]'],
  [{ id: 14 }, undefined, ''],
  [{ id: 14 }, [{ image: 'key' }], '[{"image":"key"}]'],
])('%o holding %o is saved as %s', (definition, value, saved) => {
  expect(withValue(field(definition), value).ledgerFieldValue).toBe(saved)
})

test('a range is saved as two dates; all else goes back as it came', () => {
  const definition = { id: 6, title: null, dateFormat: 'YYYY-MM-DD', fieldWidth: '50' }
  const saved = withValue({ ...field(definition), errorMsg: 'old' }, ['2027.01.05', '2027.01.06'])
  expect(saved).toMatchObject({
    ledgerFieldValue: '2027-01-05',
    ledgerFieldValue1: '2027-01-06',
    errorMsg: '',
  })
  // The dates stay in `originValue` as they were entered; just the plain fields get the form of
  // `dateFormat`. `fieldWidth`, which the definition doesn't declare, survives because the parsed
  // settings are spread back whole.
  expect(JSON.parse(saved.assemblySet)).toEqual({ ...definition, originValue: ['2027.01.05', '2027.01.06'] })
  expect(withValue(field(definition), [])).toMatchObject({ ledgerFieldValue: '', ledgerFieldValue1: '' })
})

// Id 20 lies past the last known type, and the broken JSON yields no id at all. Both return before
// `assemblySet` is written anew, so the given value is ignored and `errorMsg` alone is set.
test.each([JSON.stringify({ id: 20, originValue: { place: 'A' } }), '{"id":'])(
  'a field that the app does not know goes back as it came: %s',
  (assemblySet) => {
    const field = { assemblySet, ledgerFieldValue: 'A' }
    expect(withValue(field, { place: 'A' })).toEqual({ ...field, errorMsg: '' })
  },
)
