/*
 * Gives a store its messages, remembers which of them an account has read, and sums up alarms and
 * warnings for the index. `sentTo` holds the store's messages, and `tell` puts later ones in front
 * of them. Read marks live apart from the messages, in `readBy`. `shopMessages` joins the two for
 * the current account and leaves out what is meant for other readers; the message page and the
 * index are built on that view.
 */
import { paged, refuse, type Api, type World } from '../api.ts'
import { dayOf, hoursAgo, stamp } from '../days.ts'
import { aiAlarms, epidemicWarnings, iotWarnings, stockWarnings } from '../store/alarms.ts'
import { dueRules, journalsOf, type Journal } from '../store/journals.ts'
import { describe, patrolsOf } from '../store/patrols.ts'
import { devicesOf } from '../store/rooms.ts'
import { shopsOf } from '../store/shops.ts'

/** One message of each kind, as the store gets them again and again. */
const kinds = (world: World, due: number, reviewed: Journal): Message[] => [
  {
    messageType: 3,
    messageTitle: '您有新的巡店整改待处理',
    messageContent: '督导周敏提交了现场巡店记录，3项问题需在2天内完成整改。',
    variables: { rectifyRecordId: world.id(1), status: 1 },
  },
  {
    messageType: 2,
    messageTitle: '巡店记录已生成',
    messageContent: `本次现场巡店得分${describe(world, patrolsOf(world)[0]).getScore}分，点击查看扣分明细。`,
    variables: { gradeRecordId: patrolsOf(world)[0].gradeRecordId },
  },
  {
    messageType: 1,
    routerType: 9,
    messageTitle: '今日自检自清待完成',
    messageContent: `您有${due}张自检表未填写，请及时提交。`,
  },
  {
    messageType: 6,
    messageTitle: '原料待验收',
    messageContent: '滨江绿源蔬菜配送有限公司送达一批原料，请及时验收入库。',
  },
  {
    messageType: 1,
    routerType: '7',
    messageTitle: '自检日志已审核',
    messageContent: `《${reviewed.logRecordName}》已由${reviewed.verifyUserName}审核通过。`,
    variables: { recordId: reviewed.logRecordId },
  },
  {
    messageType: 7,
    messageTitle: '采购报单已接单',
    messageContent: '明日采购报单已由供货商确认，共18项原料。',
  },
  {
    messageType: 9,
    messageTitle: '收到新的就餐反馈',
    messageContent: '一位就餐者反馈“米饭偏硬，希望二楼窗口增加汤品”，请在24小时内回复。',
  },
  {
    messageType: 5,
    messageTitle: '供货商资质即将到期',
    messageContent: '老周豆制品作坊的食品经营许可证即将到期。',
    variables: { supplierId: world.id(308) },
  },
  {
    messageType: 8,
    messageTitle: '日管控报告待提交',
    messageContent: '今日食品安全日管控检查记录尚未提交。',
  },
  {
    messageType: 4,
    messageTitle: '收到一张处罚单',
    messageContent: '因冷菜间未按要求着装，记扣2分，请查看处罚依据。',
    variables: { fineRecordId: world.id(1) },
  },
  {
    messageType: 10,
    messageTitle: '处罚单待确认',
    messageContent: '您有1张处罚单超过3天未确认。',
  },
  {
    messageType: 11,
    messageTitle: '系统维护通知',
    messageContent: '平台将于本周日凌晨2:00至4:00升级，期间暂停服务。',
  },
]

/** What the store has been told, the latest first. */
const sentTo = (world: World) =>
  world.store.keep('messages', () => {
    const { shopId } = world
    // The `!` is a promise that the store has a journal with `verifyStatus` 1. Without one,
    // `kinds` would fail on reading its name.
    const reviewed = journalsOf(world).find((one) => one.shopId === shopId && one.verifyStatus === 1)!
    // The texts are made once for the whole list, so the number of due rules in them is the one
    // from when the list was built.
    const messages = kinds(world, dueRules(world, shopId).length, reviewed)
    // The 12 kinds repeat until there are 27 messages. They lie 7 hours apart: the first is 18
    // minutes old, the second 7.3 hours, the last 182.3 hours. `isRead` stands after the spread to
    // override the 0 from `write`, which leaves the first six unread.
    return Array.from({ length: 27 }, (_, i) => ({
      ...write(world, i, messages[i % messages.length], hoursAgo(0.3 + i * 7)),
      isRead: i < 6 ? 0 : 1,
    }))
  })

/**
 * What a caller of `tell` has to supply; the id, the time and the read state are added by `write`.
 */
interface Message {
  messageType: number
  routerType?: number | string
  messageTitle: string
  messageContent: string
  /** Parameters for the page that it opens. */
  variables?: object
  /** The name of the person who gets it, if only one does. */
  reader?: string
}
/**
 * Turns a message into the row that is stored. `variables` becomes JSON text in `pathVariable`, or
 * an empty text if there are none, while `reader` stays in the row because `shopMessages` filters
 * by it. `i` decides the id, so it must be unique within the store.
 */
const write = (world: World, i: number, { variables, ...message }: Message, time: Date) => ({
  ...message,
  shopMessageId: world.id(4001 + i),
  pathVariable: variables ? JSON.stringify(variables) : '',
  createTime: stamp(time),
  isRead: 0,
})

/** Tells the store's people something, or one of them. */
export function tell(world: World, message: Message) {
  // The length serves as the next free index: after the 27 initial messages, the first new one
  // gets `world.id(4028)`. This holds as long as messages are never removed from the list.
  const messages = sentTo(world)
  messages.unshift(write(world, messages.length, message, new Date()))
}

