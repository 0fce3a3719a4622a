/*
 * Serves two kinds of random checks, by video and on paper. Both are generated once per store,
 * with steady patterns in place of random numbers, and kept without the store's own details, which
 * the describe functions add for each answer. Video checks pass through `listedChecks` for both
 * the page and the monthly number, so the two follow the same filters. Their topics are left out
 * of the lists and fetched by a route of their own.
 */
import { byId, fits, paged, refuse, type Api, type World } from '../api.ts'
import { daysAgo, hoursAgo, isBetween, isInMonth, stamp } from '../days.ts'
import { shopOf } from '../store/shops.ts'

const inspectors = ['周敏', '沈国强', '欧阳晓雯']
/**
 * Inspectors take turns, and each store starts at another one: store 1 begins with the first name,
 * store 2 with the second.
 */
const inspectorOf = ({ shopId }: World, i: number) => inspectors[(i + shopId - 1) % inspectors.length]

/** What cameras have shown: the card, the problem, where it was seen, the remark, photos and videos. */
const seen: [card: string, name: string, places: string, remarks: string, files: string[]][] = [
  [
    '3',
    '切配间生熟砧板混放',
    '切配间',
    '请立即分开并重新消毒。',
    ['room/切配间1.svg', 'video/切配间 现场.mp4'],
  ],
  ['2', '打餐人员未佩戴口罩', '1号售餐窗口,2号售餐窗口', '', ['room/售餐窗口.svg']],
  ['1', '洗消间地面有积水', '洗消间', '防滑垫未归位。', []],
  ['4', '仓库挡鼠板未放置', '仓库', '仓库门长时间敞开。', ['room/仓库.svg']],
  ['1', '废弃物桶未加盖', '粗加工间,切配间,烹饪间,面点间,冷菜间,洗消间,后门通道', '', []],
]

/** Spot-checks by video go back for more than a year; the newest found more than a page of problems. */
const spotChecksOf = (world: World) =>
  world.store.keep('video spot-checks', () =>
    Array.from({ length: 26 }, (_, i) => ({
      recordId: world.id(300 + i),
      userName: inspectorOf(world, i),
      createTime: stamp(i ? daysAgo(i * 17, 10 + (i % 6), (i * 11) % 60) : hoursAgo(2)),
      topics: Array.from({ length: i ? (i * 2) % 5 : 13 }, (_, n) => {
        // Starts one problem further on with each record and wraps around. Record 0 has 13 topics
        // and so goes through the five problems twice and then takes three more; record 1 has 2,
        // record 5 none.
        const [problemType, problemName, pointIds, remarks, files] = seen[(i + n) % seen.length]
        // Several pictures or videos share one text with commas between them, so a file name must
        // not contain a comma. A problem without files gives an empty text.
        const topicImgs = files.map((file) => `/demo/${file}`).join(',')
        // Some records have nothing but thumbnails.
        const pictures =
          i % 6 === 5 ? { topicImgs: '', topicThumbs: topicImgs } : { topicImgs, topicThumbs: '' }
        return { topicId: 10 * i + n, problemType, problemName, pointIds, remarks, ...pictures }
      }),
    })),
  )
/**
 * Taken from the generator, so the type follows when its fields change.
 */
type SpotCheck = ReturnType<typeof spotChecksOf>[number]

/**
 * Replaces the topics by their number, on which `listedChecks` can sort.
 */
function describeCheck(world: World, { topics, ...check }: SpotCheck) {
  const { shopName, shopPhone } = shopOf(world)
  return { ...check, shopName, shopPhone, problemCount: topics.length }
}

function listedChecks(world: World, query: Record<string, string>) {
  const rows = spotChecksOf(world)
    .filter(({ userName }) => userName.includes(query.userName ?? ''))
    .filter(({ createTime }) => isBetween(createTime, query.beginTime, query.endTime))
    .map((check) => describeCheck(world, check))
  // Sorting works on the new array from `map`, so the kept list stays newest first. Checks with
  // equally many problems keep that order among themselves.
  return query.orderBy === '2' ? rows.sort((a, b) => b.problemCount - a.problemCount) : rows
}

/**
 * Used in turn and repeated after seven papers. Each grade needs an entry in `summaries` under the
 * same word, or its paper has no summary.
 */
