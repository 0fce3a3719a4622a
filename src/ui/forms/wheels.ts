import dayjs from 'dayjs'

const units = {
  YYYY: { name: '年', first: 1950, last: 2050 },
  MM: { name: '月', first: 1, last: 12 },
  DD: { name: '日', first: 1, last: 31 },
  HH: { name: '时', first: 0, last: 23 },
  mm: { name: '分', first: 0, last: 59 },
  ss: { name: '秒', first: 0, last: 59 },
}
type Unit = keyof typeof units

const unitsOf = (form: string) => form.match(/YYYY|MM|DD|HH|mm|ss/g) as Unit[]

export interface Wheel {
  value: string
  options: { text: string; value: string }[]
}

/** The days of a month; without a year, those in the current one. */
function daysIn(parts: Unit[], values: number[]) {
  const year = parts[0] === 'YYYY' ? values[0] : new Date().getFullYear()
  return new Date(year, values[parts.indexOf('MM')], 0).getDate()
}

/**
 * The wheels that choose a time written in the given form. What no longer fits (the 31st in February, an hour before
 * the first one allowed) moves to the nearest that does.
 */
export function wheelsOf(form: string, chosen: string[], minDate?: string, maxDate?: string): Wheel[] {
  const parts = unitsOf(form)
  const partsOf = (time?: dayjs.Dayjs) => time && parts.map((unit) => Number(time.format(unit)))
  const min = partsOf(minDate ? dayjs(minDate) : undefined)
  const max = partsOf(maxDate ? dayjs(maxDate.length > 10 ? maxDate : `${maxDate} 23:59:59`) : undefined)
  let isFirst = !!min
  let isLast = !!max
  const values: number[] = []
  return parts.map((unit, i) => {
    const { name, first, last } = units[unit]
    const from = isFirst ? min![i] : first
    const to = isLast ? max![i] : unit === 'DD' ? daysIn(parts, values) : last
    const value = Math.min(Math.max(Number(chosen[i] ?? from), from), to)
    values.push(value)
    isFirst &&= value === from
    isLast &&= value === to
    const write = (number: number) => String(number).padStart(2, '0')
    return {
      value: write(value),
      options: Array.from({ length: to - from + 1 }, (_, step) => {
        const option = write(from + step)
        return { text: option + name, value: option }
      }),
    }
  })
}

/** What the wheels begin with: the time that is set, else midnight or, with a date, now. */
export const startOf = (form: string, text?: string) =>
  text?.match(/\d+/g) ?? unitsOf(form).map((unit) => (form.startsWith('HH') ? '0' : dayjs().format(unit)))

/** The choice whose number is the nearest to the one that is set; without one, the first. */
export function nearest(choices: { value: string }[], set?: string) {
  const distance = ({ value }: { value: string }) => Math.abs(Number(value) - Number(set || NaN)) || 0
  const values = [...choices].sort((one, other) => distance(one) - distance(other))
  return values[0]?.value ?? ''
}

/** The wheels' time in its form. */
export const written = (form: string, wheels: Wheel[]) =>
  unitsOf(form).reduce((text, unit, i) => text.replace(unit, wheels[i].value), form)
