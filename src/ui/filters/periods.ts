import { lastDays } from '@/services/dates'

/** A period as statistics ask for it. */
export interface Period {
  /** 1 today, 2 yesterday, 3 seven days, 4 thirty days, 5 any other. */
  dateType: number
  /** "YYYY.MM.DD" */
  startDate: string
  endDate: string
}

export const periods = ['今天', '昨天', '7天', '30天', '自定义'].map((text, i) => ({ text, value: i + 1 }))

/** One of the quick periods. */
export function periodOf(dateType: number): Period {
  if (dateType === 2) {
    const yesterday = lastDays(2).startDate
    return { dateType, startDate: yesterday, endDate: yesterday }
  }
  return { dateType, ...lastDays({ 1: 1, 3: 7, 4: 30 }[dateType]!) }
}

/** Its first and last day in words; a single one stands alone. */
export const daysOf = ({ startDate, endDate }: Omit<Period, 'dateType'>, joint = ' ~ ') =>
  startDate === endDate ? endDate : startDate + joint + endDate

/** The period in the fields of a query for statistics. */
export const periodQuery = ({ startDate, endDate, dateType }: Period) => ({
  beginTime: startDate,
  endTime: endDate,
  dateType,
})
