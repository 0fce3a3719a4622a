import type { Api, Call, World } from '../api.ts'
import { figures, openWarnings } from '../figures.ts'
import { pictures } from '../pictures.ts'
import { drawShield } from '../shields.ts'
import { gradeOf } from '../store/deviceEvents.ts'
import { devicesOf, roomsOf } from '../store/rooms.ts'
import { hasReported } from './daily-control.ts'

/** Three kinds of stores: little to do, some warnings, serious risks. */
const kindOf = (shopId: string) => (Number(shopId) - 1) % 3

type ByKind = [calm: unknown, warned: unknown, serious: unknown]

/** Answers that aren't made from records: one for each kind of store. */
const answers: Record<string, ByKind> = {
  // Risks.
  '/home/page/high/temperature/warn/message': [0, 1, 2],
}

/** Each room with its devices and what they warn of. */
const scenesOf = ({ world }: Call) =>
  roomsOf(world).map(({ shopSceneId, sceneName }) => {
    const devices = devicesOf(world).filter((device) => device.shopSceneId === shopSceneId)
    const warnings = openWarnings(world).filter(({ deviceName }) =>
      devices.some((device) => device.deviceName === deviceName),
    )
    const rate = (part: unknown[]) => Math.round((part.length / devices.length) * 100)
    return {
      sceneId: shopSceneId,
      sceneName,
      typeName: devices[0].typeName,
      deviceType: devices[0].deviceType,
      deviceCount: devices.length,
      deviceTypeCount: new Set(devices.map(({ deviceType }) => deviceType)).size,
      alarmTotal: warnings.length,
      grades: warnings.map(({ event, warnTypeName }) => gradeOf(event ?? warnTypeName)),
      eventTypeCount: new Set(warnings.map(({ warnType }) => warnType)).size,
      deviceUnOnlineRate: rate(devices.filter(({ deviceStatus }) => !deviceStatus)),
      deviceAlarmRate: rate(warnings),
    }
  })

/** Reminds a store of the report that it owes today, until somebody has read it. */
function dailyMessage(world: World, shopId: string) {
  const shopMessageId = 7000 + Number(shopId)
  if (hasReported(world) || readMessages(world).has(String(shopMessageId))) return null
  return {
    shopMessageId,
    messageTitle: '日管控报告待提交',
    messageContent: '今日的食品安全日管控报告还没有提交，请在 20:00 前完成检查并填写。',
  }
}
/** The first store's manager has read hers. */
const readMessages = (world: World) => world.keep('daily messages read', () => new Set(['7001']))

/** The home tab: its counts, summaries, notices and the records behind its risks. */
export default function home(api: Api) {
  for (const [path, byKind] of Object.entries(answers))
    api.get(path, ({ query }) => byKind[kindOf(query.shopId)])
  for (const [path, count] of Object.entries(figures))
    api.get(path, ({ world, query }) => count(world, query.shopId))

  api.get('/home/page/iot/device/event/message', (call) =>
    scenesOf(call).map(({ sceneId, sceneName, grades }) => {
      const [highest, warn, prevention] = [1, 2, 3].map(
        (grade) => grades.filter((one) => one === grade).length,
      )
      return { sceneId, sceneName, highest, warn, prevention }
    }),
  )

  api.get('/shop/scene/device/scene/overview/app', scenesOf)

  api.get('/home/page/get/daily/un/read/message', ({ world, query }) => dailyMessage(world, query.shopId))
  api.post('/videos/alarm/read/message', ({ world, query }) => void readMessages(world).add(query.id))
  const shields = {
    蓝色: drawShield(['#4f9bff', '#1a54e1', '#b9d4fb'], false),
    橙色: drawShield(['#ffb35c', '#e07408', '#f8d3a8'], true),
    红色: drawShield(['#ff7a70', '#d1291f', '#f9c3be'], true),
  }
  for (const [name, svg] of Object.entries(shields)) {
    const bytes = new TextEncoder().encode(svg)
    pictures.save(`/app_images/images/${name}.png`, { bytes, type: 'image/svg+xml' })
  }
}
