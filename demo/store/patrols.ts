/*
 * Builds the patrol records of a demo store and derives from them the figures that summaries and
 * tables show. A list of findings is laid over the check tables to give one topic per check item,
 * the topics are wrapped into a record, and `patrolsOf` hands the records through the store's
 * `keep`, with dense extra ones first for store 1. The two exported views compute their scores and
 * counts from a record's topics, so nothing summed is stored in the record itself. Findings refer
 * to items by position, which ties this data to the order of the check tables.
 */
import type { World } from '../api.ts'
import { daysAgo, hoursAgo, stamp } from '../days.ts'
import { checkTables } from './checkTables.ts'
import { shopOf } from './shops.ts'
import { nameOf } from './staff.ts'

/**
 * Keyed by the first word of a check table line; the views below compare against these same codes,
 * so a change here must be made there too.
 */
const topicTypes = { 普: '1', 黄: '2', 红: '3', 蓝: '4' } as const

/** What a supervisor found wrong, by the item's place among all items of the check tables. */
interface Finding {
  /**
   * Counted from 0 across all tables. A number past the last item matches nothing and the finding
   * silently disappears.
   */
  item: number
  remarks: string
  /** How many photos there are; with a video, one more. */
  photos: number
  video?: boolean
  /**
   * Names joined by commas, without spaces.
   */
  places?: string
  /**
   * Its presence alone marks the topic as punished and attaches the regulation.
   */
  ticket?: string
}

/**
 * The order matters, because the latest patrols slice this list: the third record takes items 3
 * and 8, the fourth items 8 and 13. Item 13 has no remarks or photos, yet still counts as a
 * problem.
 */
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
// More problems than fit on a page, each seen in several places.
const byVideo: Finding[] = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 14].map((item) => ({
  item,
  remarks: `画面中第${item + 1}项不符合要求，请整改后拍照上传。`,
  photos: item % 4,
  places: '切配间,烹饪间,面点间,洗消间,冷菜间,仓库,售餐窗口',
}))

/** Problems that supervisors find often, by item. */
const often: Finding[] = [
  { item: 0, remarks: '洗消间地面有积水，防滑垫未归位。', photos: 2 },
  { item: 1, remarks: '2号灶台上方排烟罩有明显积油。', photos: 1, places: '烹饪间' },
  { item: 2, remarks: '粗加工间排水沟篦子破损，请更换。', photos: 3 },
  { item: 3, remarks: '生熟砧板混放。', photos: 2, ticket: '再次发现，罚款200元，扣5分' },
  { item: 5, remarks: '废弃物桶未加盖。', photos: 1, places: '切配间,洗消间' },
  { item: 7, remarks: '抹布未分色，用后未晾挂。', photos: 1 },
  { item: 9, remarks: '仓库挡鼠板缺失。', photos: 2, video: true, places: '仓库,仓库通道' },
  { item: 12, remarks: '面点间灭火毯取用不便。', photos: 0 },
  { item: 14, remarks: '调料架上有一瓶酱油已过保质期。', photos: 2, ticket: '首次发现，罚款50元，扣2分' },
  { item: 17, remarks: '昨日两批蔬菜未登记进货台账。', photos: 1 },
  { item: 19, remarks: '公示栏中两人的健康证明已到期。', photos: 1 },
  { item: 20, remarks: '3号窗口打餐人员未戴口罩。', photos: 3 },
]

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
/**
 * Topics carry the rule as JSON text, not as an object, so whoever reads it has to parse it.
 */
const REGULATION = JSON.stringify(regulation)

const EXAMPLE =
  '<p><strong>评分要点</strong></p><p>发现一处扣一半分，两处及以上不得分。</p><p><img src="/files/demo/room/示例：分色砧板.svg"></p>'

/**
 * Every item yields a topic, with or without a finding, so all patrols have the same topics in the
 * same order.
 */
