/*
 * Makes up a store's feedback from the written entries and forty older ones drawn from lists. Each
 * entry is a tuple that makeLog expands into a full record, laying the fields of its state over
 * the defaults. feedbackOf keeps the sorted result in world.store, and the remaining exports
 * filter that list by status, period or category.
 */
import type { World } from '../api.ts'
import { chance } from '../chance.ts'
import { daysAgo, isBetween, stamp } from '../days.ts'
import { shopOf } from './shops.ts'
import { nameOf } from './staff.ts'
import { stallsOf } from './stalls.ts'

export const [COMPLAINT, ADVICE, PRAISE] = [1, 2, 3]
/**
 * Spread first in the rated states, so that they can replace the four stars: unrated empties them,
 * rated sets '5', ratedAlone leaves them.
 */
const RATED = { handleStatus: 1, replyStatus: 2, evaluateStar: 4 }

/** How far a piece of feedback may have come. */
const states = {
  open: {},
  late: { overtimeStatus: 1 },
  // The diner wasn't content with the first answer.
  askedAgain: { replies: 1 },
  inReview: { replies: 1, replyStatus: 1, examineStatus: '0' },
  // The review has rejected its answer.
  rejected: { replies: 2, examineStatus: '2' },
  replied: { replies: 1, replyStatus: 1, handleStatus: 1 },
  ignored: { handleStatus: 1, replyStatus: 2 },
  unrated: { ...RATED, replies: 1, evaluateStar: '' },
  // Numbers may arrive as text.
  rated: { ...RATED, replies: 2, evaluateStar: '5', isPublicize: 1 },
  ratedAlone: { ...RATED, replies: 1, isAutomaticEvaluate: 1, overtimeStatus: 1 },
  published: { replies: 1, replyStatus: 1, handleStatus: 1, isPublicize: 1 },
}
type State = keyof typeof states

/** Days ago, category, state, what the diner wrote, how many photos came with it. */
const written: [days: number, category: number, state: State, text: string, photos?: number][] = [
  [0, COMPLAINT, 'open', '中午的青菜太咸了，米饭也有点夹生，希望厨房出餐前先尝一尝。', 2],
  [0, ADVICE, 'open', '建议晚餐增加粗粮和清淡的蔬菜，晚自习后也能买到热粥。'],
  [0, PRAISE, 'open', '红烧肉软烂入味，打菜的阿姨还主动问要不要加汤，非常贴心！', 1],
  [0, COMPLAINT, 'inReview', '排队二十分钟，轮到我时已经没有荤菜了。'],
  [1, COMPLAINT, 'late', '餐盘边上有没洗干净的油渍，已经是这周第二次发现了。', 4],
  [1, COMPLAINT, 'rejected', '面条里发现一根头发，窗口师傅没有戴帽子。', 1],
  [1, PRAISE, 'late', '新来的面点师傅手艺真好，葱花卷每天都卖光。'],
  [2, COMPLAINT, 'askedAgain', '上次反馈的汤还是凉的，请问什么时候能解决？'],
  [2, ADVICE, 'inReview', '希望公示每道菜的热量和过敏原，方便家长给孩子选餐。'],
  [2, COMPLAINT, 'open', '收银机多扣了一份饮料的钱。'],
  [3, ADVICE, 'open', '可以在出口处多放一个餐具回收架吗？高峰期那里总是堵住。', 1],
  [3, PRAISE, 'published', '水果很新鲜，切得也整齐。'],
  [3, COMPLAINT, 'replied', '番茄炒蛋里几乎没有蛋。'],
  [4, COMPLAINT, 'rated', '空调太冷，靠窗的位置坐不住。'],
  [4, ADVICE, 'published', '建议周五开设民族风味窗口，让大家换换口味。'],
  [5, COMPLAINT, 'ratedAlone', '打包盒漏油，弄脏了书包。', 2],
  [5, PRAISE, 'ignored', '好吃！'],
  [6, COMPLAINT, 'unrated', '早餐的豆浆没有煮热。'],
  [6, ADVICE, 'ignored', '多做点奶茶。'],
]
/**
 * Each of these states sets handleStatus to 1, so that old feedback never turns up among what is
 * waiting.
 */
