import dayjs from 'dayjs'
import type { DateRange } from '@/ui/TimeRangeSelect.vue'

/** The range that the lists of warnings begin with: today and the six days before. */
export const lastWeek = (form = 'YYYY.MM.DD'): DateRange => ({
  startDate: dayjs().subtract(6, 'day').format(form),
  endDate: dayjs().format(form),
})

/** The days that a list of warnings can be asked for. */
export const selectableDays = () => ({
  minDate: dayjs().subtract(89, 'day').format('YYYY-MM-DD'),
  maxDate: dayjs().format('YYYY-MM-DD'),
})
