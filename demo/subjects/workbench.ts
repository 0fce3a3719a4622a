/*
 * Serves the application menu, the cards of the home screen, the frequent apps and a few answers
 * about stores and devices. The menu is built once from groups when the module loads, and menuOf
 * cuts it down for each request to what the account may see. The chosen cards and frequent apps
 * live in the world under two keys: the GET handlers read them through shownCards and
 * frequentApps, and the POST handlers replace them whole after their checks. Frequent apps are
 * held as menu ids, so they depend on the order of groups and entries.
 */
import type { Account } from '../accounts.ts'
import { refuse, type Api, type World } from '../api.ts'
import { watchingCamerasOf } from '../store/environment.ts'
import { camerasOf } from '../store/rooms.ts'
import { shopsOf } from '../store/shops.ts'

/**
 * The name becomes the entry's title, by which forPickers finds it. The icon is a file name
 * without folder or ending. The route goes out as component and may carry a query, as
 * '?noticeId=1' does.
 */
type Entry = [name: string, icon: string, route: string]

/** The groups of the application menu: title, colour, path and entries. */
const groups: [title: string, tone: string, path: string, entries: Entry[]][] = [
  [
    '食品安全',
    'fine',
    '/food-safety',
    [
      ['晨检记录', 'heartbeat', '/pages/food-safety/morning-check/index/index'],
      ['留样管理', 'bottle', '/pages/food-safety/sample-record/record/index'],
      ['留样登记', 'soup', '/pages/shop/sample/meal/index'],
      ['留样录入', 'pencil-plus', '/pages/food-safety/sample-enter/sample-enter/index'],
      ['日管控上报', 'clipboard-check', '/pages/shop/day/list/index'],
      ['消毒管理', 'spray', '/pages/bill/disinfect-management/index'],
      ['餐具消毒', 'wash', '/pages/food-safety/tableware-disinfection/disinfect-record/index'],
      ['餐具消毒录入', 'clipboard-plus', '/pages/food-safety/tableware-disinfection/disinfect-enter/index'],
      ['果蔬浸泡', 'bucket-droplet', '/pages/bill/soak/index'],
      ['农残检测', 'flask', '/pages/Intelligent/pesticide-residue/index'],
      ['自检自清', 'list-check', '/pages/bill/journal/write/list/index'],
      ['食安台账', 'book', '/pages/food-safety/foodSafe-account/index/index'],
      ['数字化台账', 'table', '/pages/digital-ledger/list/index'],
      ['操作间上报', 'tools-kitchen-2', '/pages/intelligent-monitor/operation-room/list/index'],
      ['上报历史', 'history', '/pages/intelligent-monitor/operation-room/history/index'],
      ['生物风险', 'virus', '/pages/food-safety/organism-risk/risk-list/index'],
      ['问题与反馈', 'message-report', '/pages/food-safety/complaint/complaint-record/index'],
      ['统计报表', 'report-analytics', '/pages/food-safety/statistical-report/index/index'],
      ['人员遗留', 'user-question', '/pages/food-safety/personnel-legacy/index'],
    ],
  ],
  [
    '原料溯源',
    'warning',
    '/traceability',
    [
      ['采购报单', 'shopping-cart', '/pages/traceability/purchase-declaration/declaration-list/index'],
      ['入库验收', 'package', '/pages/traceability/warehous-acceptance/warehous-acceptance-list/index'],
      ['库存管理', 'building-warehouse', '/pages/traceability/inventory-manage/inventory-manage-home/index'],
      ['领料出库', 'package-export', '/pages/traceability/material-outbound/outbound-list/index'],
      ['原材料验收', 'camera-check', '/pages/food-safety/raw-material/enter/index'],
      [
        '验收原料选择',
        'basket-check',
        '/pages/traceability/warehous-acceptance/warehous-acceptance-add/index',
      ],
      ['原料库管理', 'leaf', '/pages/traceability/material-manage/material-manage-list/index'],
      ['供货商管理', 'truck-delivery', '/pages/shop/supplier/list/index'],
      ['上传文件', 'file-upload', '/pages/shop/supplier/upload/index'],
      ['异常记录', 'alert-triangle', '/pages/traceability/abnormal-records/abnormal-list/index'],
    ],
  ],
  [
    '智能监管',
    'deep',
    '/monitor',
    [
      ['智慧场景', 'hexagon', '/pages/shop/wisdom-space/index/index'],
      ['AI分析', 'user-scan', '/pages/intelligent-monitor/ai-analyse/shop-detail/index'],
      ['温湿度监控', 'temperature', '/pages/intelligent-monitor/ambient-watch/shop-detail/index'],
      ['视频查看', 'video', '/pages/shop-overview/video-look/video-look-app/index'],
      ['网页视频', 'device-tv', '/pages/shop-overview/video-look/video-look/index'],
      ['用水管理', 'droplet', '/pages/intelligent-monitor/water-use/index'],
      ['用电管理', 'bolt', '/pages/intelligent-monitor/elec-use/index'],
      ['智能报警统计', 'chart-bar', '/pages/food-safety/alarm-census/alarm-census/index'],
      ['低电量报警', 'battery-1', '/pages/notice/electric/index'],
      ['远程开门', 'door', '/pages/access-management/select-shop/index'],
      [
        '入门防疫',
        'shield-check',
        '/pages/intelligent-monitor/antiepidemic-statistics/customer-antiepidemic/index',
      ],
      ['餐流监管', 'bowl', '/pages/intelligent-monitor/meal-flow/index'],
      ['设备状态', 'devices', '/pages/shop-overview/device-status/select-shop/index'],
      ['设备离线通知', 'plug-connected-x', '/pages/notice/detail-inform/index?userMessageMapId=1'],
      ['设备查看', 'device-cctv', '/pages/food-safety/device-view/index'],
      ['设施设备维保', 'tool', '/pages/Intelligent/equipment/index'],
      ['消毒设备', 'wash-machine', '/pages/Intelligent/disinfect-record/index'],
    ],
  ],
  [
    '人员与门店',
    'violet',
    '/shop',
    [
      ['员工管理', 'users', '/pages/access-management/staff-management/index'],
      ['员工权限', 'key', '/pages/access-management/staff-authority/index'],
      ['排班管理', 'calendar-check', '/pages/food-safety/workforce-management/management/index'],
      ['考勤统计', 'clock', '/pages/food-safety/attendance-management/index/index'],
      ['考勤明细', 'calendar-stats', '/pages/food-safety/attendance-details/index/index'],
      ['晨检考勤', 'user-check', '/pages/food-safety/raw-material/check/index'],
      ['访客管理', 'id', '/pages/access-management/visitor/visitor-management/index'],
      ['门禁事件', 'door-enter', '/pages/access-management/access-event/index'],
      ['生人管理', 'face-id', '/pages/access-management/stranger-alarm/index'],
      ['核酸报告', 'file-text', '/pages/bill/nuclein-management/nuclein-prove/index'],
      ['门店信息', 'building-store', '/pages/shop/shop-info/index'],
      ['选择地址', 'map-search', '/pages/shop/shop-info/choose-address/index'],
      ['部门管理', 'sitemap', '/pages/shop/dept/first/index'],
      ['档口管理', 'cooker', '/pages/shop/stall/list/index'],
      ['菜品库', 'salad', '/pages/shop/dish-library/list/index'],
      ['菜单提报', 'tools-kitchen', '/pages/access-management/menu-submit/index'],
      ['培训管理', 'school', '/pages/shop/internal-learn/list/index'],
      ['内部资料', 'books', '/pages/bill/internal-learn/list/index'],
      ['宣传管理', 'speakerphone', '/pages/shop/publicize/publicize-list/index'],
      ['失物招领', 'umbrella', '/pages/shop/lost-found/list/index'],
    ],
  ],
  [
    '检查与整改',
    'serious',
    '/check',
    [
      ['门店整改', 'clipboard-text', '/pages/check-log/shop-rectify/rectify-list/index'],
      ['巡店记录', 'walk', '/pages/check-log/offline-log/index'],
      ['视巡记录', 'video-plus', '/pages/check-log/video-log/log-list/index'],
      ['抽查记录', 'eye-check', '/pages/check-log/paper-log/log-list/index'],
      ['处罚记录', 'gavel', '/pages/bill/store-ticket/ticket-list/index'],
      ['自检记录', 'checklist', '/pages/bill/journal/look/list/index'],
      ['自检搜索', 'file-search', '/pages/bill/journal/look/list-search/index'],
      ['旧版自检', 'clipboard-list', '/pages/shop-check/journal/journal/look/list/index'],
      ['旧版自检搜索', 'zoom', '/pages/shop-check/journal/journal/look/list-search/index'],
      ['旧版自检筛选', 'filter', '/pages/shop-check/journal/journal/look/list-filter/index'],
      ['旧版整改', 'clipboard-text', '/pages/shop-check/shop-rectify/rectify-list/index'],
      ['旧版巡店', 'walk', '/pages/shop-check/offline-log/log-list/index'],
      ['旧版视巡', 'video-plus', '/pages/shop-check/video-log/log-list/index'],
      ['旧版抽查', 'eye-check', '/pages/shop-check/paper-log/log-list/index'],
    ],
  ],
  [
    '督导',
    'deep',
    '/zorvane',
    [
      ['巡店统计', 'chart-pie', '/pages/shop-check/mission-tour/index'],
      ['巡检考勤', 'chart-donut', '/pages/food-safety/attendance/index'],
      ['自检统计', 'chart-line', '/pages/shop-check/journal/journal/statistics/list/index'],
      ['AI报警分析', 'scan', '/pages/intelligent-monitor/ai-analyse/first-page/index'],
      ['环境监测', 'thermometer', '/pages/intelligent-monitor/ambient-watch/first-page/index'],
      ['客流防疫统计', 'users-group', '/pages/intelligent-monitor/antiepidemic-statistics/first-page/index'],
      ['门店视频', 'camera', '/pages/shop-overview/video-look/select-shop/index'],
      [
        '附近门店',
        'map-pins',
        '/pages/home/map/app-select-shop/index?hasVideopollingPermission=true&hasSpotcheckPermission=true',
      ],
      ['门店地图', 'map-2', '/pages/home/map/select-shop/index'],
    ],
  ],
  [
    '消息与个性化',
    'violet',
    '/personal',
    [
      ['我的消息', 'bell', '/pages/tabbar/notice/index'],
      ['消息中心', 'messages', '/pages/notice/first/index'],
      ['平台通知', 'speakerphone', '/pages/notice/detail/index?noticeId=1'],
      ['首页卡片', 'layout-dashboard', '/pages/home/home-config/index'],
      ['常用应用', 'apps', '/pages/home/home-add/index'],
      ['我的考勤', 'calendar-user', '/pages/center/attendance/index'],
      ['关联门店', 'map-pin', '/pages/center/my-shop/index'],
      ['修改密码', 'lock', '/pages/center/reset-password/index'],
      ['意见反馈', 'message-2', '/pages/center/feedback/index'],
    ],
  ],
]