const grades = ['良好', '优秀', '合格', '较差', '良好', '严重', '合格']
const summaries: Record<string, string> = {
  优秀: '现场管理规范，台账完整，请继续保持。',
  良好: '总体良好。\n1. 后厨环境整洁；\n2. 个别台账登记滞后，请当日补齐。',
  合格: '基本符合要求，但加工区标识不全，抹布未分色，请在一周内整改。',
  较差: '多项要求未落实，请店长牵头整改，三日内提交整改报告。',
  严重: '发现过期食品，已现场封存。\n请立即停用同批次原料并全面自查。',
}

/** What inspectors have written after random checks of the store. */
export const papersOf = (world: World) =>
  world.store.keep('spot-check papers', () =>
    Array.from({ length: 23 }, (_, i) => {
      const checkGrade = grades[i % grades.length]
      const photo = `/demo/room/抽查现场${i + 1}.svg`
      // A paper gets the first (i + 2) % 3 of these: paper 0 has both, paper 1 none, paper 2 only
      // the first. They are stored as JSON text, so none gives "[]".
      const items = [
        {
          remarks: '后厨环境：\n地面、墙面、排烟罩清洁情况见图。',
          remarksImgs: [photo, '/demo/room/后厨.svg'],
        },
        { remarks: '抽查留样冰箱，留样标签齐全。', remarksImgs: [] },
      ]
      return {
        dailyPaperId: world.id(500 + i),
        paperName: `${inspectorOf(world, i)}的日检`,
        createBy: inspectorOf(world, i),
        createTime: stamp(daysAgo(1 + i * 19, 14, (i * 7) % 60)),
        checkGrade,
        paperSummary: summaries[checkGrade],
        checkContent: JSON.stringify(items.slice(0, (i + 2) % 3)),
        readCount: 0,
      }
    }),
  )

/**
 * Spreads the paper into a new object, so the store's details don't end up in the kept one.
 */
function describePaper(world: World, paper: ReturnType<typeof papersOf>[number]) {
  const { shopName, shopNo, shopType, shopAddress } = shopOf(world)
  return { ...paper, shopName, shopNo, shopType, shopAddress }
}

/** Random checks of the store: those by video with the problems seen, and the papers written after visits. */
export default function spotChecks(api: Api) {
  api.get('/video/spot/check/record/app/page', ({ world, query }) => paged(listedChecks(world, query), query))
  // Takes the same filters as the page, then counts only the checks in `yearMonth`. The result is
  // the full number, not that of one page.
  api.get(
    '/video/spot/check/record/app/num',
    ({ world, query }) =>
      listedChecks(world, query).filter(({ createTime }) => isInMonth(createTime, query.yearMonth)).length,
  )
  // Used for both the detail and the topics, so an unknown id is refused in the same way by each.
  const findCheck = (world: World, id: string) =>
    byId(spotChecksOf(world), 'recordId', id) ?? refuse('抽检记录不存在')
  api.get('/video/spot/check/record/detail', ({ world, query }) =>
    describeCheck(world, findCheck(world, query.recordId)),
  )
  // Pages through the topics of a single check, in the order in which they were generated.
  api.get('/video/spot/check/topic/page', ({ world, query }) =>
    paged(findCheck(world, query.recordId).topics, query),
  )

  // The filters look at the paper's own fields, so store details are added only to papers that
  // pass them. The name is sent as `userName` but compared with `createBy`.
  api.get('/papers/daily/paper/shop/page', ({ world, query }) =>
    paged(
      papersOf(world)
        .filter((paper) => fits(paper, query, 'checkGrade'))
        .filter(({ createBy }) => createBy.includes(query.userName ?? ''))
        .filter(({ createTime }) => isBetween(createTime, query.startTime, query.endTime))
        .map((paper) => describePaper(world, paper)),
      query,
    ),
  )
  api.get('/papers/daily/paper/detail/:id', ({ world, params }) => {
    const paper = byId(papersOf(world), 'dailyPaperId', params.id) ?? refuse('抽查记录不存在')
    // Opening a paper counts as reading it, although this is a GET: each request adds one. The
    // count rises before the paper is described, so the first answer already says 1, and it lasts
    // because `paper` is the kept object.
    paper.readCount++
    return describePaper(world, paper)
  })
}
