import type { Api, World } from '../api.ts'
import { pictures } from '../pictures.ts'
import { drawShield } from '../shields.ts'

/** Three kinds of stores: all but in order, some warnings, serious risks. The first store is a calm one. */
const kindOf = (shopId: string) => (Number(shopId) - 1) % 3

type ByKind = [calm: unknown, warned: unknown, serious: unknown]

/** What the home tab asks for, one answer for each kind of store. */
const answers: Record<string, ByKind> = {
  // What waits behind the four cards.
  '/home/page/un/handle/staff/health': [0, 2, 6],
  '/home/page/un/handle/event/num': [2, 3, 2],
  '/home/page/un/handle/rectify/record': [0, 1, 3],
  '/home/page/un/handle/complaint/log': [1, 0, 4],
  '/home/page/un/handle/complaint/log/new': [
    { complaintRisk: 0 },
    { complaintRisk: 0 },
    { complaintRisk: 2 },
  ],

  // Risks.
  '/home/page/business/risk': [412, 45, 12],
  '/home/page/shop/complaint': [0, 0, 4],
  '/home/page/shop/advice': [1, 1, 2],
  '/home/page/health/risk': [0, 0, 1],
  '/home/page/health/update/risk': [0, 2, 3],
  '/home/page/health/face/update/message': [0, 0, 2],
  '/home/page/high/temperature/warn/message': [0, 1, 2],
  '/home/page/high/temperature/no/people/message': [0, 0, 1],
  '/home/page/access/temp/high/message': [0, 0, 0],
  '/home/page/anti/temp/high/message': [0, 0, 1],
  '/home/page/ai/action/check/message': [0, 5, 9],
  '/home/page/stranger/risk': [{ stranger: 0 }, { stranger: 0 }, { stranger: 2 }],
  '/home/page/license/risk': [{ hiatus: 0 }, { hiatus: 0 }, { hiatus: 0 }],
  '/home/page/supplier/advent/risk': [[320, 188], [210], [64, 300, 12]],
  '/home/page/supplier/license/advent/risk': [[260], [410], [420]],
  '/home/page/supplier/expire/hiatus/risk': [0, 0, 1],
  '/home/page/supplier/license/expire/hiatus/risk': [0, 0, 0],
  '/home/page/self/check/table/risk': [1, 0, 2],
  '/staff/health/archives/staffOverageRiskPage': [{ total: 0 }, { total: 0 }, { total: 0 }],
  '/staff/health/archives/staffArchivesNoUpdatePage': [{ total: 0 }, { total: 0 }, { total: 1 }],
  '/acceptance/rawInventoryEvent': [{ total: 0 }, { total: 0 }, { total: 0 }],
  '/inventory/inventoryList': [{ total: 0 }, { total: 0 }, { total: 0 }],
  '/shop/supplier/page': [{ total: 0 }, { total: 0 }, { total: 1 }],

  // Today's figures.
  '/home/page/check/morning': [
    { personNum: 26, rate: 100 },
    { personNum: 14, rate: 93 },
    { personNum: 9, rate: 78 },
  ],
  '/home/page/acceptance/schedule': [
    { total: 18, rate: 75 },
    { total: 11, rate: 100 },
    { total: 0, rate: 0 },
  ],
  '/home/page/liuyang': [
    { total: 12, name: '午餐', rate: '2/3', liuyangRate: 67 },
    { total: 8, name: '早餐', rate: '1/3', liuyangRate: 33 },
    { total: 0, name: '', rate: '0/3', liuyangRate: 0 },
  ],
  '/home/page/customer/complaint/handle': [
    { today: 1, rate: 0, isPlus: -1 },
    { today: 0, rate: 100, isPlus: 0 },
    { today: 4, rate: 100, isPlus: 1 },
  ],
  '/home/page/stove/fire': [
    { today: 2, rate: 33, isPlus: 0 },
    { today: 1, rate: 0, isPlus: -1 },
    { today: 6, rate: 50, isPlus: 1 },
  ],
  '/home/page/ai/action': [
    { today: 5, rate: 25, isPlus: 1 },
    { today: 5, rate: 17, isPlus: 0 },
    { today: 9, rate: 12, isPlus: 1 },
  ],

  // Ledgers.
  '/ledger/task/record/today/todo': [
    { taskTodo: '3/5', templateTodo: '4/7', rate: '60%' },
    { taskTodo: '2/2', templateTodo: '3/3', rate: '100%' },
    { taskTodo: '0/0', templateTodo: '0/0', rate: '0%' },
  ],
}

