/*
 * Answers the message pages with lists, details and read marks for several kinds of warnings. A
 * list narrows the store's rows by period and by fields of the query and then pages them, while a
 * detail looks for one id among all rows, whatever their date. Read marks are written onto the
 * rows themselves, so they last only if the store hands out the same objects on the next call.
 */
import { byId, fits, paged, refuse, type Api, type Call } from '../api.ts'
import { isBetween } from '../days.ts'
import {
  aiAlarms,
  epidemicWarnings,
  iotWarnings,
  leftStoves,
  stockWarnings,
  strangersOf,
} from '../store/alarms.ts'

/**
 * The outer key is the asked categoryId, the inner keys are type ids. Whole-number keys are listed
 * in ascending order, not as written: 56 stands second in category 2 but comes out last.
 */
const deviceTypes: Record<string, Record<number, string>> = {
  1: { 5: '温湿度摄像机', 11: 'AI摄像头', 12: '热成像设备' },
  2: {
    29: '温湿度传感器',
    56: '温度传感器',
    41: '留样冰箱',
    42: '挡鼠板',
    46: '紫外线灯',
    47: '消毒柜',
    48: '离人监测仪',
    49: '水浸传感器',
  },
  3: { 31: '温湿度传感器', 32: '烟感' },
  4: { 61: '测温门禁' },
}

/** Marks one row read by its id, or all rows. */
const markRead = (rows: Record<string, unknown>[], idName: string, id?: string) => {
  // An empty id works like a missing one and marks every row. The row's id is turned into text
  // because the asked id is text.
  for (const row of rows) if (!id || String(row[idName]) === id) row.isRead = 1
}

export default function alarms(api: Api) {
  api.get('/device/type/type/firmId/typeId/status', ({ query }) =>
    Object.entries(deviceTypes[query.categoryId] ?? {}).map(([typeId, typeName]) => ({
      typeId: Number(typeId),
      typeName,
    })),
  )

  api.get('/videos/alarm/app', ({ world, query }) => {
    const asked = aiAlarms(world).filter(
      (alarm) =>
        isBetween(alarm.alarmTime, query.beginTime, query.endTime) &&
        fits(alarm, query, 'alarmType', 'deviceMold'),
    )
    return paged(asked, query)
  })
  api.get('/videos/alarm/app/info', ({ world, query }) => {
    return byId(aiAlarms(world), 'alarmCustomerId', query.alarmId) ?? refuse('报警记录不存在')
  })
  api.post('/home/page/ai/message/update/read', ({ world, query }) =>
    markRead(aiAlarms(world), 'alarmCustomerId', query.id),
  )
  api.post('/home/page/ai/message/batch/update/read', ({ world }) =>
    markRead(aiAlarms(world), 'alarmCustomerId'),
  )

  api.get('/videos/alarm/user/page', ({ world, query }) => {
    const asked = iotWarnings(world).filter(
      (warning) =>
        isBetween(warning.warnTime, query.beginTime, query.endTime) &&
        fits(warning, query, 'warnType', 'deviceType'),
    )
    return paged(asked, query)
  })
  // Looks only among the rows of leftStoves, so any other warning from the list above is refused
  // here.
  api.get('/videos/alarm/iot/user/warn/info', ({ world, query }) => {
    return byId(leftStoves(world), 'id', query.eventId) ?? refuse('报警记录不存在')
  })
  api.post('/home/page/iot/message/update/read', ({ world, query }) =>
    markRead(iotWarnings(world), 'id', query.id),
  )
  api.post('/home/page/iot/message/batch/update/read', ({ world }) => markRead(iotWarnings(world), 'id'))

  api.get('/videos/alarm/user/message/page', ({ world, query }) => {
    // This list can also be narrowed by isRead, unlike the two lists above.
    const asked = epidemicWarnings(world).filter(
      (warning) =>
        isBetween(warning.alarmTime, query.beginTime, query.endTime) &&
        fits(warning, query, 'alarmType', 'deviceMold', 'isRead'),
    )
    return paged(asked, query)
  })
  // Changes the rows although it is a GET; without an id it marks them all.
  api.get('/videos/alarm/batch/isRead/antie', ({ world }) => markRead(epidemicWarnings(world), 'id'))

  // The items are taken off each warning here, and the next handler serves them by the warning's
  // id.
  api.get('/business/vqk/warn/app/page', ({ world, query }) =>
    paged(
      stockWarnings(world)
        .filter(({ createTime }) => isBetween(createTime, query.beginTime, query.endTime))
        .map(({ items: _items, ...warning }) => warning),
      query,
    ),
  )
  // An unknown id gives an empty page, not a refusal as in the details.
  api.get('/business/vqk/warn/items', ({ world, query }: Call) =>
    paged(byId(stockWarnings(world), 'id', query.id)?.items ?? [], query),
  )

  api.get('/videos/alarm/stranger/alarm/detail', ({ world, query }) => {
    return byId(strangersOf(world), 'alarmPlatformId', query.id) ?? refuse('报警记录不存在')
  })
}
