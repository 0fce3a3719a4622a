import dayjs from 'dayjs'

/** A date and time from the back end in another form; nothing for nothing. */
export function timeformat(value: string | number | null | undefined, pattern = 'YYYY-MM-DD hh:mm:ss') {
  const time = dayjs(value || null)
  return time.isValid() ? time.format(pattern) : ''
}

/** A day that the back end writes with dots, dashes, slashes or "年月日", as a day of this place. */
export function readDay(text: string | null | undefined) {
  const parts = text
    ?.match(/^(\d{4})[年./-](\d{1,2})[月./-](\d{1,2})/)
    ?.slice(1)
    .map(Number)
  return parts && dayjs(new Date(parts[0], parts[1] - 1, parts[2]))
}

/** The same in another form; nothing for nothing. */
export const writeDay = (text: string | null | undefined, pattern = 'YYYY-MM-DD') =>
  readDay(text)?.format(pattern) ?? ''