/** Messages are marked as read for each account by itself. */
const readBy = (world: World) => world.keep(`messages read in store ${world.shopId}`, () => new Set<number>())
/**
 * A message without a `reader` falls back to the current account's name and so reaches everyone.
 * The rows are copies, which keeps one account's read marks out of the shared list. A message
 * counts as read if it was stored so or if its id is in the account's set.
 */
const shopMessages = (world: World) =>
  sentTo(world)
    .filter(({ reader = world.account.nickName }) => reader === world.account.nickName)
    .map((message) => ({
      ...message,
      isRead: message.isRead || Number(readBy(world).has(message.shopMessageId)),
    }))

/**
 * Keyed by the id in the path. The object is built when the module loads, so its times and dates
 * count from the start of the program, not from the request.
 */
const userMessages: Record<string, object> = {
  1: {
    messageTitle: '关于开展秋季校园食品安全专项检查的通知',
    messageContent:
      '<p>各学校食堂：</p><p>为保障师生饮食安全，本月将开展食品安全专项检查，重点包括：</p><ol><li>食品原料进货查验与索证索票；</li><li>餐用具清洗消毒与保洁；</li><li>食品留样的品种、数量与时间。</li></ol><p>请提前自查，<strong>发现问题立即整改</strong>。</p>',
    createTime: stamp(hoursAgo(20)),
  },
  2: {
    messageTitle: '收到新的自检自清规则',
    messageContent: `餐具清洗消毒检查规则;生效时间：${dayOf(new Date())};<p>餐具消毒后须放入保洁柜，每餐检查一次，由洗消员拍照上传。</p>`,
  },
}

/** The stores that have devices offline. */
const offlineShops = (world: World) =>
  shopsOf(world)
    .map(({ shopId, shopName }) => {
      const devices = devicesOf(world.at(shopId))
      // A device counts as offline if its `deviceStatus` is 0 or missing. Stores without such
      // devices are filtered out at the end.
      const offline = devices.filter(({ deviceStatus }) => !deviceStatus)
      // The list of devices travels as JSON text inside the row, with its own field names.
      const device = JSON.stringify(
        offline.map(({ deviceName, deviceId }) => ({ device_name: deviceName, device_sn: deviceId })),
      )
      return { shopId, shopName, deviceNum: devices.length, offlineNum: offline.length, device }
    })
    .filter(({ offlineNum }) => offlineNum)

/** The latest row and the number of unread ones, as the index of messages tells them. */
function summary<Row extends { isRead: number }>(rows: Row[], time: keyof Row, title: keyof Row) {
  // Expects rows with the newest first, as it takes time and title from the first one. For an
  // empty list both are undefined and `unread` is 0.
  const unread = rows.filter(({ isRead }) => !isRead).length
  return { time: rows[0]?.[time], title: rows[0]?.[title], unread }
}

/** The latest message of each kind, under the names that the index gives them. */
function messageIndex(world: World) {
  // `pla` gets only the last row of this list, so its unread number is 0 or 1; `sys` covers the
  // whole list, that row included.
  const messages = shopMessages(world)
  const kinds = {
    sys: summary(messages, 'createTime', 'messageTitle'),
    pla: summary(messages.slice(-1), 'createTime', 'messageTitle'),
    ai: summary(aiAlarms(world), 'alarmTime', 'event'),
    iot: summary(iotWarnings(world), 'warnTime', 'warnTypeName'),
    antiepidemic: summary(epidemicWarnings(world), 'alarmTime', 'deviceName'),
    vqk: summary(stockWarnings(world), 'createTime', 'shopname'),
  }
  // Flattens the kinds into one object: `sys` becomes `sysLastTime`, `sysLastTitle` and
  // `sysUnread`, and so on. The three subscription flags are always true.
  return Object.fromEntries([
    ...Object.entries(kinds).flatMap(([prefix, { time, title, unread }]) => [
      [`${prefix}LastTime`, time],
      [`${prefix}LastTitle`, title],
      [`${prefix}Unread`, unread],
    ]),
    ...['subscribeAI', 'subscribeIot', 'subscribeVqk'].map((name) => [name, true]),
  ])
}

/** Messages to the store and to the user, and the index of all kinds. */
export default function notice(api: Api) {
  for (const path of ['/home/page/message/index', '/business/app/notice/index'])
    api.get(path, ({ world }) => messageIndex(world))
  // The app shows this number on the way to the messages of these kinds.
  api.get('/home/page/message/index/number', ({ world }) => {
    const index = messageIndex(world)
    // With 3 unread in `sys`, 2 in `ai` and 1 in `iot` the answer is 6. The names are put together
    // as in `messageIndex`, so a prefix renamed there must change here too, or the sum becomes
    // NaN.
    return ['sys', 'ai', 'iot'].reduce((sum, kind) => sum + Number(index[`${kind}Unread`]), 0)
  })

  // If `shopId` is missing, 0 or not a number, the page is empty. Otherwise the messages are those
  // of the current world's store, whatever the number is.
  api.get('/shop/message/page', ({ world, query }) =>
    paged(Number(query.shopId) ? shopMessages(world) : [], query),
  )
  api.post('/home/page/system/message/update/read', ({ world, query }) => {
    // The set compares strictly and holds numeric ids, so the text from the query has to be
    // converted or the mark would never be found.
    readBy(world).add(Number(query.id))
  })
  api.post('/home/page/system/message/batch/update/read', ({ world }) => {
    // Goes through the account's own view, so messages for other readers aren't marked.
    for (const { shopMessageId } of shopMessages(world)) readBy(world).add(shopMessageId)
  })

  api.get('/home/page/info/:id', ({ params }) => userMessages[params.id] ?? refuse('消息不存在'))
  api.get('/risk/offline/device/message/page', ({ world, query }) => paged(offlineShops(world), query))
}