/**
 * Ids come from positions: the first group is 100 and its entries 101, 102 and so on, so 采购报单,
 * first in the second group, is 201. Putting in or moving an entry shifts the ids after it, and
 * with them what saved choices and the defaults in frequentApps point to. A group must stay under
 * 100 entries, or its ids run into the next group's. The group's tone is the folder of its icons,
 * so an icon must exist in the tone of the group that uses it.
 */
const menu = groups.map(([title, tone, path, entries], i) => ({
  menuId: 100 * (i + 1),
  path,
  hidden: false,
  meta: { title },
  children: entries.map(([name, icon, component], k) => ({
    menuId: 100 * (i + 1) + k + 1,
    component,
    meta: { title: name, menuImg: `/files/demo/icon/${tone}/${icon}.svg` },
  })),
}))

/** What stall pickers work with; the rest is the canteen's. */
const forPickers = [
  ...['留样管理', '留样登记', '留样录入', '采购报单', '入库验收', '库存管理', '领料出库'],
  ...['原材料验收', '验收原料选择', '原料库管理', '供货商管理', '内部资料', '我的消息', '消息中心'],
  ...['平台通知', '首页卡片', '常用应用', '我的考勤', '修改密码', '意见反馈'],
]

/**
 * The order of the tests matters: with is_dudao '1' an account gets the whole menu whatever its
 * role. Others lose the /zorvane group; pickers lose it because none of its titles is in
 * forPickers. Their groups are copied with fewer children, as menu is shared by all requests and
 * must not change. Groups left empty are dropped: four of seven remain, with 3, 8, 1 and 8
 * entries. Ids were given before the filtering, so 留样登记 is 103 for pickers too.
 */
