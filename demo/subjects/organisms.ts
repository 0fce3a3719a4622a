/*
 * Lists the pests that cameras have reported and lets a user record how one was dealt with. The
 * records are derived from the store's AI alarms and then kept, so handling one changes the kept
 * record and not the alarm. An alarm's `alarmCustomerId` is called `alarmPlatformId` here, and
 * requests send it as `recordId`.
 */
import { byId, done, fits, paged, refuse, type Api, type World } from '../api.ts'
import { daysAgo, isBetween, stamp, timeOf } from '../days.ts'
import { aiAlarms, PESTS } from '../store/alarms.ts'
import { shopOf } from '../store/shops.ts'
import { nameOf } from '../store/staff.ts'

/** The rats and the like among what cameras have seen. Most of those of earlier days have been handled. */
const organismsOf = (world: World) =>
  world.store.keep('organisms', () =>
    aiAlarms(world)
      .filter(({ alarmType }) => alarmType === PESTS)
      .map(({ alarmCustomerId, deviceName, deviceSn, alarmTime, capturePicture, captureVideo }, i) => {
        const seen = timeOf(alarmTime)
        // Records 0, 4, 8 and so on stay open even if they are old, so there is something left to
        // handle.
        const isHandled = seen < daysAgo(0) && i % 4 > 0
        // The handling is dated 6 hours after the sighting, but never in the future: for something
        // seen at 22:00 that is 04:00, or 01:00 if it is only 01:00 now.
        return {
          ...{ alarmPlatformId: alarmCustomerId, channelName: deviceName, deviceName, deviceSn },
          ...{ shopName: shopOf(world).shopName, alarmTime, capturePicture, captureVideo },
          handleStatus: Number(isHandled),
          handleBy: isHandled ? nameOf(world, '陈慧') : undefined,
          handleTime: isHandled
            ? stamp(new Date(Math.min(seen.getTime() + 6 * 3_600_000, Date.now())))
            : undefined,
          handleRemark: isHandled ? '已投放粘鼠板，并封堵墙角缝隙' : undefined,
        }
      }),
  )

export default function organisms(api: Api) {
  // Open records have no `handleTime`, so the filter by handling time gets an empty text for them.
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
    // A record can be handled once only; a second attempt must not overwrite who did it and when.
    if (organism.handleStatus) refuse('该记录已被处理')
    // 100 characters still pass, 101 don't.
    if (!body.handleRemark || body.handleRemark.length > 100) refuse('请输入100个字符以内的处理原因')
    // Changes the kept object in place, so the list and the detail show the result from then on.
    Object.assign(organism, {
      handleStatus: 1,
      handleBy: account.nickName,
      handleTime: stamp(new Date()),
      handleRemark: body.handleRemark,
    })
    return done('处理成功')
  })
}
