/*
 * Maps a risk's `dataType` to the page that handles it, with the parameters that narrow that page
 * down to the risk. Most entries are fixed pairs of path and parameters; those that depend on the
 * risk or the shop are functions, which `targetOf` calls at the tap. Small helpers keep the path
 * of a page that several risks share in one place.
 */
import type { RiskItem } from '@/features/watch/risks/risks'
import type { Params } from '@/services/navigation'
import type { Address } from '@/services/routes'

/**
 * The parameters may be left out, so a reader has to expect a pair with only a path.
 */
type Target = [path: Address, params?: Params]

/**
 * `dateType` stands after the spread, so it is 6 whatever the given parameters say.
 */
const alarms = (params: Params): Target => [
  '/pages/food-safety/alarm-census/alarm-detail/index',
  { ...params, dateType: 6 },
]
/**
 * The same page serves five risks, which differ only in the filters that they hand over.
 */
const staff = (params: Params): Target => ['/pages/access-management/staff-management/index', params]
const feedback = (params: Params): Target => ['/pages/food-safety/complaint/complaint-record/index', params]
/**
 * Both licence risks return this very array, as the four supplier risks do the one below; changing
 * a returned target would change it for the others.
 */
const licences: Target = ['/pages/shop/shop-info/index', { tab: 2 }]
const suppliers: Target = ['/pages/shop/supplier/list/index']

/** Where a risk is handled, by its kind. */
const targets: Record<string, Target | ((risk: RiskItem, shopId: number) => Target)> = {
  // The scene is known only from the risk itself, hence a function.
  scene: ({ sceneId }) => ['/pages/wisdom/wisdom-space/index/index', { sceneId }],
  noPeople: alarms({ alarmType: 3, titleName: '离人报警', from: 'risk' }),
  ai: alarms({ alarmType: 1, titleName: 'AI行为分析报警' }),
  access: ['/pages/access-management/access-event/index', { isAbnomalTemperature: 1 }],
  rectify: ['/pages/check-log/shop-rectify/rectify-list/index'],
  personnel_legacy: ['/pages/food-safety/personnel-legacy/index'],
  staffUpdate: staff({ faceVerifyStatus: 0, staffStatus: 1 }),
  healthRisk: staff({ healthEvent: 2, staffStatus: 1 }),
  healthUpdate: staff({ healthEvent: 1, staffStatus: 1 }),
  'cl-check': staff({ risk: 1 }),
  dawgx: staff({ risk: 2 }),
  complaint: feedback({ type: 2, complaintCategory: 1 }),
  suggestion: feedback({ type: 2, complaintCategory: 2 }),
  fkwcl: feedback({ type: 1 }),
  // Feedback without a reply that isn't overdue yet.
  fkwhf: feedback({ type: 0, overtimeStatus: 0 }),
  // The risk isn't needed, but the shop is the second argument, so the first has to be named.
  anti: (_, shopId) => [
    '/pages/intelligent-monitor/antiepidemic-statistics/overtemp-event/index',
    { shopId },
  ],
  businese: licences,
  license: licences,
  'supplier-advent': suppliers,
  'supplier-expire': suppliers,
  'supplier-advent-license': suppliers,
  'supplier-expire-license': suppliers,
  // The record's parameters travel as one JSON text under `query`: { id: 5 } becomes {"id":5}. The
  // page that opens has to parse it.
  sample: ({ params }) => [
    '/pages/food-safety/sample-record/detail/index',
    { query: JSON.stringify(params) },
  ],
  stranger: ['/pages/food-safety/risk/stranger-detail/index'],
  self_check: ['/pages/bill/journal/write/list/index'],
  ys_manage: ['/pages/traceability/warehous-acceptance/warehous-acceptance-list/index', { isRisk: 1 }],
  rk_manage: ['/pages/traceability/inventory-manage/inventory-list/index', { risk: 1 }],
  cc_manage: ['/pages/traceability/inventory-manage/inventory-manage-home/index', { risk: 1 }],
}

/** The page that a tap on a risk opens. A stove that is too hot has none. */
export function targetOf(risk: RiskItem, shopId: number): Target | undefined {
  // A kind without an entry gives undefined, which passes through the next line unchanged, so
  // callers must be ready for a risk that opens nothing.
  const target = targets[risk.dataType]
  return typeof target === 'function' ? target(risk, shopId) : target
}
