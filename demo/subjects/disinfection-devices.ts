/*
 * Reports how well lamps and cabinets disinfected, from the runs that the devices recorded
 * themselves. Every endpoint first narrows the runs through told, by device kind, time and result,
 * and then shapes them as a page of rows, as shares for a pie or as averages. The pages read their
 * filters from the query, the pies and the detail from the body.
 */
import { paged, type Api, type World } from '../api.ts'
import { isBetween } from '../days.ts'
import {
  BY_LAMP,
  disinfectionsOf,
  IN_CABINET,
  isStandard,
  type Disinfection,
} from '../store/disinfections.ts'
import { shopOf } from '../store/shops.ts'

type Query = Record<string, string>

/**
 * Runs that people report by hand are stored with mode 2, so this value keeps them out of the
 * figures.
 */
const BY_DEVICE = 1

/**
 * Rounds to one decimal, so 1, 2 and 2 give 1.7. No values give 0 instead of a division by zero.
 */
const average = (values: number[]) =>
  values.length ? Number((values.reduce((sum, value) => sum + value, 0) / values.length).toFixed(1)) : 0

export default function disinfectionDevices(api: Api) {
  /** The reports of one kind of device that a query asks for. */
  const told = (world: World, query: Query, type: number) =>
    disinfectionsOf(world).filter(
      (run) =>
        run.disinfectType === type &&
        run.recordMode === BY_DEVICE &&
        isBetween(run.eventTime, query.beginTime, query.endTime) &&
        (!query.isStandard || String(isStandard(run)) === query.isStandard),
    )
  // Both names are returned even when a count is 0, so the pie has the same two parts each time.
  const shares = (runs: Disinfection[]) =>
    [true, false].map((met) => ({
      name: met ? '达标' : '不达标',
      value: runs.filter((run) => isStandard(run) === met).length,
    }))
  const rowOf = (world: World, run: Disinfection) => ({
    shopName: shopOf(world).shopName,
    result: isStandard(run) ? '达标' : '不达标',
  })

  api.get('/videos/disinfect/pantry/page', ({ world, query }) => {
    // The first eleven characters of the event time are the date and a space; cutting them off
    // leaves the time of day.
    const rows = told(world, query, BY_LAMP).map((run) => ({
      ...rowOf(world, run),
      cost: run.continueTime,
      warnTime: run.updateTime,
      begin: run.eventTime.slice(11),
    }))
    return paged(rows, query)
  })
  api.post('/videos/disinfect/pantry/pie', ({ world, body }) => shares(told(world, body, BY_LAMP)))

  api.get('/videos/disinfect/buffet/page', ({ world, query }) => {
    const rows = told(world, query, IN_CABINET).map((run) => ({
      ...rowOf(world, run),
      roomNo: run.roomNo,
      fcurTemp: run.curTemp,
      ftimeCost: run.continueTime,
      createTime: run.updateTime,
    }))
    return paged(rows, query)
  })
  api.post('/videos/disinfect/buffet/pie', ({ world, body }) => shares(told(world, body, IN_CABINET)))
  api.post('/videos/disinfect/buffet/detail', ({ world, body }) => {
    const runs = told(world, body, IN_CABINET)
    // Cabinets are told apart by room number. Seven runs in three rooms give an avgNum of 2.3.
    const devices = new Set(runs.map(({ roomNo }) => roomNo)).size
    return {
      devices,
      avgTemperature: average(runs.map(({ curTemp }) => Number(curTemp))),
      avgNum: devices ? Number((runs.length / devices).toFixed(1)) : 0,
      avgTime: average(runs.map(({ continueTime }) => continueTime)),
    }
  })
}
