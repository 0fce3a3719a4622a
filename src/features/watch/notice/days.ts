import dayjs from 'dayjs'

/** The days that a list of warnings can be asked for. */
export const selectableDays = () => ({
  minDate: dayjs().subtract(89, 'day').format('YYYY-MM-DD'),
  maxDate: dayjs().format('YYYY-MM-DD'),
})