const older: Record<number, State[]> = {
  [COMPLAINT]: ['replied', 'rated', 'ratedAlone', 'unrated'],
  [ADVICE]: ['published', 'replied'],
  [PRAISE]: ['published', 'replied', 'ignored'],
}
/**
 * Every category needs at least one text, as pick returns undefined for an empty list.
 */
const olderTexts: Record<number, string[]> = {
  [COMPLAINT]: [
    '菜量比上周少了一些。',
    '排队的人太多，等了一刻钟。',
    '桌子上有油渍，没有人擦。',
    '面条端上来已经是凉的。',
    '打菜的师傅态度不好。',
  ],
  [ADVICE]: ['希望多几种早餐可以选择。'],
  [PRAISE]: ['打菜的师傅很热情，谢谢！'],
}
const diners = [
  '王同学',
  '李女士',
  '赵老师',
  '匿名用户',
  '阿依古丽·买买提江（高二年级家长委员会代表）',
  '周先生',
]
/** What a complaint is about, by the words in it. */
const types: Record<string, RegExp> = {
  菜品口味: /太咸|夹生|凉的|没有煮热|没有蛋|菜量/,
  食品卫生: /头发|没洗干净/,
  服务态度: /态度|什么时候能解决/,
  就餐环境: /空调|桌子/,
  餐具清洁: /餐盘|打包盒/,
  价格收费: /多扣/,
  排队时间: /排队/,
}
/**
 * A state's replies are taken from the front. Only complaints have a second answer, so a state
 * with two replies yields just one in the other categories.
 */
const answers: Record<number, string[]> = {
  [COMPLAINT]: ['感谢您的反馈，我们尽快处理', '已与当班厨师沟通，明天起出餐前由厨师长试味，欢迎您继续监督。'],
  [ADVICE]: ['感谢您的建议，我们后续改进'],
  [PRAISE]: ['好评暖心，我们会更好！'],
}

/**
 * Scales a chance to a position, which relies on chance staying below 1. The last seed differs
 * from call to call, so that one entry's stall, category, state and text are drawn separately.
 */
const pick = <Value>(values: Value[], ...seed: number[]) =>
  values[Math.floor(chance(...seed) * values.length)]
/**
 * Two dish photos named 顾客照片 give "/demo/dish/顾客照片1.svg,/demo/dish/顾客照片2.svg"; a count of 0 gives
 * an empty text.
 */
const photos = (kind: string, name: string, count: number) =>
  Array.from({ length: count }, (_, i) => `/demo/${kind}/${name}${i + 1}.svg`).join(',')

/** Today's feedback came some minutes ago, but not before midnight. */
const timeOf = (days: number, i: number) =>
  days
    ? daysAgo(days, 18 - (i % 8), (i * 17) % 60)
    : new Date(Math.max(Date.now() - (i + 1) * 19 * 60_000, daysAgo(0).getTime() + 60_000 - i * 1000))

/**
 * The position i sets the id, diner, phone, source and stall, so inserting an entry in the middle
 * changes all later records.
 */
