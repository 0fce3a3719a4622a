import dayjs from 'dayjs'

/** The day in parts of two hours, by which an AI camera's temperatures are looked at. */
export const slots = Array.from({ length: 12 }, (_, value) => {
  const [begin, end] = [value * 2, value * 2 + 2].map((hour) => `${String(hour).padStart(2, '0')}:00`)
  return { value, text: `${begin}~${end}` }
})

/** The part that a time belongs to; a full hour to the part that it ends. */
export const slotAt = (time: Date) =>
  Math.max(0, Math.ceil((time.getHours() * 60 + time.getMinutes()) / 120) - 1)

/** When a part of today begins and ends; without one, today itself. */
export function timesOf(slot?: number) {
  const begin = dayjs()
    .startOf('day')
    .add((slot ?? 0) * 2, 'hour')
  const end = begin.add(slot === undefined ? 24 : 2, 'hour')
  return { beginTime: begin.format('YYYY-MM-DD HH:mm'), endTime: end.format('YYYY-MM-DD HH:mm') }
}
