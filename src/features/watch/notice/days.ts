import { lastDays } from '@/services/dates'

/** The days that a list of warnings can be asked for. */
export function selectableDays() {
  const { startDate: minDate, endDate: maxDate } = lastDays(90)
  return { minDate, maxDate }
}
