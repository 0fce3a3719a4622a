import { byId, paged, refuse, type Api, type World } from '../api.ts'
import { hoursAgo, stamp } from '../days.ts'
import { checkTables } from '../store/checkTables.ts'
import { shopsOf } from '../store/shops.ts'

const topicTypes = { 普: '1', 黄: '2', 红: '3', 蓝: '4' } as const

/** What a supervisor found wrong, by the item's place among all items of the check tables. */
interface Finding {
  item: number
  remarks: string
  /** How many photos there are; with a video, one more. */
  photos: number
  video?: boolean
  places?: string
  ticket?: string
}

const onSite: Finding[] = [
  {
    item: 3,
    remarks: '切配间红色砧板上同时放有熟牛肉和生鸡腿，请立即分开并重新消毒。',
    photos: 7,
    video: true,
    ticket: '首次发现，口头警告并罚款50元，扣2分',
  },
  { item: 8, remarks: '2号冷藏柜显示11℃，昨日下午无温度记录。', photos: 2 },
  { item: 13, remarks: '', photos: 0 },
]
// More than a page, each in several places.
const byVideo: Finding[] = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 14].map((item) => ({
  item,
  remarks: `画面中第${item + 1}项不符合要求，请整改后拍照上传。`,
  photos: item % 4,
  places: '切配间,烹饪间,面点间,洗消间,冷菜间,仓库,售餐窗口',
}))

/** The rule behind a penalty. */
const regulation = {
  examineTypeName: '食品加工操作',
  examineRegulations: '生熟食品混放、混用工具容器的，按次处罚。',
  regulationsDetail: '<p>依据《食堂食品安全考核办法》第十二条，三十日内重复发生的加重处罚。</p>',
  punishCumulative: '2',
  punishType: 1,
  punishDetailList: [
    { punishSum: 50, deductPoints: 2 },
    { punishSum: 200, deductPoints: 5 },
    { punishSum: 500, deductPoints: 10 },
  ],
}

const EXAMPLE =
  '<p><strong>评分要点</strong></p><p>发现一处扣一半分，两处及以上不得分。</p><p><img src="/files/demo/room/示例：分色砧板.svg"></p>'

function makeTopics(findings: Finding[]) {
  let item = -1
  return checkTables.flatMap(({ tableId, categories }) =>
    Object.entries(categories).flatMap(([categoryName, lines]) =>
      lines.map((line) => {
        item++
        const [card, points, tableTopicName] = line.split(' ')
        const finding = findings.find((one) => one.item === item)
        const photos = Array.from(
          { length: finding?.photos ?? 0 },
          (_, i) => `/demo/room/现场照片${item + 1}-${i + 1}.svg`,
        )
        return {
          tableId,
          categoryName,
          gradeTableTopicId: 70000 + item,
          tableTopicId: 500 + item,
          topicType: topicTypes[card as keyof typeof topicTypes],
          tableTopicName,
          totalScore: Number(points),
          resultText: String(finding ? Math.floor(Number(points) / 2) : points),
          isProblemTopic: finding ? '1' : '0',
          markCnt: finding ? 1 : 0,
          points: finding?.places ?? '',
          reasonText: finding?.ticket ?? '',
          isExaminePunish: finding?.ticket ? '1' : '0',
          regulationsDetail: finding?.ticket ? JSON.stringify(regulation) : '',
          remarks: finding?.remarks ?? '',
          remarksImgs: [...photos, ...(finding?.video ? ['/demo/video/切配间 现场.mp4'] : [])].join(','),
          remarksThumbs: '',
          exampleText: item % 3 === 0 ? EXAMPLE : '',
          // What the store answers.
          rectifiedRemarks: '',
          rectifiedImgs: '',
          rectifiedThumbs: '',
          verifiedRemarks: '',
          isRectify: false,
        }
      }),
    ),
  )
}
type Topic = ReturnType<typeof makeTopics>[number]

const isProblem = (topic: Topic) => topic.isProblemTopic === '1'
const sum = (topics: Topic[], field: 'totalScore' | 'resultText') =>
  topics.reduce((total, topic) => total + Number(topic[field]), 0)

function makeRecord(gradeRecordId: number, hours: number, findings: Finding[], details: object) {
  return {
    gradeRecordId,
    shopPhone: '0571-8670 1234',
    userName: '周敏',
    checkWay: 10,
    checkType: 1,
    gradeEndTime: stamp(hoursAgo(hours)),
    autographImgSrc: '/demo/paper/周敏.svg',
    videoCheckTime: '',
    remarkModify: 0,
    /** Ids of tables that were left out. */
    skipped: [14],
    topics: makeTopics(findings),
    ...details,
  }
}
type Patrol = ReturnType<typeof makeRecord>

