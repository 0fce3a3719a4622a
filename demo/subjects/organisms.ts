import { byId, done, fits, paged, refuse, type Api, type World } from '../api.ts'
import { daysAgo, isBetween, stamp } from '../days.ts'
import { shopOf } from '../store/shops.ts'
import { nameOf } from '../store/staff.ts'

const channels = [
  { channelName: '洗消间夜视通道', deviceName: '洗消间夜视摄像头', deviceSn: 'DS-20339', room: '洗消间' },
  { channelName: '干货库货架', deviceName: '干货库摄像头', deviceSn: 'DS-20343', room: '干货库' },
  { channelName: '后门卸货区', deviceName: '后门摄像头', deviceSn: 'DS-20344', room: '后门' },
]

/** What cameras have seen: a dozen today, the others on the days before, where most have been handled. */
const organismsOf = (world: World) =>
  world.store.keep('organisms', () => {
    const midnight = daysAgo(0).getTime()
    return Array.from({ length: 26 }, (_, i) => {
      const { room, ...channel } = channels[(i + world.shopId - 1) % 3]
      const today = i < 12
      const seen = today
        ? new Date(Date.now() - ((Date.now() - midnight) * (i + 0.5)) / 12)
        : daysAgo(i - 11, 2, 7 * (i % 8))
      const isHandled = !today && i % 4 > 0
      return {
        ...channel,
        alarmPlatformId: world.id(8801 + i),
        shopName: shopOf(world).shopName,
        alarmTime: stamp(seen),
        capturePicture: `/demo/room/${room}.svg`,
        captureVideo: i % 3 ? '' : `/demo/video/${room}.mp4`,
        handleStatus: Number(isHandled),
        handleBy: isHandled ? nameOf(world, '陈慧') : undefined,
        handleTime: isHandled ? stamp(new Date(seen.getTime() + 6 * 3_600_000)) : undefined,
        handleRemark: isHandled ? '已投放粘鼠板，并封堵墙角缝隙' : undefined,
      }
    })
  })

export default function organisms(api: Api) {
  api.get('/organism/risk/record/page', ({ world, query }) =>
    paged(
      organismsOf(world).filter(
        (organism) =>
          fits(organism, query, 'handleStatus') &&
          organism.channelName.includes(query.channelName ?? '') &&
          isBetween(organism.alarmTime, query.beginTime, query.endTime) &&
          isBetween(organism.handleTime ?? '', query.handleBeginTime, query.handleEndTime),
      ),
      query,
    ),
  )
  api.get('/organism/risk/record/detail', ({ world, query }) => {
    return byId(organismsOf(world), 'alarmPlatformId', query.recordId) ?? refuse('检测记录不存在')
  })
  api.post('/organism/risk/record/handle', ({ world, account, body }) => {
    const organism = byId(organismsOf(world), 'alarmPlatformId', body.recordId) ?? refuse('检测记录不存在')
    if (organism.handleStatus) refuse('该记录已被处理')
    if (!body.handleRemark || body.handleRemark.length > 100) refuse('请输入100个字符以内的处理原因')
    Object.assign(organism, {
      handleStatus: 1,
      handleBy: account.nickName,
      handleTime: stamp(new Date()),
      handleRemark: body.handleRemark,
    })
    return done('处理成功')
  })
}
