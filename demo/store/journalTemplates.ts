/** The kinds of items, by their number from 1: name and picture. */
const kinds = [
  ['文本', 'align-left'],
  ['图片', 'photo'],
  ['数字', 'number-123'],
  ['日期', 'calendar'],
  ['单选项', 'circle-check'],
  ['多选项', 'list-check'],
  ['图文', 'photo-edit'],
]

/** One question with the usual answer; for pictures, their usual number. */
function ask(id: number, title: string, usual: string | number, data: object = {}) {
  // Numbers start at 1 and the list at 0, so 5 reads index 4, '单选项' with 'circle-check'. A number
  // outside 1 to 7 finds no pair, and taking it apart throws as soon as the module loads.
  const [name, icon] = kinds[id - 1]
  // The caller's data comes last and so wins over the defaults: without it a question is '普通' and
  // required.
  const question = { title, text: '', type: '普通', required: true, ...data }
  const item = { id, title: name, active: false, icon: `/files/demo/icon/deep/${icon}.svg`, data: question }
  return { item, usual }
}
export type Question = ReturnType<typeof ask>

const example = (name: string) => `/files/demo/room/${name}.svg`

/**
 * An option may itself hold a comma: the usual answer '刀具,砧板,餐盘,售餐台' names three options, not
 * four, so splitting it at commas doesn't give back the options.
 */
const daily = [
  ask(5, '操作台、灶台、地面和排水沟是否已清洁', '全部清洁', {
    type: '红牌',
    options: ['全部清洁', '部分清洁', '未清洁'],
  }),
  ask(6, '今天消毒了哪些用具和区域', '刀具,砧板,餐盘,售餐台', {
    type: '黄牌',
    options: ['刀具,砧板', '餐盘', '售餐台', '门把手', '洗手池'],
  }),
  ask(3, '留样冰箱显示的温度（℃）', '4', { type: '蓝牌', tips: '请输入0到8之间的温度' }),
  ask(4, '最后一次消毒的完成时间', '13:40', { dateType: '时:分' }),
  ask(4, '紫外线灯管下次更换的日期', '2027-06-30', { dateType: '年-月-日', required: false }),
  ask(2, '加工间清洁后的全景', 3, { min: 2, standardImgs: [example('标准：加工间'), example('标准：地面')] }),
  ask(7, '废弃物清运情况', '16:20 由环卫清运三桶，桶内外已冲洗。', {
    type: '黄牌',
    min: 1,
    tips: '写明清运时间和桶数',
    standardImgs: [example('标准：废弃物桶')],
  }),
  ask(1, '其他需要说明的情况', '', { required: false, tips: '没有可不填' }),
]

/**
 * The order matters to reviewed journals: a failed one marks the question whose place equals its
 * record number modulo 3, so only the first three places can be marked.
 */
const dining = [
  ask(5, '餐桌椅和地面是否干净无残渣', '是', { type: '黄牌', options: ['是', '否'] }),
  ask(2, '就餐区和售餐窗口', 2, { standardImgs: [example('标准：就餐区')] }),
  ask(1, '当班保洁人员', '王秀兰、朱玉珍'),
]

const coldChain = [
  ask(3, '冷藏柜温度（℃）', '3.5', { type: '红牌' }),
  ask(3, '冷冻柜温度（℃）', '-18', { type: '红牌' }),
  ask(4, '上次除霜时间', '2026-12-20 15:30', { dateType: '年-月-日 时:分', required: false }),
  ask(7, '密封条和温度计是否完好', '完好，温度计已校准。', { min: 0 }),
]

const monthly = [
  ask(6, '本月已核对的资料', '供货商资质,进货台账', {
    options: ['供货商资质', '进货台账', '从业人员健康证明', '培训记录'],
  }),
  ask(2, '食品安全公示栏', 1, { type: '蓝牌' }),
  ask(1, '本月发现的问题和整改措施', '仓库挡鼠板松动，已重新固定。'),
]

/**
 * Five templates share this one list, so a change here shows in all of them. With two questions, a
 * remainder of 2 would mark neither.
 */
const special = [ask(5, '检查结果', '符合要求', { options: ['符合要求', '需要整改'] }), ask(2, '现场照片', 1)]

/** The templates of journals. Some are no longer in use, but older journals were made from them. */
export const templates = [
  { id: 31, title: '每日自检自清表', questions: daily, needVerify: 1 },
  { id: 32, title: '餐厅环境卫生检查表', questions: dining, needVerify: 1 },
  { id: 33, title: '冷链设备每周检查表', questions: coldChain, needVerify: 0 },
  {
    id: 34,
    title: '月度食品安全自查表（含索证索票、从业人员健康管理和食品安全培训情况）',
    questions: monthly,
    needVerify: 1,
    cameraOnly: true,
  },
  { id: 35, title: '夏季防汛专项检查表', questions: special, needVerify: 0 },
  ...['开学前专项检查表', '灭鼠灭蟑记录', '油烟管道清洗记录', '燃气安全检查表'].map((title, i) => ({
    id: 36 + i,
    title,
    questions: special,
    needVerify: 0,
  })),
]
/**
 * Only template 34 sets cameraOnly; for the others it reads as undefined.
 */
export type Template = (typeof templates)[number] & { cameraOnly?: boolean }

/** The template as the app fills it in. */
export const blank = ({ title, questions }: Template) => ({
  title,
  component: questions.map(({ item }) => item),
})
