import { byId, done, fits, nextId, overwrite, paged, refuse, type Api, type World } from '../api.ts'
import { dayOf, daysAgo, isBetween } from '../days.ts'
import { staffOf, workersOf } from '../store/staff.ts'

interface Facility {
  id: number
  shopId: number
  deviceNo: string
  deviceName: string
  useDept: string
  liableUser: number
  maintainContent: string
  state: string
}

interface Maintenance {
  id: number
  shopId: number
  /** The facility's number. */
  deviceMaintainId: string
  maintainTime: string
  registerUser: number
  isMaintain: string
  remark: string
}

/** Name, department, and how it is maintained. */
const register = [
  ['油烟净化器', '厨务部', '每周清洗滤网；\n每季度请专业公司清洗烟道，并留存记录'],
  ['双门蒸饭柜', '厨务部', '每天擦净内胆并排水，每月除垢一次'],
  ['留样冰箱', '厨务部', '每天核对温度，每两周除霜并消毒'],
  ['和面机', '面点间', '用后拆洗搅拌钩，每月给轴承加油'],
  ['揭盖式洗碗机', '洗消间', '每天清理滤渣篮，每周检查喷臂和温度'],
  ['热风循环消毒柜', '洗消间', '每周校对温度，每月检查门封条'],
  ['切菜机', '厨务部', '用后断电清洗，每周检查刀片和防护罩'],
  ['燃气报警器', '厨务部', '每月按测试键检查一次，每年送检'],
  ['冷藏库机组', '仓库', '每月清洗冷凝器，每季度检查制冷剂'],
  ['货梯', '仓库', '每半个月由维保单位检查，每年年检'],
  ['紫外线灯', '备餐间', '每周用酒精擦拭灯管，累计使用1000小时后更换'],
  ['电热开水器', '前厅', '每周排污，每季度除垢'],
]
/** The places of those that wait for repair, and of one that is no longer used. */
const broken = [4, 8]
const stopped = 6

const facilitiesOf = (world: World) =>
  world.store.keep('facilities', (): Facility[] => {
    const workers = workersOf(world)
    const liableFor = (dept: string) => workers.find(({ deptName }) => deptName === dept) ?? workers[0]
    return register.map(([deviceName, useDept, maintainContent], i) => ({
      id: world.id(901 + i),
      shopId: world.shopId,
      deviceNo: `${'ABCDEFGH'[world.shopId % 8]}${String(i + 1).padStart(3, '0')}`,
      deviceName,
      useDept,
      liableUser: liableFor(useDept).staffId,
      maintainContent,
      state: i === stopped ? '0' : '1',
    }))
  })

const recordsOf = (world: World) =>
  world.store.keep('facility maintenance', (): Maintenance[] =>
    facilitiesOf(world).flatMap(({ deviceNo, liableUser }, i) =>
      // The newest one hasn't been maintained yet.
      Array.from({ length: i === register.length - 1 ? 0 : 4 }, (_, round) => ({
        id: world.id(1001 + i * 4 + round),
        shopId: world.shopId,
        deviceMaintainId: deviceNo,
        maintainTime: dayOf(daysAgo((i % 3) + round * 3)),
        registerUser: liableUser,
        isMaintain: !round && broken.includes(i) ? '1' : '0',
        remark: round ? '' : broken.includes(i) ? '有异响，已报修' : '运行正常',
      })),
    ),
  )

/** The newest first. */
const recordsFor = (world: World, deviceNo: string) =>
  recordsOf(world)
    .filter(({ deviceMaintainId }) => deviceMaintainId === deviceNo)
    .sort((a, b) => b.maintainTime.localeCompare(a.maintainTime) || b.id - a.id)

const staffName = (world: World, id: unknown) => byId(staffOf(world), 'staffId', id)?.staffName

/** A facility with its state, which is that of its latest maintenance. */
function asServed(world: World, facility: Facility) {
  const { isMaintain, maintainTime, remark } = recordsFor(world, facility.deviceNo)[0] ?? {}
  const liableUserName = staffName(world, facility.liableUser)
  return { ...facility, liableUserName, isMaintain, maintainTime, remark }
}