function makeTopics(findings: Finding[]) {
  // Lives outside both loops so that numbering runs on from table to table. Inserting a line into
  // a table shifts every later item, and the findings with it.
  let item = -1
  return checkTables.flatMap(({ tableId, categories }) =>
    Object.entries(categories).flatMap(([categoryName, lines]) =>
      lines.map((line) => {
        item++
        // Splits at single spaces, so a topic name that held a space would be cut at it.
        const [card, points, tableTopicName] = line.split(' ')
        // With two findings for one item, the first wins.
        const finding = findings.find((one) => one.item === item)
        // File names count from 1: item 3 with 7 photos gives 4-1 to 4-7, and its video makes
        // eight entries in `remarksImgs`.
        const photos = Array.from(
          { length: finding?.photos ?? 0 },
          (_, i) => `/demo/room/现场照片${item + 1}-${i + 1}.svg`,
        )
        // The ids depend on the item alone and so repeat in every patrol. A finding halves the
        // score, rounded down: 5 points leave 2. The `points` field holds the places, not the
        // score.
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
          regulationsDetail: finding?.ticket ? REGULATION : '',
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
export type Topic = ReturnType<typeof makeTopics>[number]

export const isProblem = (topic: Topic) => topic.isProblemTopic === '1'
/**
 * `Number` is needed because `resultText` is text, which `+` would join instead of add. No topics
 * give 0.
 */
const sum = (topics: Topic[], field: 'totalScore' | 'resultText') =>
  topics.reduce((total, topic) => total + Number(topic[field]), 0)

/**
 * `details` is spread last and so overrides any default. Being typed as a plain `object`, it isn't
 * checked against the record's fields, and a misspelt name would just be added. Numbers 1 to 4
 * belong to the latest patrols and 5 to 109 to the history, so they don't collide.
 */
function makeRecord(world: World, number: number, time: Date, findings: Finding[], details: object) {
  return {
    gradeRecordId: world.id(number),
    shopPhone: shopOf(world).shopPhone,
    userName: '周敏',
    checkWay: 10,
    checkType: 1,
    gradeEndTime: stamp(time),
    createTime: stamp(time),
    /** "0" while the record is being made, "3" when that has failed. */
    mqStatus: '1',
    evaluationSuggestions: '',
    evaluationPicture: '',
    autographImgSrc: '/demo/paper/周敏.svg',
    videoCheckTime: '',
    remarkModify: 0,
    /** Ids of tables that were left out. */
    skipped: [14],
    topics: makeTopics(findings),
    ...details,
  }
}
export type Patrol = ReturnType<typeof makeRecord>

/**
 * What an entry leaves out falls back to the defaults of `makeRecord`; the video entry therefore
 * has to empty `skipped` itself.
 */
const kinds = [
  { checkWay: 10, checkType: 1 },
  { checkWay: 10, checkType: 2, userName: '陈慧' },
  { checkWay: 20, checkType: 1, skipped: [], videoCheckTime: '00:18:09' },
  { checkWay: 10, checkType: 3, userName: '沈国强' },
  { checkWay: 10, checkType: 2, userName: '李建平' },
]
const kindOf = (world: World, i: number) => {
  // Nurseries have no cameras.
  const isNursery = shopOf(world).shopName.includes('幼儿园')
  // For i = 2 or 7 a nursery gets the first kind instead of the video one, and with it the default
  // skipped table and no video time.
  const kind = kinds[i % kinds.length].checkWay === 20 && isNursery ? kinds[0] : kinds[i % kinds.length]
  // Both kinds with `checkType` 2 have a `userName`, which the `!` relies on. Spreading `false`
  // adds nothing, so other kinds keep their name or the default.
  return { ...kind, ...(kind.checkType === 2 && { userName: nameOf(world, kind.userName!) }) }
}
const ADVICE = '整体较上次有改善。请重点跟进生熟分开和台账登记，并在下周例会上通报本次问题。'

/** One patrol every four days, for more than a year back; not on the same days in every store. */
const history = (world: World) =>
  Array.from({ length: 105 }, (_, i) =>
    makeRecord(
      world,
      5 + i,
      daysAgo(4 + i * 4 + ((world.shopId - 1) % 4), 9 + (i % 7), (i * 13) % 60),
      often.filter((_, n) => (n + i + world.shopId - 1) % 12 < [2, 0, 3, 1, 4, 2, 1][i % 7]),
      {
        ...kindOf(world, i),
        remarkModify: 1,
        ...(i % 4 === 0 && { evaluationSuggestions: ADVICE, evaluationPicture: '/demo/room/巡店合影.svg' }),
        // The newest task patrol is still being made, and one by video went wrong.
        ...(i === 3 && { mqStatus: '0' }),
        ...(i === 7 && { mqStatus: '3' }),
      },
    ),
  )

/** The latest patrols of the first store, with many problems. */
const latest = (world: World) => [
  makeRecord(world, 1, hoursAgo(3), onSite, {
    evaluationSuggestions: ADVICE,
    evaluationPicture: '/demo/room/切配间全景.svg,/demo/room/巡店合影.svg',
  }),
  makeRecord(world, 2, hoursAgo(22), byVideo, { checkWay: 20, videoCheckTime: '01:23:45', skipped: [] }),
  makeRecord(world, 3, hoursAgo(30), onSite.slice(0, 2), {}),
  makeRecord(world, 4, hoursAgo(75), onSite.slice(1), { checkType: 2, userName: nameOf(world, '陈慧') }),
]

/** The store's patrols, newest first. */
export const patrolsOf = (world: World): Patrol[] =>
  world.store.keep('patrols', () => [...(world.shopId === 1 ? latest(world) : []), ...history(world)])

/**
 * Takes `topics` and `skipped` out of the result and replaces them with figures.
 */
export function describe(world: World, { topics, skipped, ...patrol }: Patrol) {
  // Scores and the topic count leave out skipped tables, while the problem counts go over all
  // topics.
  const checked = topics.filter(({ tableId }) => !skipped.includes(tableId))
  const count = (card: string) =>
    topics.filter((topic) => isProblem(topic) && topic.topicType === card).length
  // A record still being made has no score yet, but a failed one does. The table count assumes
  // that each skipped id occurs once in the check tables.
  return {
    ...patrol,
    shopName: shopOf(world).shopName,
    getScore: patrol.mqStatus === '0' ? undefined : sum(checked, 'resultText'),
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

/**
 * Skipped tables stay in the list with their own scores, marked only by `isSkip`.
 */
export function tablesOf({ topics, skipped }: Patrol) {
  return checkTables.map(({ tableId, tableName }) => {
    const own = topics.filter((topic) => topic.tableId === tableId)
    // `flatMap` removes one level of nesting, leaving name and value pairs such as `redCount` and
    // `redTotalCount` that `Object.fromEntries` turns into fields.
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