const patrolsOf = (world: World): Patrol[] =>
  world.store.keep('patrols', () => [
    makeRecord(1, 3, onSite, {}),
    makeRecord(2, 22, byVideo, { checkWay: 20, videoCheckTime: '01:23:45', skipped: [] }),
    makeRecord(3, 30, onSite.slice(0, 2), {}),
    makeRecord(4, 75, onSite.slice(1), { checkType: 2, userName: '陈慧' }),
  ])

const findPatrol = (world: World, id: unknown) => byId(patrolsOf(world), 'gradeRecordId', id)
const patrolOf = (world: World, id: unknown) => findPatrol(world, id) ?? refuse('巡店记录不存在')

function describe(world: World, { topics, skipped, ...patrol }: Patrol) {
  const checked = topics.filter(({ tableId }) => !skipped.includes(tableId))
  const count = (card: string) =>
    topics.filter((topic) => isProblem(topic) && topic.topicType === card).length
  return {
    ...patrol,
    shopName: shopsOf(world)[0].shopName,
    getScore: sum(checked, 'resultText'),
    unskipTotalScore: sum(checked, 'totalScore'),
    gradeTableCount: checkTables.length - skipped.length,
    problemCount: topics.filter(isProblem).length,
    gradeTopicCount: checked.length,
    redProblemCount: count('3'),
    yellowProblemCount: count('2'),
    blueProblemCount: count('4'),
    normalProblemCount: count('1'),
  }
}

function tablesOf({ topics, skipped }: Patrol) {
  return checkTables.map(({ tableId, tableName }) => {
    const own = topics.filter((topic) => topic.tableId === tableId)
    const cards = Object.entries({ red: '3', yellow: '2', blue: '4', general: '1' }).flatMap(
      ([name, type]) => {
        const ofCard = own.filter(({ topicType }) => topicType === type)
        return [
          [`${name}Count`, ofCard.filter(isProblem).length],
          [`${name}TotalCount`, ofCard.length],
        ]
      },
    )
    return {
      gradeTableId: 8000 + tableId,
      tableId,
      tableName,
      isSkip: skipped.includes(tableId) ? '1' : '0',
      getScore: sum(own, 'resultText'),
      totalScore: sum(own, 'totalScore'),
      problemCount: own.filter(isProblem).length,
      gradeTopicCount: own.length,
      ...Object.fromEntries(cards),
    }
  })
}

const hasCard = (types: string | undefined) => (topic: Topic) =>
  !types || types.split(',').includes(topic.topicType)

/** Remarks can be changed until the supervisor closes them, or for a day. */
const isClosed = (patrol: Patrol) => patrol.remarkModify === 1 || patrol.gradeEndTime <= stamp(hoursAgo(24))

function addPatrols(api: Api) {
  // A record that the user may not see has no data.
  api.get('/checks/grade/record/detail/:id', ({ world, params }) => {
    const patrol = findPatrol(world, params.id)
    return patrol && describe(world, patrol)
  })
  api.get('/checks/grade/table/list/:id', ({ world, params }) => tablesOf(patrolOf(world, params.id)))
  api.get('/checks/grade/table/app/points/deducted/list/:id', ({ world, params }) =>
    tablesOf(patrolOf(world, params.id)).filter(({ problemCount }) => problemCount),
  )
  api.get('/checks/grade/table/topic/app/points/deducted/page', ({ world, query }) =>
    paged(
      patrolOf(world, query.gradeRecordId)
        .topics.filter((topic) => isProblem(topic) && String(topic.tableId) === query.tableId)
        .filter(hasCard(query.topicType)),
      query,
    ),
  )

  api.post('/checks/grade/table/detail', ({ world, body }) =>
    byId(tablesOf(patrolOf(world, body.gradeRecordId)), 'tableId', body.tableId),
  )
  api.post('/checks/grade/table/category/list', ({ world, body }) => {
    const { topics } = patrolOf(world, body.gradeRecordId)
    const table = byId(checkTables, 'tableId', body.tableId)
    return Object.keys(table?.categories ?? {}).map((categoryName, i) => {
      const own = topics.filter(
        (topic) => topic.tableId === table?.tableId && topic.categoryName === categoryName,
      )
      return {
        gradeTableCategoryId: 6000 + i,
        tableCategoryId: categoryName,
        categoryName,
        problemCount: own.filter(isProblem).length,
        totalCount: own.length,
      }
    })
  })
  api.get('/checks/grade/table/topic/page', ({ world, query }) =>
    paged(
      patrolOf(world, query.gradeRecordId)
        .topics.filter((topic) => String(topic.tableId) === query.tableId)
        .filter((topic) => topic.categoryName === query.tableCategoryId)
        .filter((topic) => !query.isProblem || isProblem(topic))
        .filter(hasCard(query.topicType)),
      query,
    ),
  )

  api.put('/business/grade/record/update/remarks', ({ world, body }) => {
    const patrol = patrolOf(world, body.gradeRecordId)
    if (isClosed(patrol)) refuse('本次巡店备注已关闭，无法修改')
    for (const { gradeTableTopicId, remarks, remarksImgs, remarksImgsThumb } of body.topicUpdateList) {
      const topic = patrol.topics.find((one) => one.gradeTableTopicId === gradeTableTopicId)
      if (topic) Object.assign(topic, { remarks, remarksImgs, remarksThumbs: remarksImgsThumb })
    }
  })
  api.put('/business/grade/record/update/remarks/status', ({ world, body }) => {
    patrolOf(world, body.gradeRecordId).remarkModify = 1
  })
}

