/*
 * Makes up a store's penalty tickets and answers the calls that list them, sum them up and take in
 * payment vouchers. The tickets are computed from their index, so states, fines and pictures vary
 * in a fixed pattern, and they are kept in the world's store. `describe` adds the totals whenever
 * a ticket is sent out. Submitting a voucher changes the kept ticket and puts it under review;
 * nothing here passes or rejects it afterwards.
 */
import { byId, done, isAmong, paged, refuse, type Api, type Call, type World } from '../api.ts'
import { daysAgo, isBetween, isInMonth, stamp } from '../days.ts'
import { shopOf } from '../store/shops.ts'
import { nameOf, staffOf } from '../store/staff.ts'

/** Rules that stores break, with what each time costs; those with a single price don't add up. */
const regulations = [
  {
    examineTypeName: '人员卫生',
    examineRegulations: '专间操作人员未按要求穿戴工作衣帽、口罩的，按次处罚。',
    regulationsDetail:
      '<p>依据《食堂食品安全考核办法》第八条：</p><ol><li>冷菜间、裱花间须二次更衣；</li><li>三十日内重复发生的加重处罚。</li></ol>',
    scale: [
      [50, 2],
      [200, 5],
      [500.5, 10],
    ],
    remark: '冷菜间一名员工未戴口罩，工作帽未包住头发。',
  },
  {
    examineTypeName: '食品加工操作',
    examineRegulations: '生熟食品混放、混用工具容器的，按次处罚。',
    regulationsDetail: '<p>依据《食堂食品安全考核办法》第十二条，三十日内重复发生的加重处罚。</p>',
    scale: [
      [50, 2],
      [200, 5],
      [500, 10],
    ],
    remark: '切配间红色砧板上同时放有熟牛肉和生鸡腿。',
  },
  {
    examineTypeName: '场所环境',
    examineRegulations: '后厨发现有害生物活动痕迹的。',
    regulationsDetail: '<p>一经发现，当日整改并复查。</p>',
    scale: [[1000, 10]],
    remark: '洗消间夜间拍到老鼠活动，请立即联系消杀公司。',
  },
]

/**
 * The order of the numbers matters: `makeTicket` takes every state above this one as having a
 * voucher.
 */
const WAITING = 1
const UNDER_REVIEW = 3
const REJECTED = 4
const PASSED = 5
/** The states of the vouchers, from the newest ticket back. */
const states = [WAITING, REJECTED, UNDER_REVIEW, PASSED, 0, 2, PASSED]

/**
 * Builds one broken rule of a ticket. The ticket's number picks the step of the scale: ticket 4
 * with rule 0 gives 4 % 3 = 1, the second step, so a fine of 200, 5 points and `punishNum` 2. A
 * rule with a single price stays at its only step.
 */
function makeItem(ticket: number, rule: number) {
  // `scale` and `remark` are taken out so that they don't end up in the item under these names.
  const { scale, remark, ...regulation } = regulations[rule % regulations.length]
  const time = ticket % scale.length
  const [punishSum, deductPoints] = scale[time]
  // Only the second rule counts as found on patrol; it alone gets a topic.
  const ofPatrol = rule % regulations.length === 1
  // The number of pictures runs from 0 to 2: ticket 4 with rule 0 gives 5 % 3 = 2, so both.
  // `shopDeviceAlarmPlatform` starts as null, and `makeTicket` fills it in for tickets from a
  // camera.
  return {
    ...regulation,
    punishDetailList: scale.map(([punishSum, deductPoints], i) => ({
      punishNum: scale.length > 1 ? i + 1 : '',
      punishSum,
      deductPoints,
    })),
    punishCumulative: scale.length > 1 ? '2' : '1',
    punishNum: time + 1,
    punishSum,
    deductPoints,
    punishRemark: remark,
    punishPicture: ['/demo/room/处罚照片1.svg', '/demo/room/处罚照片2.svg']
      .slice(0, (rule + ticket + 1) % 3)
      .join(','),
    itemType: ofPatrol ? 2 : 1,
    topicInfo: ofPatrol ? '现场巡店 食品加工 生熟分开' : '',
    topicTitle: ofPatrol ? '生熟食品的工具、容器分开使用 10' : '',
    remarksReasons: ofPatrol && ticket % 2 ? '再次发现，按第二次处罚。' : '',
    shopDeviceAlarmPlatform: null as object | null,
  }
}