function menuOf({ roleKey, is_dudao }: Account) {
  if (is_dudao === '1') return menu
  if (roleKey !== 'shop_picking') return menu.filter(({ path }) => path !== '/zorvane')
  return menu
    .map((group) => ({
      ...group,
      children: group.children.filter(({ meta }) => forPickers.includes(meta.title)),
    }))
    .filter(({ children }) => children.length)
}

/** The cards of the personal home screen; their ids count from 1. */
const cards = [
  '工作代办',
  '附近门店',
  '巡店统计',
  '问题分析',
  '整改进度',
  '整改门店排名',
  '门店出勤',
  '智慧物联监管',
  '智慧识别监管',
  '客流防疫',
]
/**
 * Ids count from 1 but the array from 0, so card 3 is cards[2], 巡店统计.
 */
const cardOf = (id: number) => ({ id, moduleName: cards[id - 1] })
/**
 * The default is 工作代办, 巡店统计, 整改进度 and 智慧物联监管. The key must be the same as in the POST handler, or
 * a saved choice wouldn't be found.
 */
const shownCards = (world: World) => world.keep('home cards', () => [1, 3, 5, 8])
/**
 * These are menu ids, not card ids. Pickers start with 留样登记, 采购报单 and 入库验收, which their shorter
 * menu holds; 晨检记录 (101) isn't in it, so the other default wouldn't suit them. The type is
 * unknown[] because the POST handler stores the ids as they came.
 */
