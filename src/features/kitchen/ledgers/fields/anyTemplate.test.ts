/*
 * Generates random template fields with an entry for each and checks that the entry survives the
 * whole path: saved into the field, read back, checked for faults and rendered as a record. Each
 * generator of fields yields the settings, the entry as the form holds it, and shown, the texts a
 * reader must find. Settings vary in type and may be absent, yet the test expects no fault
 * whatever was drawn.
 */
import dayjs from 'dayjs'
import fc from 'fast-check'
import { expect, test } from 'vitest'
import { createSSRApp, h } from 'vue'
import { renderToString } from 'vue/server-renderer'
import type { SavedField } from '@/features/kitchen/ledgers/recordsApi'
import { faultOf } from './check'
import LedgerField from './LedgerField.vue'
import { definitionOf, firstValue, valueOf, withValue } from './values'

const letters = fc.string({ unit: fc.constantFrom(...'留样间A1 ,.%-'), minLength: 1, maxLength: 12 })
/**
 * The leading 0 and the closing 。 keep an entry from being blank or having a space at either end.
 * It has at most 14 characters, well under the limit of 50.
 */
const text = letters.map((typed) => `0${typed}。`)
/**
 * Runs from -99.9 to 9999.9 in tenths, inside the limits of -100 and 99999 that typed may set.
 */
const numbers = fc.integer({ min: -999, max: 99999 }).map((number) => String(number / 10))
/** A number that head offices also leave out, write as text, or replace by a word. */
const loose = (...values: unknown[]) => fc.constantFrom(undefined, null, '', '不限', ...values)
/** A list, which some forms hold as text. */
const written = (list: unknown[]) => fc.constantFrom(list, JSON.stringify(list), list.join())

const times = fc.date({ min: new Date(2020, 0), max: new Date(2040, 0), noInvalidDate: true })
/**
 * The date type is drawn first because the formats depend on it; chosen is the form in which an
 * entry is kept. The end equals the first date, so a single date falls exactly on its limit, and a
 * weekday list names all seven days or none.
 */
const dates = (id: 5 | 6, forms: [dateType: number, chosen: string, ...formats: string[]][]) =>
  fc.tuple(fc.constantFrom(...forms), times, times).chain(([[dateType, chosen, ...formats], ...both]) =>
    fc
      .record({
        dateType: fc.constantFrom(dateType, String(dateType)),
        dateFormat: fc.constantFrom(undefined, '', ...formats),
        isShowWeek: fc.boolean(),
        weekList: loose('1,2,3,4,5,6,7', ['1', 2, '3', 4, 5, 6, 7]),
        isEnd: fc.boolean(),
        endRange: fc.constant({ type: '2', value: dayjs(both[0]).format(formats[0]) }),
      })
      .map((settings) => {
        const entry = both.slice(0, id - 4).map((time) => dayjs(time).format(chosen))
        const shown = entry.map((time) => dayjs(time).format(settings.dateFormat || chosen))
        return { settings: { id, ...settings }, entry: id === 5 ? entry[0] : entry, shown }
      }),
  )

const choices = (id: number, multiple: boolean) =>
  fc
    .tuple(
      fc.uniqueArray(fc.oneof(fc.nat(20), fc.constantFrom('早餐', '午餐', 'A', 'B')), {
        minLength: 1,
        selector: String,
      }),
      fc.nat(),
      fc.boolean(),
    )
    .chain(([values, some, isPlain]) => {
      // The remainder keeps the index inside the list, so at least one value is picked: for [3,
      // 'A', 'B'] and some = 4 it is 1, giving 'A' and 'B', or just 'A' for a single choice.
      const picked = multiple ? values.slice(some % values.length) : [values[some % values.length]]
      const entry = picked.map(String)
      const list = values.map((value) => ({ label: `${value}`, value }))
      return fc
        .record({ radioList: isPlain ? written(values) : fc.constantFrom(list, JSON.stringify(list)) })
        .map((settings) => ({
          settings: { id, ...settings },
          entry: multiple ? entry : entry[0],
          shown: entry,
        }))
    })

const typed = (id: number, entries: fc.Arbitrary<string>) =>
  fc
    .record({
      entry: entries,
      settings: fc.record({ maxSize: loose(50, '50'), min: loose(-100, '-100'), max: loose(99999) }),
    })
    .map(({ entry, settings }) => ({ settings: { id, ...settings }, entry, shown: [entry] }))

const files = fc
  .record({ maxSize: loose(3), fileSize: loose(2), fileType: loose('3,5', [3, '5']) })
  .map((settings) => ({
    settings: { id: 13, ...settings },
    entry: [{ name: '检定证书.pdf', size: '2.50', fileUrl: 'task/1' }],
    shown: ['检定证书.pdf'],
  }))

const fields = fc.oneof(
  typed(1, text),
  typed(2, text),
  typed(3, numbers),
  typed(4, numbers),
  dates(5, [
    [1, 'YYYY-MM-DD', 'YYYY年M月D日', 'YYYYMMDD', 'MM/DD/YYYY'],
    [2, 'YYYY-MM', 'YYYYMM', 'M月'],
    [3, 'YYYY', 'YYYY年'],
    [4, 'YYYY-MM-DD HH:mm:ss', 'YYYY/M/D H:mm', 'HH:mm'],
  ]),
  dates(6, [
    [1, 'YYYY-MM-DD', 'YYYY.MM.DD'],
    [2, 'YYYY-MM', 'YYYYMM'],
    [3, 'YYYY-MM-DD HH:mm:ss', 'MM-DD HH:mm'],
  ]),
  choices(7, false),
  choices(8, true),
  choices(9, false),
  choices(10, true),
  files,
)

const render = (field: SavedField, readonly: boolean) =>
  renderToString(
    createSSRApp({
      render: () => h(LedgerField, { definition: definitionOf(field), modelValue: valueOf(field), readonly }),
    }),
  )

test('whatever a template says, an entry stands as it was made: in the draft, on the screen and in the record', async () => {
  // Defaults are drawn without regard to the kind of field, so a date may be given a list and a
  // choice a number.
  const defaults = fc.constantFrom(undefined, null, '', 'A,B', '[]', ['', ''], ['A'], 0, 5)
  await fc.assert(
    fc.asyncProperty(
      fields,
      defaults,
      fc.boolean(),
      async ({ settings, entry, shown }, originValue, isRequired) => {
        const given = { assemblySet: JSON.stringify({ ...settings, originValue, isRequired }) }
        // Nothing is asserted here; the editable field just has to render its default without
        // throwing.
        await render(withValue(given, firstValue(given)), false)

        const saved = withValue(given, entry)
        expect(valueOf(saved)).toEqual(entry)
        expect(faultOf(definitionOf(saved), entry)).toBe('')
        const record = await render(saved, true)
        for (const part of shown) expect(record).toContain(part)
        // The two values of a range may be saved apart; joined by a comma they still have to
        // contain both dates.
        if (settings.id !== 13)
          expect(`${saved.ledgerFieldValue},${saved.ledgerFieldValue1 ?? ''}`).toContain(shown.join())
        // The round trip through JSON drops settings that are undefined, which toMatchObject would
        // otherwise demand as properties.
        expect(JSON.parse(saved.assemblySet)).toMatchObject(JSON.parse(JSON.stringify(settings)))
      },
    ),
    { numRuns: 500 },
  )
})
