/*
 * Keeps a store's daily food safety reports, from the blank checklist to the submitted report.
 * newTopics lays out the topics and has compare judge those that data can answer; the client fills
 * in the rest and sends all topics back, and keep writes them into the list of reportsOf. A report
 * goes from status 0 to 1 once and can't be changed afterwards. The list is built on first use and
 * shared by all handlers, so edits happen on the kept objects.
 */
import { byId, done, paged, refuse, type Api, type Call, type World } from '../api.ts'
import { dayOf, pastTime, stamp } from '../days.ts'
import { drawSignature } from '../pictures.ts'
import { devicesOf } from '../store/rooms.ts'
import { shopOf } from '../store/shops.ts'
import { certificateOf, certificates, nameOf, workersOf } from '../store/staff.ts'
import { isLacking, licenceOf, permitOf, suppliersOf } from '../store/suppliers.ts'

interface Topic {
  topicId: number
  topicName: string
  topicType: number
  topicTypeName: string
  isImportant: number
  /**
   * Which data compare looks at: 1 devices, 2 suppliers, 3 staff; null if the topic is judged by
   * hand.
   */
  isConfigure: number | null
  isReasonable: number
  /**
   * The compared figures as JSON text, or empty when nothing was compared.
   */
  questionInfo: string
  /**
   * 0 not answered yet, 1 passed, 2 failed; 3 is the further answer that earlier reports give to
   * optional topics.
   */
  status: number
  problemRemakes: string
  measure: string
}

interface Report {
  dailyControlRecordId: number
  shopId: number
  shopName: string
  /** 0 saved, 1 submitted. */
  status: number
  submitTime: string
  createTime: string
  shopManager: string
  submitPerson: string
  checkPersonSign: string
  shopManagerSign: string
  topics: Topic[]
}

/** Id, wording; "*" for a key topic, "?" for an optional one, a digit for the data that it is compared with. */
const checklist: Record<string, [number, string, string?][]> = {
  人员管理: [
    [1, '从业人员持有效健康证明上岗，信息登记完整', '*3'],
    [2, '已完成今日晨检，患有碍食品安全疾病的人员已调离', '*'],
    [6, '工作衣帽整洁，操作前洗手消毒，不佩戴饰物'],
  ],
  原料控制: [
    [4, '供货商证照齐全并在有效期内', '*2'],
    [7, '原料无腐败变质、超过保质期或感官异常', '*'],
    [9, '食品添加剂专人保管、专柜存放并如实记录用量', '?'],
  ],
  设备设施: [
    [11, '智能监测设备在线，运行正常', '*1'],
    [13, '冷藏、冷冻设备温度符合要求，无明显积霜'],
    [15, '防蝇、防鼠、防虫设施完好，排水口无破损'],
  ],
  加工与供餐: [
    [16, '生熟食品分开存放，刀具、砧板、容器按颜色区分使用', '*'],
    [18, '冷食类食品在专间内制作，专间温度不高于25℃', '?'],
    [21, '餐用具洗净消毒后存放在保洁柜内', '*'],
  ],
}

/** The data with which the back end compares a topic, and whether the topic passes. */
function compare(world: World, isConfigure: number): { info: object; passed: boolean } {
  const count = <Row>(rows: Row[], test: (row: Row) => boolean) => rows.filter(test).length
  if (isConfigure === 1) {
    // Passes only at a rounded offline rate of 0: with 9 of 10 devices online the rate is 10 and
    // the topic fails. Without any device the divisor becomes 1, the rate 100, and the topic
    // fails, too.
    const devices = devicesOf(world)
    const onlineTotal = count(devices, ({ deviceStatus }) => deviceStatus === 1)
    const offlineRate = Math.round((1 - onlineTotal / (devices.length || 1)) * 100)
    return { info: { onlineTotal, deviceTotal: devices.length, offlineRate }, passed: !offlineRate }
  }
  if (isConfigure === 2) {
    // Suppliers with another status are left out of the total as well as the test. One that lacks
    // both papers counts in both figures.
    const suppliers = suppliersOf(world).filter(({ supplierStatus }) => supplierStatus === 1)
    const businessAbnormal = count(suppliers, (one) => isLacking(licenceOf(one)))
    const licenseAbnormal = count(suppliers, (one) => isLacking(permitOf(one)))
    return {
      info: { supplierTotal: suppliers.length, businessAbnormal, licenseAbnormal },
      passed: !businessAbnormal && !licenseAbnormal,
    }
  }
  // Reached for every number but 1 and 2, which in the checklist is 3. One missing face picture,
  // or one expired or missing certificate, is enough to fail.
  const staff = workersOf(world)
  const notHasFaceCnt = count(staff, ({ faceImg }) => !faceImg)
  const healthAbnormalCnt = count(staff, (person) =>
    [certificates.expired, certificates.missing].includes(certificateOf(person)),
  )
  return {
    info: { staffCnt: staff.length, notHasFaceCnt, healthAbnormalCnt },
    passed: !notHasFaceCnt && !healthAbnormalCnt,
  }
}

/** The checklist as a new report begins: what can be compared is judged already. */
const newTopics = (world: World): Topic[] =>
  Object.entries(checklist).flatMap(([topicTypeName, topics], i) =>
    topics.map(([topicId, topicName, marks = '']) => {
      // "*3" gives 3. Marks without a digit give NaN, which becomes null, so no comparison is
      // made.
      const isConfigure = Number(marks.match(/\d/)?.[0]) || null
      const found = isConfigure ? compare(world, isConfigure) : undefined
      return {
        topicId,
        topicName,
        topicType: i + 1,
        topicTypeName,
        isImportant: Number(marks.includes('*')),
        isConfigure,
        isReasonable: Number(marks.includes('?')),
        questionInfo: found ? JSON.stringify(found.info) : '',
        status: found ? (found.passed ? 1 : 2) : 0,
        problemRemakes: '',
        measure: '',
      }
    }),
  )

