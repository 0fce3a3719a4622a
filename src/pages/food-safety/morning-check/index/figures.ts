import { morningStatistics } from '@/features/people/checks/api'
import { chosenShop } from '@/services/shop'

/** A day's figures of one health check. The back end takes the query of the day's list, and the day once more. */
export const readFigures = (day: string, checkModel: number) =>
  morningStatistics({
    current: 1,
    size: 10,
    shopId: chosenShop().shopId,
    beginTime: day,
    endTime: day,
    checkModel,
    isHealth: 1,
    date: day,
  })
