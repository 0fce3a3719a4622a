import type { Api } from '../api.ts'

/** The application menu and the devices that some of its entries ask for. */
export default function workbench(api: Api) {
  // One kind of message has come in a day ago, one has never come.
  const notices = {
    sysLastTime: `${day(0)} 08:30`,
    sysLastTitle: '日管控报告待提交，请于今日 20:00 前完成上报',
    sysUnread: 3,
    plaLastTime: `${day(2)} 17:05`,
    plaLastTitle: '食品安全自查通知',
    plaUnread: 1,
    aiLastTime: `${day(0)} 10:12`,
    aiLastTitle: '备餐间：未戴口罩',
    aiUnread: 128,
    iotLastTime: `${day(1)} 22:41`,
    iotLastTitle: '冷藏冰箱 2 号温度过高',
    iotUnread: 12,
    subscribeAI: true,
    subscribeIot: true,
    subscribeVqk: true,
  }
  api.get('/home/page/message/index', () => notices)
  api.get('/business/app/notice/index', () => notices)
}

const day = (ago: number) =>
  new Date(Date.now() - ago * 86_400_000 + 8 * 3_600_000).toISOString().slice(0, 10)
