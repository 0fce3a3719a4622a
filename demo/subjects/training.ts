/*
 * Provides training materials in a tree of categories, the record of what a user has studied, and
 * documents for the staff. Materials, categories and documents are built once when the module
 * loads and are the same for every store, while study records are kept in the world. A record is a
 * copy of a material with its own time and flags, made by `studied`, so changing it leaves the
 * material alone.
 */
import { byId, fits, paged, refuse, type Api, type World } from '../api.ts'
import { daysAgo, stamp } from '../days.ts'

interface Category {
  id: number
  label: string
  createTime: string
  children: Category[]
}

/**
 * The age follows from the id, so that the times differ: 1211 % 90 is 41, which makes that
 * category 71 days old.
 */
const category = (id: number, label: string, children: Category[] = []): Category => ({
  id,
  label,
  createTime: stamp(daysAgo(30 + (id % 90), 9)),
  children,
})

/**
 * The tree goes four levels deep, from 1 over 12 and 121 to 1211, so whatever reads it has to
 * follow `children` at any depth.
 */
const categories = [
  category(1, '食品安全制度', [
    category(11, '进货查验与索证索票'),
    category(12, '加工操作规范', [
      category(121, '热菜', [category(1211, '大锅菜中心温度')]),
      category(122, '冷食与生食'),
    ]),
  ]),
  category(2, '设备使用与保养'),
  category(3, '新员工入职培训'),
]

/** Attachments by name, each with its size. */
const attach = (...files: [string, string][]) =>
  JSON.stringify(
    files.map(([fileName, size]) => ({
      fileName,
      size,
      path: /\.(jpg|png)$/.test(fileName) ? `/demo/paper/${fileName}` : `/demo/training/${fileName}`,
    })),
  )

/** Category, title, content, attachments. */
const library: [number, string, string, string?][] = [
  [
    1,
    '食堂食品安全管理制度汇编（2026年秋季修订版，含人员、原料、加工、留样、清洗消毒各环节）',
    '<p>本汇编适用于全体食堂从业人员。</p><ol><li>上岗前完成晨检，健康证明随身可查；</li><li>原料进货查验，做到票、证、货相符；</li><li>每餐每样食品留样不少于125克，保存48小时以上。</li></ol><p><strong>请在本周内学习完毕。</strong></p>',
    attach(['食品安全管理制度.pdf', '1.2MB'], ['洗手七步法.jpg', '356KB'], ['培训签到表.xlsx', '18KB']),
  ],
  [
    1,
    '食品安全“日管控、周排查、月调度”要点',
    '<p>日管控 & 周排查：问题当日发现 = 当日记录，整改率要求 100%。</p>',
  ],
  [11, '怎样看懂一张检验合格证明', '', attach(['检验合格证明样例.png', '482KB'])],
  [11, '供货商证照核对清单', '', attach(['核对清单.docx', '25KB'])],
  [
    12,
    '生熟分开：刀具、砧板与容器的颜色管理',
    '<p>红色处理生肉，蓝色处理水产，绿色处理蔬菜，白色处理熟食。</p>',
  ],
  [121, '红烧类菜品的加热时间', '<p>中心温度达到70℃以上，并保持1分钟。</p>'],
  [2, '蒸饭柜每日保养', '<p>断电、放水、擦净密封条，每周除垢一次。</p>', attach(['保养步骤.pdf', '640KB'])],
  [2, '（标题待补充）', ''],
  ...Array.from({ length: 13 }, (_, i): [number, string, string] => [
    3,
    `入职第${i + 1}课`,
    `<p>第${i + 1}课的学习内容。</p>`,
  ]),
]

/**
 * The id comes from the position in `library`, starting at 501. `recordsOf` names 503, 505 and
 * 507, so a row inserted near the top would make those records show other materials. The
 * attachments are JSON text; an empty one isn't parsed, as that would throw.
 */