const ledgers = [
  { templateName: '餐具消毒记录', isMain: 1, tempSubmitCnt: 2, begin: '10:30:00', end: '13:00:00' },
  { templateName: '食品添加剂使用记录', isMain: 0, tempSubmitCnt: 0, begin: '17:00:00', end: '19:30:00' },
  { templateName: '晨检表', isMain: 0, tempSubmitCnt: 1 },
]

const scenes = [
  {
    sceneId: 31,
    sceneName: '后厨冷藏区',
    typeName: '冷链监测',
    deviceType: 3,
    typeId: 3,
    deviceCount: 12,
    deviceTypeCount: 3,
    alarmTotal: 2,
    eventTypeCount: 1,
    deviceUnOnlineRate: 8,
    deviceAlarmRate: 16,
  },
  {
    sceneId: 32,
    sceneName: '烹饪间',
    typeName: '离人监测',
    deviceType: 33,
    typeId: 5,
    deviceCount: 6,
    deviceTypeCount: 2,
    alarmTotal: 0,
    eventTypeCount: 0,
    deviceUnOnlineRate: 0,
    deviceAlarmRate: 0,
  },
  {
    sceneId: 33,
    sceneName: '备餐间',
    typeName: '视频监控',
    deviceType: 63,
    typeId: 7,
    deviceCount: 4,
    deviceTypeCount: 1,
    deviceUnOnlineRate: 25,
  },
]
/** One store has no scenes yet. */
const scenesOf = (shopId: string) => (shopId === '4' ? [] : scenes)

const messageOfTheDay = {
  shopMessageId: 7001,
  messageTitle: '日管控报告待提交',
  messageContent: '今日的食品安全日管控报告还没有提交，请在 20:00 前完成检查并填写。',
}
const isRead = (world: World) => world.keep('daily message read', () => ({ done: false }))

/** The home tab: its counts, summaries, notices and the records behind its risks. */
export default function home(api: Api) {
  for (const [path, byKind] of Object.entries(answers))
    api.get(path, ({ query }) => byKind[kindOf(query.shopId)])

  api.get('/home/page/iot/device/event/message', ({ query }) =>
    scenesOf(query.shopId).map(({ sceneId, sceneName }, i) => ({
      sceneId,
      sceneName,
      highest: i === 0 && kindOf(query.shopId) === 2 ? 2 : 0,
      warn: 0,
      prevention: i === 0 ? 2 : 0,
    })),
  )
  api.get('/home/page/pin/sample/risk', () => [
    { id: 1, remark: '前天午餐的留样已满48小时，请及时销样', mealType: 2, recordStatus: 2 },
  ])

  api.get('/ledger/task/template/today/todo', ({ query }) =>
    kindOf(query.shopId) === 2
      ? []
      : ledgers.map(({ begin, end, ...ledger }, i) => ({
          ...ledger,
          templateId: 801 + i,
          taskId: 901 + i,
          isSelfUpload: 1,
          timeLimit: begin ? 2 : 1,
          submitBeginTime: begin,
          submitEndTime: end,
        })),
  )
  api.get('/shop/scene/device/scene/overview/app', ({ query }) => scenesOf(query.shopId))

  api.get('/home/page/get/daily/un/read/message', ({ world, query }) =>
    kindOf(query.shopId) === 1 && !isRead(world).done ? messageOfTheDay : null,
  )
  api.post('/videos/alarm/read/message', ({ world }) => void (isRead(world).done = true))
  api.post('/region/water/quota/remind', ({ body }) =>
    kindOf(body.shopId) === 2
      ? {
          dayRemindWater: true,
          dayRemindPower: true,
          dayRemindRegionWater: '洗消间',
          dayRemindRegionPower: '厨务部',
        }
      : {},
  )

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