function makeLog(
  world: World,
  i: number,
  [days, category, state, text, count = 0]: (typeof written)[number],
) {
  // Takes replies out of the state, because it is a number of answers to build and not a field of
  // the record.
  const { replies = 0, ...changes }: { replies?: number; [field: string]: unknown } = states[state]
  // At 00:30 today's first entry falls at 00:11, while the second would fall before midnight and
  // is moved to 00:00:59. The second taken off per position keeps such entries in order.
  const time = timeOf(days, i)
  // Capped at the present: feedback from 19 minutes ago is answered now, not in an hour.
  const hoursLater = (hours: number) =>
    stamp(new Date(Math.min(time.getTime() + hours * 3_600_000, Date.now())))
  // The first answer comes after one hour, the second after three and with two photos.
  const replyList = answers[category].slice(0, replies).map((replyContent, reply) => ({
    replyUser: nameOf(world, '陈慧'),
    replyPost: '店长',
    replyTime: hoursLater(1 + reply * 2),
    replyContent,
    replyImage: reply ? photos('room', '整改后', 2) : '',
  }))
  const by = { replyUser: nameOf(world, '陈慧'), replyPost: '店长', replyTime: hoursLater(1) }
  // The handling fields show the latest answer. Ignored feedback has none but was still closed by
  // somebody, so it gets a handler and a time with empty content; in a state with neither, they
  // stay empty.
  const last =
    replyList.at(-1) ?? (state === 'ignored' ? { ...by, replyContent: '', replyImage: '' } : undefined)
  // The added 其他 keeps the list from being empty in a store without stalls; only this choice fills
  // complaintTarget.
  const stall = pick([...stallsOf(world).map(({ stallName }) => stallName), '其他'], i, 3)
  // The changes must come last to override the defaults. Late, askedAgain and rejected leave
  // handleStatus at 0 and so still wait for the store, whereas inReview is held back by its
  // examineStatus '0'. A complaint gets every type whose words it contains: the one about soup
  // that is still cold gets both 菜品口味 and 服务态度.
  return {
    logId: world.id(4100 + i),
    shopId: world.shopId,
    shopName: shopOf(world).shopName,
    complaintCategory: category,
    complaintSource: i % 3 ? 1 : 2,
    complaintUserName: diners[(i + world.shopId - 1) % diners.length],
    complaintPhone: i % 3 ? `138****${1200 + i * 7}` : '',
    complaintTime: stamp(time),
    complaintContent: text,
    complaintImage: photos('dish', '顾客照片', count),
    complaintTarget: stall === '其他' ? '二楼就餐区' : '',
    feedbackStallName: stall,
    feedbackList:
      category === COMPLAINT
        ? Object.keys(types).filter((type) => types[type].test(text))
        : (null as string[] | null),
    handleStatus: 0,
    handleContent: last?.replyContent ?? '',
    handleImage: last?.replyImage ?? '',
    handleUser: last?.replyUser ?? '',
    handleUserName: last?.replyPost ?? '',
    handleTime: last?.replyTime ?? '',
    replyStatus: 0,
    examineStatus: '',
    overtimeStatus: 0,
    isPublicize: 0,
    evaluateStar: '' as string | number,
    isAutomaticEvaluate: 0,
    replyList,
    ...changes,
  }
}
export type FeedbackLog = ReturnType<typeof makeLog>

/**
 * What diners wrote: of the last week in every state, before that long settled. The newest first. Other stores than the
 * first one have a part of it.
 */
export const feedbackOf = (world: World) =>
  world.store.keep('feedback', () => {
    // One entry a day, from 7 to 46 days ago. COMPLAINT stands twice in the list to be drawn twice
    // as often as either other category.
    const settled = Array.from({ length: 40 }, (_, i): (typeof written)[number] => {
      const category = pick([COMPLAINT, COMPLAINT, ADVICE, PRAISE], i, 4)
      return [7 + i, category, pick(older[category], i, 5), pick(olderTexts[category], i, 6)]
    })
    // Records are numbered before the filter, so a store that lacks some entries has gaps in its
    // ids, while the others keep theirs.
    return [...written, ...settled]
      .map((one, i) => makeLog(world, i, one))
      .filter((_, i) => world.shopId === 1 || chance(world.shopId, i) < 0.7)
      .sort((a, b) => b.complaintTime.localeCompare(a.complaintTime))
  })

/** What the store has to deal with now. */
export const waitingFeedback = (world: World) =>
  feedbackOf(world).filter(({ handleStatus, examineStatus }) => !handleStatus && examineStatus !== '0')

export const feedbackBetween = (world: World, begin?: string, end?: string) =>
  feedbackOf(world).filter(({ complaintTime }) => isBetween(complaintTime, begin, end))
/**
 * Compared as text, so that a category may come as 1 or '1'.
 */
export const ofCategory = (category: unknown, logs: FeedbackLog[]) =>
  logs.filter(({ complaintCategory }) => String(complaintCategory) === String(category))

export const complaintsOn = (world: World, day: string) =>
  ofCategory(COMPLAINT, feedbackBetween(world, day, day)).length
