import dayjs from 'dayjs'

/** A date and time from the back end in another form; nothing for nothing. */
export function timeformat(value: string | number | null | undefined, pattern = 'YYYY-MM-DD hh:mm:ss') {
  const time = dayjs(value || null)
  return time.isValid() ? time.format(pattern) : ''
}
