import dayjs from 'dayjs'
import { readDay } from '@/services/dates'

/** How a licence stands: a good one has no mark. One that ends today counts as expired. */
export function licenceMark(image: string | undefined, endTime: string | undefined, now = dayjs()) {
  if (!image || !endTime) return 'missing'
  const end = readDay(endTime)
  // "长期", say.
  if (!end) return undefined
  if (now.isAfter(end)) return 'expired'
  return now.add(90, 'day').isAfter(end) ? 'expiring' : undefined
}