const frequentApps = (world: World) =>
  world.keep<unknown[]>('frequent apps', () =>
    world.account.roleKey === 'shop_picking' ? [103, 201, 202] : [101, 102, 201],
  )

/** The application menu, what the user picks from it, and the devices that some of its entries ask for. */
export default function workbench(api: Api) {
  api.get('/system/user/get/application/routers', ({ account }) => menuOf(account))
  // Without a chosen store there are no devices.
  api.get('/common/bind/temp/humi/devices', ({ world, query }) => {
    // Device type 5 asks for the cameras of watchingCamerasOf, any other type for those of
    // camerasOf. Query values are text, hence the quotes.
    const asked = query.deviceType === '5' ? watchingCamerasOf(world) : camerasOf(world)
    // The reply is a plain yes or no, not the list. Store '0' gets false even when the world has
    // cameras.
    return query.shopId !== '0' && asked.length > 0
  })
  api.get('/videos/shop/device/get/hik/auth/token', () => crypto.randomUUID())

  // Cards go out in the order in which they were saved, not in the order of their ids.
  api.get('/business/app/index/module/checked/v2', ({ world }) => shownCards(world).map(cardOf))
  // The rest of the cards, in id order: 2, 4, 6, 7, 9 and 10 for the default choice. The saved ids
  // must be numbers, since includes doesn't match '3' with 3 and a chosen card would turn up here
  // as well.
  api.get('/business/app/index/module/uncheck/v2', ({ world }) =>
    cards
      .map((_, i) => i + 1)
      .filter((id) => !shownCards(world).includes(id))
      .map(cardOf),
  )
  api.get('/business/app/index/ai', () => true)
  api.post('/business/app/index/module', ({ world, body }) => {
    // Ids may come as text; as numbers they match in the includes test of the unchecked list. Text
    // that isn't a number becomes NaN, which finds no card below.
    const ids = (body.modules as unknown[]).map(Number)
    if (!ids.length) refuse('请至少保留一个模块')
    // Ids 1 to 10 find a card; 0 looks at index -1 and 11 at index 10, where there is nothing. One
    // bad id refuses the whole choice, and the former one stays.
    if (ids.some((id) => !cards[id - 1])) refuse('模块不存在')
    world.set('home cards', ids)
  })

  // Only the ids are sent, each in an object; names and icons are in the menu entries with the
  // same menuId.
  api.get('/business/frequent/app/list', ({ world }) => frequentApps(world).map((menuId) => ({ menuId })))
  api.post('/business/frequent/app', ({ world, body }) => {
    // Ten are still accepted, eleven are refused. An empty list passes, unlike for the home cards.
    if (body.menuIds.length > 10) refuse('常用功能最多添加10个')
    world.set('frequent apps', body.menuIds)
  })

  // The stores stand around wherever the user is, the nearest first.
  api.get('/business/shop/nearby', ({ world, query }) =>
    shopsOf(world).map((shop, i) => ({
      ...shop,
      lat: Number(query.lat) + 0.0006 * (i + 1) * Math.cos(2.4 * i),
      lng: Number(query.lng) + 0.0006 * (i + 1) * Math.sin(2.4 * i),
    })),
  )
  api.get('/videos/shop/device/check/match', ({ query }) => query.shopId !== '5')
  // The pattern admits only digits, and the id arrives as text, so it is compared with '4'. That
  // store has no check tables; any other number gets the same single table, whether or not such a
  // store exists.
  api.get('/business/shop/:id{[0-9]+}/1', ({ params }) => ({
    children: params.id === '4' ? [] : [{ checkTableId: 1, checkTableName: '食堂日常检查表' }],
  }))
}
