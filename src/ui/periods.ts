import dayjs from 'dayjs'

/** A period as statistics ask for it. */
export interface Period {
  /** 1 today, 2 yesterday, 3 seven days, 4 thirty days, 5 any other. */
  dateType: number
  /** "YYYY.MM.DD" */
  startDate: string
  endDate: string
}

export const periods = ['今天', '昨天', '7天', '30天', '自定义'].map((text, i) => ({ text, value: i + 1 }))

/** The first and the last day of the quick periods, as days before today. */
const spans: Record<number, [first: number, last: number]> = { 1: [0, 0], 2: [1, 1], 3: [6, 0], 4: [29, 0] }

export function periodOf(dateType: number): Period {
  const [startDate, endDate] = spans[dateType].map((days) =>
    dayjs().subtract(days, 'day').format('YYYY.MM.DD'),
  )
  return { dateType, startDate, endDate }
}