function settle(world: World, facility: Facility, body: Facility) {
  if (!body.deviceName) refuse('请输入设备名称')
  const others = facilitiesOf(world).filter(({ id }) => id !== facility.id)
  if (others.some(({ deviceNo }) => deviceNo === body.deviceNo)) refuse('设施设备编号已存在')
  if (!staffName(world, body.liableUser)) refuse('责任人不存在')
  overwrite(facility, body, 'deviceNo', 'deviceName', 'useDept', 'maintainContent', 'state')
  facility.liableUser = Number(body.liableUser)
}

function fill(world: World, record: Maintenance, body: Maintenance) {
  if (!body.maintainTime || body.maintainTime > dayOf(new Date())) refuse('输入时间不能超过今天的时间')
  if (!staffName(world, body.registerUser)) refuse('登记人不存在')
  overwrite(record, body, 'maintainTime', 'isMaintain', 'remark')
  record.registerUser = Number(body.registerUser)
}

export default function facilities(api: Api) {
  api.get('/business/staff/activate/list', ({ world }) =>
    workersOf(world).map(({ staffId, staffName }) => ({ staffId, staffName })),
  )

  const find = (world: World, id: unknown) =>
    byId(facilitiesOf(world), 'id', id) ?? refuse('该设施设备已被删除')

  api.get('/device/maintain/page', ({ world, query }) =>
    paged(
      facilitiesOf(world)
        .map((facility) => asServed(world, facility))
        .filter((row) => fits(row, query, 'isMaintain') && row.deviceName.includes(query.deviceName ?? '')),
      query,
    ),
  )
  api.get('/device/maintain/info', ({ world, query }) => asServed(world, find(world, query.id)))
  api.post('/device/maintain/add', ({ world, body }) => {
    const facility = { id: nextId(world, facilitiesOf(world)), shopId: world.shopId } as Facility
    settle(world, facility, body)
    facilitiesOf(world).unshift(facility)
    return done('添加成功')
  })
  api.put('/device/maintain/update', ({ world, body }) => {
    const facility = find(world, body.id)
    const records = recordsFor(world, facility.deviceNo)
    settle(world, facility, body)
    // Its records follow a changed number.
    for (const record of records) record.deviceMaintainId = facility.deviceNo
    return done('修改成功')
  })

  const findRecord = (world: World, id: unknown) =>
    byId(recordsOf(world), 'id', id) ?? refuse('该维保记录已被删除')

  const withName = (world: World, record: Maintenance) => ({
    ...record,
    registerUserName: staffName(world, record.registerUser),
  })
  api.get('/device/maintain/detail/page', ({ world, query }) =>
    paged(
      recordsFor(world, query.deviceMaintainId)
        .filter(({ maintainTime }) => isBetween(maintainTime, query.startTime, query.endTime))
        .map((record) => withName(world, record)),
      query,
    ),
  )
  api.get('/device/maintain/detail/info', ({ world, query }) => {
    const record = byId(recordsOf(world), 'id', query.id)
    return record && withName(world, record)
  })
  api.post('/device/maintain/detail/add', ({ world, body }) => {
    const facility =
      byId(facilitiesOf(world), 'deviceNo', body.deviceMaintainId) ?? refuse('该设施设备已被删除')
    if (facility.state === '0') refuse('该设施设备已停用')
    const { deviceNo: deviceMaintainId } = facility
    const record = {
      id: nextId(world, recordsOf(world)),
      shopId: world.shopId,
      deviceMaintainId,
    } as Maintenance
    fill(world, record, body)
    recordsOf(world).push(record)
    return done('添加成功')
  })
  api.put('/device/maintain/detail/update', ({ world, body }) => {
    fill(world, findRecord(world, body.id), body)
    return done('修改成功')
  })
  api.get('/device/maintain/detail/delete', ({ world, query }) => {
    const records = recordsOf(world)
    records.splice(records.indexOf(findRecord(world, query.ids)), 1)
    return done('删除成功')
  })
}
