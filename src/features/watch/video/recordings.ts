import dayjs from 'dayjs'

/** A stretch of a day, in hours after midnight. */
export interface Stretch {
  from: number
  to: number
}

interface RecordedTime {
  startTime: string
  endTime: string
}

/** What a camera has recorded of a day, as "YYYY-MM-DD". Recordings may begin before it and go on after it. */
export function stretchesOf(recorded: RecordedTime[], day: string): Stretch[] {
  const hoursOf = (time: string) => Math.min(Math.max(dayjs(time).diff(day, 'hour', true), 0), 24)
  return recorded.map(({ startTime, endTime }) => ({ from: hoursOf(startTime), to: hoursOf(endTime) }))
}

const two = (value: number) => String(value).padStart(2, '0')

/** The time of day so many seconds after midnight; the last one for midnight itself. */
export function timeOfDay(seconds: number) {
  const whole = Math.max(0, Math.min(Math.floor(seconds), 24 * 3600 - 1))
  return [whole / 3600, (whole / 60) % 60, whole % 60].map((part) => two(Math.floor(part))).join(':')
}

/**
 * What is played of a day from this time on: the rest of it, today until now. A time that today hasn't seen yet is that
 * of another day, and all of today is played.
 */
export function recordingWindow(day: string, time = '00:00:00') {
  const now = dayjs().format('YYYY-MM-DD HH:mm:ss')
  const stopTime = now.startsWith(day) ? now : `${day} 23:59:59`
  const startTime = `${day} ${time}`
  return { startTime: startTime > stopTime ? `${day} 00:00:00` : startTime, stopTime }
}
