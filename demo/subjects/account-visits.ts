import type { Api } from '../api.ts'
import { dayOf, daysAgo, stamp } from '../days.ts'

/** A supervisor's visits to stores: some on most days of the last two months, none that is still to come. */
const visits = () =>
  Array.from({ length: 60 }, (_, days) => days)
    .filter((days) => days % 7 !== 3 && days % 7 !== 4)
    .flatMap((days) =>
      ['滨江第一中学食堂', '江南实验小学食堂'].slice(0, 1 + (days % 2)).map((shopName, i) => ({
        date: dayOf(daysAgo(days)),
        shopName,
        checkType: ((days + i) % 3) + 1,
        gradeStartTime: `${dayOf(daysAgo(days))} ${i ? '14:05' : '09:12'}:00`,
        gradeStartAddress: `杭州市滨江区江南大道${118 + i * 118}号`,
        signImg: days % 5 ? `/demo/room/${shopName}.svg` : null,
        gradeEndTime: `${dayOf(daysAgo(days))} ${i ? '15:40' : '10:36'}:00`,
        gradeEndAddress: `杭州市滨江区江南大道${118 + i * 118}号`,
      })),
    )
    .filter(({ gradeEndTime }) => gradeEndTime < stamp(new Date()))

const padded = (date: string) =>
  date
    .split('-')
    .map((part) => part.padStart(2, '0'))
    .join('-')

/** The signed-in user's own attendance. */
export default function ownVisits(api: Api) {
  const ofMonth = (yearMonth: string) => visits().filter(({ date }) => date.startsWith(padded(yearMonth)))

  api.get('/business/work/attendance/calendar', ({ query }) =>
    [...new Set(ofMonth(query.yearMonth).map(({ date }) => date))].map((date) => ({ date })),
  )
  api.get('/business/work/attendance/detail', ({ query }) =>
    visits().filter(({ date }) => date === padded(query.date)),
  )
  api.get('/business/work/attendance/month', ({ query }) =>
    [1, 2, 3].map((checkType) => ({
      checkType,
      num: ofMonth(query.yearMonth).filter((visit) => visit.checkType === checkType).length,
    })),
  )
}
