/*
 * Manages a store's operation rooms and the readings reported from them. Rooms and reports are
 * separate lists joined by `operationRoomId`, and reports have to stay newest first, because
 * `latest` takes the first match. A room's readings and alarms are worked out from that report on
 * each request. A report, in turn, carries the room's name and type as they were when it was made,
 * so renaming a room leaves older reports as they are.
 */
import { byId, done, nextId, paged, refuse, type Api, type World } from '../api.ts'
import { dayOf, isBetween, stamp } from '../days.ts'
import {
  abnormal,
  isNormal,
  operationRoomsOf,
  roomReportsOf,
  roomTypes,
  thresholds,
  type OperationRoom,
  type Readings,
  type RoomReport,
} from '../store/operationRooms.ts'

/**
 * Undefined for a room that has had no report yet; callers must allow for that.
 */
const latest = (world: World, { operationRoomId }: OperationRoom) =>
  roomReportsOf(world).find((report) => report.operationRoomId === operationRoomId)

/** A room with its latest readings; what wasn't read is null. */
function describeRoom(world: World, room: OperationRoom) {
  const report = latest(world, room)
  // Without a report the empty object makes all readings null. The defaults replace only
  // undefined, so a reading of 0 stays 0.
  const { temp = null, humity = null, rat = null, moistureProof = null } = report?.readings ?? {}
  const { liuyangTemp = null, gas = null } = report?.readings ?? {}
  // Judges the readings as reported, before the nulls are filled in.
  const marks = abnormal(report?.readings ?? {})
  return {
    ...room,
    operationRoomTypeName: roomTypes[room.operationRoomTypeId],
    ...{ temp, humity, rat, moistureProof, liuyangTemp, gas },
    tempAlarm: marks.temp,
    humityAlarm: marks.humity,
    liuyangTempAlarm: marks.liuyangTemp,
    gasAlarm: marks.gas,
    updateTime: report?.createTime ?? '',
  }
}

/**
 * Labels for `submitItem`. The `Record` type demands one for each reading, so a new reading can't
 * be forgotten here.
 */
const items: Record<keyof Readings, string> = {
  temp: '温度',
  humity: '湿度',
  rat: '挡鼠板',
  moistureProof: '食材摆放',
  liuyangTemp: '冰箱温度',
  gas: '燃气浓度',
}

/** A report as the lists show it: its readings have other names there, and are texts. */
function describeReport({ readings, operationRoomId: _room, ...report }: RoomReport) {
  const { temp, humity, liuyangTemp, gas, rat, moistureProof } = readings
  // Keeps undefined as it is, so that a missing reading drops out of the JSON instead of arriving
  // as the text "undefined". A reading of 0 becomes "0".
  const text = (value?: number | string) => (value === undefined ? undefined : String(value))
  // `recordStatus` isn't stored but derived here from the readings: 1 if they are normal,
  // otherwise 0. `submitItem` names just the readings that the report has, so one with `temp` and
  // `gas` gives 温度、燃气浓度.
  return {
    ...report,
    temperature: text(temp),
    humidity: text(humity),
    liuyangTemper: text(liuyangTemp),
    gas: text(gas),
    rat,
    moistureProof,
    operationRoomConfig: JSON.stringify(thresholds),
    recordStatus: isNormal(readings) ? 1 : 0,
    submitItem: Object.keys(readings)
      .map((name) => items[name as keyof Readings])
      .join('、'),
  }
}

const roomOf = (world: World, id: unknown) =>
  byId(operationRoomsOf(world), 'operationRoomId', id) ?? refuse('操作间不存在或已被删除')

function checkName(world: World, name: unknown, own?: OperationRoom) {
  if (!name) refuse('请输入操作间名称')
  // `own` is the room being changed, which may keep its name. When a room is added, `own` is
  // undefined and the name is compared with every room.
  if (operationRoomsOf(world).some((room) => room !== own && room.operationRoomName === name))
    refuse('操作间名称已存在')
}

export default function operationRooms(api: Api) {
  api.get('/operation/room/list', ({ world }) =>
    operationRoomsOf(world).map((room) => describeRoom(world, room)),
  )
  api.get('/operation/room/info', ({ world, query }) => {
    const room = roomOf(world, query.operationRoomId)
    const today = dayOf(new Date())
    // How many reports the room has had today. `createTime` is text that starts with the day, so
    // comparing the beginning is enough.
    const count = roomReportsOf(world).filter(
      (report) => report.operationRoomId === room.operationRoomId && report.createTime.startsWith(today),
    ).length
    return { ...describeRoom(world, room), count }
  })
  api.post('/operation/room/add', ({ world, body }) => {
    checkName(world, body.operationRoomName)
    // The type must be a key of `roomTypes`, as `describeRoom` looks up its name there. The
    // request calls it `operationRoomType`, the room `operationRoomTypeId`.
    if (!roomTypes[body.operationRoomType]) refuse('请选择操作间类型')
    const rooms = operationRoomsOf(world)
    rooms.push({
      operationRoomId: nextId(world, rooms, 'operationRoomId'),
      operationRoomName: body.operationRoomName,
      operationRoomTypeId: Number(body.operationRoomType),
      sceneSpaceId: body.sceneSpaceId,
    })
    return done('新增成功')
  })
  api.post('/operation/room/update', ({ world, body }) => {
    const rooms = operationRoomsOf(world)
    const room = roomOf(world, body.operationRoomId)
    // Deleting shares this route and is told by `delFlag` 2. It comes before the check of the
    // name, so a deletion needs no valid name. The room's reports stay in their list.
    if (Number(body.delFlag) === 2) {
      rooms.splice(rooms.indexOf(room), 1)
      return done('删除成功')
    }
    checkName(world, body.operationRoomName, room)
    // The app sends the whole room. Its readings go into the latest report.
    const report = latest(world, room)
    // Only readings that the latest report already has are overwritten: if it holds `temp` and
    // `humity`, a `gas` in the request is ignored. Without a report there are no names to go
    // through, which is why `report!` holds inside the loop.
    for (const name of Object.keys(report?.readings ?? {}) as (keyof Readings)[])
      if (body[name] !== undefined) report!.readings[name] = body[name]
    room.operationRoomName = body.operationRoomName
    room.sceneSpaceId = body.sceneSpaceId
    return done('修改成功')
  })

  api.get('/record/escalation/page', ({ world, query }) => {
    // `recordStatus` exists only after `describeReport`, so that filter has to follow the mapping.
    // It is compared as text, and "0" isn't empty, so asking for abnormal reports works.
    const { operationRoomName = '', beginTime, endTime, recordStatus } = query
    const found = roomReportsOf(world)
      .filter(
        (report) =>
          report.operationRoomName.includes(operationRoomName) &&
          isBetween(report.createTime, beginTime, endTime),
      )
      .map(describeReport)
      .filter((report) => !recordStatus || String(report.recordStatus) === recordStatus)
    return paged(found, query)
  })
  api.post('/record/escalation/add', ({ world, body }) => {
    const room = roomOf(world, body.operationRoomId)
    const reports = roomReportsOf(world)
    // Adding at the front makes this the room's latest report at once. `info` is JSON text;
    // without it the report has no readings.
    reports.unshift({
      recordId: nextId(world, reports, 'recordId'),
      operationRoomId: room.operationRoomId,
      operationRoomName: room.operationRoomName,
      operationRoomTypeId: room.operationRoomTypeId,
      createTime: stamp(new Date()),
      readings: JSON.parse(body.info || '{}'),
      picture: body.picture ?? '',
    })
    return done('上报成功')
  })
}
