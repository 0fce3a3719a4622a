/*
 * Answers requests about the stores' cameras from the points and devices that the world holds. The
 * store list sums up each point's channels, a playback request turns a device into a video path,
 * and the request by time makes up the recorded stretches of one day. Starting ptz is only checked
 * and changes nothing. What can't be met ends in refuse.
 */
import dayjs from 'dayjs'
import { paged, refuse, type Api, type World } from '../api.ts'
import { codeOf, pointsOf } from '../store/cameras.ts'
import { devicesOf } from '../store/rooms.ts'
import { shopsOf, type Shop } from '../store/shops.ts'

/** For this store the back end sends the number of points, but not the points. */
const UNTOLD = 7

function summaryOf(world: World, { shopId, shopName }: Shop) {
  const points = pointsOf(world.at(shopId))
  return {
    shopId,
    shopName,
    pointCnt: points.length,
    points:
      shopId === UNTOLD || !points.length
        ? undefined
        : points.map(({ pointName, channels }) => {
            // Number() treats a status held as text like one held as a number. Whatever isn't 1
            // counts as not online, so both counts add up to channelCnt.
            const onlineNum = channels.filter(({ channelStatus }) => Number(channelStatus) === 1).length
            return {
              ...{ pointName, channelCnt: channels.length },
              ...{ onlineNum, unOnlineNum: channels.length - onlineNum },
            }
          }),
  }
}

/** The stores' cameras: what they see now, and what they have recorded. */
export default function video(api: Api) {
  api.get('/videos/shop/device/video/page', ({ world, query }) =>
    paged(
      shopsOf(world)
        .map((shop) => summaryOf(world, shop))
        .filter(({ pointCnt }) => pointCnt || query.getAll === '1'),
      query,
    ),
  )
  api.get('/videos/shop/device/point/page', ({ world, query }) => paged(pointsOf(world), query))
  api.get('/videos/shop/device/get/video/url', ({ world, query }) => {
    const { deviceSerial, quality, type, startTime, stopTime } = query
    // Type 1 needs no times. Otherwise a missing time makes the comparison false, so the negated
    // test refuses it too, just like equal times.
    if (type !== '1' && !(startTime < stopTime)) refuse('该时间段没有录像')
    const camera =
      shopsOf(world)
        .flatMap(({ shopId }) => devicesOf(world.at(shopId)))
        .find(({ deviceId }) => deviceId === deviceSerial) ?? refuse('设备不存在')
    return { url: `/files/demo/live/${codeOf(camera)}.mp4?quality=${quality}` }
  })
  // What was recorded last isn't in the cloud yet; a camera that is new has recorded nothing.
  api.get('/videos/shop/device/get/file/info/by/time', ({ query }) => {
    if (query.deviceSerial.startsWith('WK')) return null
    const day = dayjs(query.startTime ? Number(query.startTime) : undefined).startOf('day')
    const stretches = [
      [0, 6.6],
      [7.25, 11.5],
      [11.75, 24],
    ].slice(0, query.recType === '1' ? 2 : 3)
    const write = (hours: number) => day.add(hours * 60, 'minute').format('YYYY-MM-DD HH:mm:ss')
    // Hours since the day began. At 09:00 today it is 9: the first stretch stays whole (00:00 to
    // 06:36), the second is cut to 07:15 to 09:00, the third is dropped. A day still to come gives
    // a negative number and an empty list.
    const now = dayjs().diff(day, 'hour', true)
    return stretches
      .filter(([from]) => from < now)
      .map(([from, to]) => ({ startTime: write(from), endTime: write(Math.min(to, now)) }))
  })
  api.post('/videos/shop/device/action/ptz/start', ({ world, body }) => {
    const channel = pointsOf(world)
      .flatMap(({ channels }) => channels)
      .find(({ channelId }) => String(channelId) === String(body.channelId))
    if (!channel) refuse('设备不存在')
    if (Number(channel.channelStatus) !== 1) refuse('设备不在线')
  })
}