const materials = library.map(([meansCategory, meansName, meansContent, appendix = ''], i) => ({
  meansId: 501 + i,
  meansCategory,
  meansCategoryName: nameOf(meansCategory, categories),
  meansName,
  createTime: stamp(daysAgo(3 + i * 4, 10, 30)),
  meansContent,
  appendix,
  appendixNum: appendix ? JSON.parse(appendix).length : 0,
  delFlag: 0,
}))

/**
 * Searches the tree depth first and returns an empty text if the id isn't there, which lets the
 * loop go on to the next branch. For 122 it passes 1, 11, 12, 121 and 1211 before it matches. It
 * has to remain a function declaration, because `materials` calls it further up while the module
 * loads.
 */
function nameOf(id: number, among: Category[]): string {
  for (const { id: own, label, children } of among) {
    const found = own === id ? label : nameOf(id, children)
    if (found) return found
  }
  return ''
}

/**
 * `createTime` becomes the time of study instead of that of the material, and `change` comes last
 * so that it can override the flags. The id must exist: for an unknown one the record would lack
 * the material's fields.
 */
const studied = (meansId: number, createTime: string, change = {}) => ({
  ...byId(materials, 'meansId', meansId)!,
  createTime,
  isBindShop: 1,
  ...change,
})

/** What the user has studied, the newest first. One material was deleted since, one is no longer for this store. */
const recordsOf = (world: World) =>
  world.keep('study records', () => [
    studied(505, stamp(daysAgo(2, 14, 10))),
    studied(507, stamp(daysAgo(2, 13, 55)), { delFlag: 1 }),
    studied(503, stamp(daysAgo(9, 15, 20)), { isBindShop: 0 }),
  ])

const documentCategories = ['通知公告', '操作规程', '应急预案', '表格下载'].map(
  (documentCategoryName, i) => ({
    documentCategoryId: 1 + i,
    documentCategoryName,
  }),
)

/** Documents for the staff of all stores by category: more than a page of rules, and no forms yet. */
const documents = [
  [1, '食堂开学前自查指南'],
  [1, '关于进一步规范学校食堂食品原料采购、贮存与加工全过程管理并落实陪餐制度的通知'],
  ...Array.from({ length: 25 }, (_, i) => [2, `后厨操作规程（第${i + 1}部分）`] as const),
  [3, '停电停水时的供餐预案'],
].map(([documentCategoryId, documentName], i) => ({
  documentId: 1 + i,
  documentCategoryId,
  documentName,
  createTime: stamp(daysAgo(5 + i * 6, 9)),
  documentContent: Array.from(
    { length: 12 },
    (_, step) =>
      `<h3>第${step + 1}步</h3><p>对照清单逐项检查，发现问题先处理，再记录。检查完成后由食堂负责人签字确认。</p>`,
  ).join(''),
}))

/** Training materials, and who has studied them. */
export default function training(api: Api) {
  api.get('/shop/general/information/option', () => categories)
  // Only materials filed directly under the category are listed, not those of its subcategories.
  // Without a category in the query the page is empty.
  api.get('/shop/general/information/page', ({ query }) =>
    paged(
      materials.filter(({ meansCategory }) => String(meansCategory) === query.meansCategory),
      query,
    ),
  )
  api.get('/shop/general/information/study/record/page', ({ world, query }) => paged(recordsOf(world), query))
  api.post('/shop/general/information/study/record/insert', ({ world, body }) => {
    // This check has to come first, since `studied` takes the id for granted.
    if (!byId(materials, 'meansId', body.meansId)) refuse('资料不存在')
    // Put in front to keep the newest first. Studying a material again adds another record and
    // leaves the earlier one.
    recordsOf(world).unshift(studied(body.meansId, stamp(new Date())))
  })
  api.get('/business/document/app/category/list', () => documentCategories)
  api.get('/business/document/page', ({ query }) =>
    paged(
      documents.filter((document) => fits(document, query, 'documentCategoryId')),
      query,
    ),
  )
  // Only numbers: other documents have their own addresses below this one.
  api.get(
    '/business/document/:id{[0-9]+}',
    ({ params }) => byId(documents, 'documentId', params.id) ?? refuse('资料不存在或已删除'),
  )
}