/** Rectifications in every state, each of one patrol. */
export const rectificationsOf = (world: World) =>
  world.store.keep('rectifications', () => {
    const [first, video, older, self] = patrolsOf(world)
    const make = (rectifyRecordId: number, verifiedStatus: string, patrol: Patrol) => ({
      rectifyRecordId,
      verifiedStatus,
      patrol,
    })
    // Of the answers to this one, the reviewer has sent three back and accepted two.
    video.topics
      .filter(isProblem)
      .slice(0, 5)
      .forEach((topic, i) =>
        Object.assign(topic, {
          rectifiedRemarks: '已安排保洁重新清理。',
          rectifiedImgs: '/demo/room/整改后.svg',
          ...(i < 3
            ? { verifiedRemarks: '<p>照片看不清细节，请<strong>近距离</strong>重新拍摄。</p>' }
            : { isRectify: true }),
        }),
      )
    for (const topic of older.topics.filter(isProblem))
      Object.assign(topic, {
        rectifiedRemarks: '已更换分色砧板，并对当班人员进行了培训。',
        rectifiedImgs: '/demo/room/整改后1.svg,/demo/room/整改后2.svg',
      })
    return [
      make(1, '00', first),
      make(2, '11', video),
      make(3, '10', older),
      make(4, '30', older),
      make(5, '20', self),
      make(6, '21', self),
    ]
  })

function addRectifications(api: Api) {
  const find = (world: World, id: unknown) => byId(rectificationsOf(world), 'rectifyRecordId', id)

  // A record that needs no rectification any more has no data.
  api.get('/business/shop/rectify/detail/:id', ({ world, params }) => {
    const found = find(world, params.id)
    if (!found) return null
    const { patrol, rectifyRecordId, verifiedStatus } = found
    const { checkWay, checkType, userName, gradeEndTime, shopName, getScore, problemCount } = describe(
      world,
      patrol,
    )
    return {
      rectifyRecordId,
      shopId: 1,
      shopName,
      checkWay,
      checkType,
      userName,
      checkTime: gradeEndTime,
      gradeGetScore: getScore,
      gradeProblemCount: problemCount,
      finishedRectifiedCount: ['10', '30'].includes(verifiedStatus)
        ? problemCount
        : patrol.topics.filter(({ isRectify }) => isRectify).length,
      verifiedStatus,
    }
  })
  api.get('/business/rectify/table/list/:id', ({ world, params }) => {
    const patrol = find(world, params.id)?.patrol
    const tables = patrol && tablesOf(patrol).filter(({ problemCount }) => problemCount)
    return tables?.length ? tables.map(({ tableId, tableName }) => ({ tableId, tableName })) : null
  })
  api.get('/business/rectify/table/topic/page/:id/:tableId', ({ world, params, query }) => {
    const topics = find(world, params.id)?.patrol.topics ?? []
    const own = topics.filter((topic) => isProblem(topic) && String(topic.tableId) === params.tableId)
    return paged(
      own.map(({ totalScore, resultText, reasonText, ...topic }) => ({
        ...topic,
        tableTopicTotalScore: totalScore,
        tableTopicGetScore: Number(resultText),
        reasons: reasonText,
      })),
      query,
    )
  })

  api.post('/business/shop/rectify/submission', ({ world, body }) => {
    const found = find(world, body.rectifyRecordId) ?? refuse('整改记录不存在')
    if (!['00', '11'].includes(found.verifiedStatus)) refuse('该整改记录已提交，请勿重复提交')
    const answers: Topic[] = body.rectifyTableTopicList
    const unanswered = answers.find(({ rectifiedImgs }) => !rectifiedImgs)
    if (unanswered) refuse(`“${unanswered.tableTopicName.slice(0, 12)}…”缺少整改照片`)
    for (const { tableTopicId, rectifiedRemarks, rectifiedImgs, rectifiedThumbs } of answers) {
      const topic = found.patrol.topics.find((one) => one.tableTopicId === tableTopicId)
      if (topic) Object.assign(topic, { rectifiedRemarks, rectifiedImgs, rectifiedThumbs })
    }
    found.verifiedStatus = '10'
  })
}

/** Patrol records with their check tables, and rectifications. */
export default function patrol(api: Api) {
  addPatrols(api)
  addRectifications(api)
}