function makeTicket(world: World, i: number) {
  // Each ticket is nine days older than the one before it, which is what puts the list in order,
  // newest first.
  const createTime = stamp(daysAgo(i * 9 + world.shopId, 10 + (i % 6), 20))
  const voucherStatus = states[i % states.length]
  const byCamera = i % 6 === 5
  // Tickets 5, 11, 17 and 23 come from a camera and have just the third rule. The others have one
  // to three items, starting with the first rule: ticket 4 has 1 + 4 % 3 = 2.
  const items = Array.from({ length: byCamera ? 1 : 1 + (i % 3) }, (_, n) => makeItem(i, byCamera ? 2 : n))
  if (byCamera)
    items[0].shopDeviceAlarmPlatform = {
      createTime,
      deviceName: '洗消间夜视摄像头',
      channelName: '洗消间',
      deviceSn: `AI-${world.shopId}0${i}`,
      capturePicture: '/demo/room/洗消间夜间.svg',
    }
  // States 0 and 1 have no voucher yet, so its picture, remark, sender and time stay empty.
  const isSent = voucherStatus > WAITING
  const isReviewed = voucherStatus === REJECTED || voucherStatus === PASSED
  // Vouchers have ids from 5001 on, apart from those of the tickets. Of the waiting tickets, the
  // newest has no reminder; the others were reminded a day after they were made.
  return {
    id: world.id(1 + i),
    shopId: world.shopId,
    createTime,
    // A store that hasn't paid is reminded.
    latelyExamineTime: voucherStatus === WAITING && i ? stamp(daysAgo(i * 9 + world.shopId - 1, 9)) : null,
    createBy: i % 4 === 3 ? '高海波' : '周敏',
    type: byCamera ? 2 : 1,
    isHistory: i > 20 ? 1 : 0,
    voucherStatus,
    examinePunishRegulationsList: items,
    paymentVoucher: {
      id: world.id(5001 + i),
      voucherPicture: isSent ? '/demo/paper/转账回单.svg' : '',
      voucherRemark: isSent ? '已由食堂对公账户转账' : '',
      createBy: isSent ? nameOf(world, '陈慧') : '',
      createTime: isSent ? stamp(daysAgo(i * 9 + world.shopId - 1, 15, 5)) : '',
      voucherStatus: isReviewed ? String(voucherStatus) : '1',
      examineUser: isReviewed ? '周敏' : '',
      examineTime: isReviewed ? stamp(daysAgo(i * 9 + world.shopId - 1, 17, 30)) : '',
      status: isReviewed ? voucherStatus : 1,
      remark: voucherStatus === REJECTED ? '回单金额与罚单不一致，请重新上传清晰完整的回单。' : '',
    },
  }
}

/** The store's penalty tickets, newest first. */
const ticketsOf = (world: World) =>
  world.store.keep('tickets', () => Array.from({ length: 27 }, (_, i) => makeTicket(world, i)))
type Ticket = ReturnType<typeof makeTicket>

/**
 * The time of the reminder, or of the ticket itself if there was none.
 */
const noticeOf = ({ latelyExamineTime, createTime }: Ticket) => latelyExamineTime ?? createTime

/**
 * On the ticket, `punishNum` is the number of items, while on an item it is the step of the scale.
 * Ticket 4 has two items of 200 and 5 points each, so it shows 2, 400 and 10.
 */
function describe(world: World, ticket: Ticket) {
  const items = ticket.examinePunishRegulationsList
  return {
    ...ticket,
    shopName: shopOf(world).shopName,
    punishNum: items.length,
    punishSum: items.reduce((sum, item) => sum + item.punishSum, 0),
    deductPoints: items.reduce((sum, item) => sum + item.deductPoints, 0),
  }
}

/** Penalty tickets, and the vouchers that show that they were paid. */
export default function tickets(api: Api) {
  api.get('/examine/punish/punishPage', ({ world, query }) => {
    // The period is compared with the latest notice, so a reminded ticket is found under the day
    // of its reminder.
    const found = ticketsOf(world)
      .filter(({ createBy }) => createBy.includes(query.createBy ?? ''))
      .filter(({ voucherStatus }) => isAmong(query.voucherStatus, voucherStatus))
      .filter((ticket) => isBetween(noticeOf(ticket), query.examineStartTime, query.examineEndTime))
    return paged(
      found.map((ticket) => describe(world, ticket)),
      query,
    )
  })
  api.get('/examine/punish/app/page/num', ({ world, query }) => {
    // The month goes by the day the ticket was made, whether or not a reminder followed.
    const ofMonth = ticketsOf(world)
      .filter(({ createTime }) => isInMonth(createTime, query.yearMonth))
      .map((ticket) => describe(world, ticket))
    return { total: ofMonth.length, money: ofMonth.reduce((sum, { punishSum }) => sum + punishSum, 0) }
  })
  api.get('/examine/punish/getById', ({ world, query }) => {
    const ticket = byId(ticketsOf(world), 'id', query.examinePunishId) ?? refuse('罚单记录不存在')
    // If nobody on the staff has this name, the ticket is still sent, with name and phone
    // undefined.
    const manager = staffOf(world).find(({ staffName }) => staffName === nameOf(world, '陈慧'))
    return { ...describe(world, ticket), shopManager: manager?.staffName, shopPhone: manager?.staffPhone }
  })

  // Both submissions work alike and differ only in the state that the ticket must be in: waiting
  // for a first voucher, rejected for a corrected one.
  const submit =
    (awaited: number) =>
    ({ world, body, account }: Call) => {
      // The body's `id` is that of the voucher, not of the ticket.
      const ticket = ticketsOf(world).find(
        ({ paymentVoucher }) => String(paymentVoucher.id) === String(body.id),
      )
      if (!ticket) refuse('罚单记录不存在')
      // Sending the same voucher twice is refused here, because the first time has moved the
      // ticket on to review.
      if (ticket.voucherStatus !== awaited) refuse('该罚单的凭证已提交')
      if (!body.voucherPicture) refuse('请上传凭证照片')
      ticket.voucherStatus = UNDER_REVIEW
      // The voucher is changed in place and keeps its id. What the last review left behind is
      // cleared, or a corrected voucher would still show the reason for its rejection.
      Object.assign(ticket.paymentVoucher, {
        voucherPicture: body.voucherPicture,
        voucherRemark: body.voucherRemark ?? '',
        createBy: account.nickName,
        createTime: stamp(new Date()),
        voucherStatus: '1',
        status: 1,
        ...{ examineUser: '', examineTime: '', remark: '' },
      })
      return done('提交成功')
    }
  api.post('/examine/punish/addPaymentVoucher', submit(WAITING))
  api.post('/examine/punish/updatePaymentVoucher', submit(REJECTED))
}