/** An earlier report: most topics passed, and the others have an explanation. */
function answered(topics: Topic[], day: number) {
  topics.forEach((topic, i) => {
    // Replaces what compare found, so old reports don't depend on today's data. On day 4 the
    // optional topics get 3, as 4 % 3 is 1, and the first topic fails, as (0 + 20) % 17 is 3.
    topic.status = topic.isReasonable && day % 3 === 1 ? 3 : (i + day * 5) % 17 === 3 ? 2 : 1
    if (topic.status !== 2) return
    topic.problemRemakes = '早班检查时发现一处不符合要求，已拍照留存。'
    topic.measure = '当班负责人已现场整改，次日复查。'
  })
  return topics
}

/** A store's reports of two weeks, the newest first. Most stores still owe today's; one was never submitted. */
const reportsOf = (world: World) =>
  world.store.keep('daily reports', () => {
    const { shopId, shopName } = shopOf(world)
    const [manager, chef] = ['陈慧', '张国庆'].map((name) => nameOf(world, name))
    // Days are counted back from today. A shop id that 3 divides starts at 0 and has 14 reports;
    // the others start at yesterday and have 13.
    const firstDay = shopId % 3 ? 1 : 0
    return Array.from({ length: 14 - firstDay }, (_, i): Report => {
      const day = i + firstDay
      const time = (minute: number) => stamp(pastTime(day, 8, minute))
      const isOpen = day === 2
      const topics = answered(newTopics(world), day)
      // Leaves the last three topics of the open report unanswered, so it can't be submitted
      // before somebody fills them in.
      if (isOpen) for (const topic of topics.slice(-3)) topic.status = 0
      return {
        dailyControlRecordId: world.id(1014 - day),
        shopId,
        shopName,
        status: isOpen ? 0 : 1,
        submitTime: isOpen ? '' : time(42),
        createTime: time(25),
        shopManager: manager,
        submitPerson: day % 2 ? chef : manager,
        checkPersonSign: drawSignature(chef),
        shopManagerSign: isOpen ? '' : drawSignature(manager),
        topics,
      }
    })
  })

const reportOf = (world: World, id: unknown) =>
  byId(reportsOf(world), 'dailyControlRecordId', id) ?? refuse('报告不存在')

/** Whether a store has submitted its report of today. */
export const hasReported = (world: World) =>
  reportsOf(world).some(({ status, submitTime }) => status && submitTime.startsWith(dayOf(new Date())))

/**
 * The list gets counts in place of the topics. Unanswered topics are in none of the three counts:
 * the open report shows 12 topics, of which only 9 are counted.
 */
function summary({ topics, ...report }: Report) {
  const count = (wanted: number) => topics.filter(({ status }) => status === wanted).length
  return { ...report, checkTopics: topics.length, pass: count(1), unqualify: count(2), passMiss: count(3) }
}

/** Stores the report of a call's body, a new one at the top of the list. */
function keep({ world, account, body }: Call, status: number) {
  const { dailyControlRecordId: id, topics, checkPersonSign = '', shopManagerSign = '' } = body
  const { shopId, shopName } = shopOf(world)
  const now = stamp(new Date())
  const reports = reportsOf(world)
  // With an id this is the kept report itself, without one a loose object that joins the list only
  // at the end. The checks below count on refuse ending the call, so that a refused call changes
  // neither.
  const report: Partial<Report> = id
    ? reportOf(world, id)
    : {
        dailyControlRecordId: world.id(1100 + reports.length),
        shopId,
        shopName,
        createTime: now,
        shopManager: nameOf(world, '陈慧'),
      }
  // A new report has no status yet and passes.
  if (report.status) refuse('该报告已提交，不能再修改')
  // Allows one report per day, judged by the day of creation; editing an existing one isn't held
  // up by this.
  if (!id && reports.some(({ createTime }) => createTime.startsWith(dayOf(new Date()))))
    refuse('今天的日管控报告已存在，请刷新后查看')
  if (!topics?.length) refuse('检查项不能为空')
  // A draft may have open topics and no manager's signature; only submitting asks for both.
  if (status && topics.some((topic: Topic) => !topic.status)) refuse('还有检查项未填写')
  if (status && !shopManagerSign) refuse('请负责人签名')
  // The topics sent replace the old ones as a whole. Their questionInfo is turned back into the
  // JSON text in which reports hold it, and an empty one stays empty.
  Object.assign(report, {
    status,
    submitTime: status ? now : '',
    submitPerson: account.nickName,
    checkPersonSign,
    shopManagerSign,
    topics: topics.map((topic: Topic) => ({
      ...topic,
      questionInfo: topic.questionInfo && JSON.stringify(topic.questionInfo),
    })),
  })
  if (!id) reports.unshift(report as Report)
  return done(status ? '提交成功' : '保存成功')
}

/** The daily reports on a store's food safety. */
export default function dailyControl(api: Api) {
  api.get('/daily/control/page', ({ world, query }) => paged(reportsOf(world).map(summary), query))
  api.get('/daily/control/topic/list/new', ({ world }) => newTopics(world))
  api.get('/daily/control/detail', ({ world, query }) => reportOf(world, query.id))
  // Saving and editing are the same step: the id in the body decides whether a report is made or
  // changed.
  api.post('/daily/control/save', (call) => keep(call, 0))
  api.post('/daily/control/edit', (call) => keep(call, 0))
  api.post('/daily/control/submit', (call) => keep(call, 1))
}
