/** Weight classes of a risk. */
export const SERIOUS = 2
export const WARNING = 3
export const PREVENTION = 4

/** One open risk of a store. */
export interface RiskItem {
  title: string
  tip: string
  btnTip: string
  path: string
  type: typeof SERIOUS | typeof WARNING | typeof PREVENTION
  dataType: string
  /** How often it occurs; without a number above 0 the item doesn't count. */
  num?: number
  sceneId?: number | string
  params?: SampleRisk
}

/** A value of the back end: null when it has none, undefined when it couldn't be read. */
export type Read<Data> = Data | null | undefined
type Count = Read<number | string>

const countOf = (value: Count) =>
  value === undefined || value === null || value === '' ? undefined : Number(value)

/** A risk of `num` occurrences; the first figure in the tip becomes that number. */
export function risk(
  type: RiskItem['type'],
  dataType: string,
  title: string,
  tip: string,
  btnTip: string,
  num = 0,
): RiskItem {
  return { title, tip: tip.replace(/\d+/, String(num)), btnTip, path: '', type, dataType, num }
}

/** The kinds that the list always holds, before anything was counted. */
export const baseRisks = (): RiskItem[] => [
  risk(SERIOUS, 'healthRisk', '健康证风险', '0位员工健康证存在违规风险，请尽快处理', '去更新'),
  risk(SERIOUS, 'noPeople', '离人报警', '共发生0次离人报警情况，请严肃处理', '查看详情'),
  risk(SERIOUS, 'access', '后厨人员温度异常', '当前共有0次员工出入门禁测温异常，请注意', '查看详情'),
  risk(SERIOUS, 'complaint', '客户投诉及时处理', '0条客户投诉待处理', '去处理'),
  risk(SERIOUS, 'license', '门店营业执照缺失风险', '门店营业执照已缺失，请尽快处理', '去处理'),
  risk(WARNING, 'staffUpdate', '员工人脸信息待完善', '0位员工人脸信息缺失，需要尽快补充', '去完善'),
  risk(WARNING, 'healthUpdate', '健康证更新提醒', '0位员工健康证需要更新', '去更新'),
  risk(WARNING, 'high', '烹饪间灶台温度过高', '共发生0次灶台温度过高情况，请注意', '查看详情'),
  risk(WARNING, 'rectify', '门店待整改', '有0条巡店记录待整改', '去整改'),
  risk(WARNING, 'anti', '人员出入温度异常', '当前共有0次人员测温异常，请注意', '查看详情'),
  risk(WARNING, 'ai', 'AI行为识别不合规', '共有0次行为识别不合规，请严肃处理', '查看详情'),
  risk(WARNING, 'stranger', '陌生人报警', '有0条陌生人报警记录待查看', '查看详情'),
  risk(PREVENTION, 'suggestion', '客户建议未处理', '共有0条客户建议待处理', '去处理'),
  risk(PREVENTION, 'self_check', '自检提醒', '有0个自检表待提交', '查看详情'),
]

/** The list with counts filled in, by risk kind. */
export const withCounts = (list: RiskItem[], counts: Record<string, Count>) =>
  list.map((item) => {
    if (!(item.dataType in counts)) return item
    const num = countOf(counts[item.dataType])
    return { ...item, num, tip: num === undefined ? item.tip : item.tip.replace(/\d+/, String(num)) }
  })

/**
 * The list with more risks: serious ones in front, warnings before the first warning, the rest at the end. With `as`
 * they go where risks of that weight do.
 */
export function withRisks(list: RiskItem[], added: RiskItem[], as?: RiskItem['type']) {
  const result = [...list]
  for (const item of added) {
    const firstWarning = result.findIndex(({ type }) => type === WARNING)
    const place = { [SERIOUS]: 0, [WARNING]: firstWarning, [PREVENTION]: result.length }[as ?? item.type]
    result.splice(place, 0, item)
  }
  return result
}

export interface SceneEvents {
  sceneId?: number | string
  sceneName: string
  highest?: number | string
  warn?: number | string
  prevention?: number | string
}

/** Each scene is at most one risk, by its gravest events. */
export const sceneRisks = (scenes: Read<SceneEvents[]>) =>
  (scenes ?? []).flatMap(({ sceneId = '', sceneName, highest, warn, prevention }) => {
    const levels = [
      [SERIOUS, '严重警告', highest],
      [WARNING, '门店预警', warn],
      [PREVENTION, '预防提醒', prevention],
    ] as const
    const gravest = levels.find(([, , events]) => Number(events) > 0)
    if (!gravest) return []
    const [type, text, events] = gravest
    const tip = '共有0项异常，请尽快处理'
    return [{ ...risk(type, 'scene', sceneName + text, tip, '查看详情', Number(events)), sceneId }]
  })

/** The store's operating licence, by the days until it expires; without a date it is missing. */
export function licenceRisks(daysLeft: Count): RiskItem[] {
  const days = countOf(daysLeft) ?? 0
  if (daysLeft === undefined || days > 90) return []
  const [type, title, tip] =
    days <= 20
      ? ([SERIOUS, '食堂经营许可证到期/缺失风险', '食堂经营许可证已到期或缺失，请尽快处理'] as const)
      : days < 60
        ? ([WARNING, '经营许可证临期预警', `还有${days}天到期，请及时更新`] as const)
        : ([PREVENTION, '经营许可证请及时申请更新', `还有${days}天到期，请合理安排时间申请更新`] as const)
  return [{ title, tip, btnTip: '立即更新', path: '', type, dataType: 'businese', num: 1, sceneId: '' }]
}

export interface SampleRisk {
  remark?: string
  createTime?: string
  mealType?: number | string
}

/** Samples that are due for destruction. */
export const sampleRisks = (samples: Read<SampleRisk[]>) =>
  (samples ?? []).map((params) => ({
    ...risk(PREVENTION, 'sample', '销样提醒', '', '查看详情', 1),
    tip: params.remark ?? '',
    params,
  }))

const supplierKinds = {
  'supplier-advent': {
    type: WARNING,
    title: '供货商营业执照临期风险',
    one: '门店供货商营业执照临期，请尽快处理',
    several: '有0条门店供货商营业执照临期记录，请尽快处理',
  },
  'supplier-expire': {
    type: SERIOUS,
    title: '供货商营业执照缺失/过期风险',
    one: '门店供货商营业执照缺失/过期，请尽快处理',
    several: '有0条门店供货商营业执照已缺失或过期的记录，请尽快处理',
  },
  'supplier-advent-license': {
    type: WARNING,
    title: '供货商经营许可证临期风险',
    one: '门店供货商营业执照临期，请尽快处理',
    several: '有0条门店供货商经营许可证临期记录，请尽快处理',
  },
  'supplier-expire-license': {
    type: SERIOUS,
    title: '供货商经营许可证缺失/过期风险',
    one: '门店供货商经营许可证缺失/过期，请尽快处理',
    several: '有0条门店供货商经营许可证已缺失或过期的记录，请尽快处理',
  },
} as const

/** Suppliers' licences: one risk for each kind, however many licences it concerns. */
export function supplierRisks(dataType: keyof typeof supplierKinds, licences: Count): RiskItem[] {
  const count = countOf(licences) ?? 0
  if (count <= 0) return []
  const { type, title, one, several } = supplierKinds[dataType]
  const tip = count === 1 ? one : several.replace('0', String(count))
  return [{ ...risk(type, dataType, title, '', '查看详情', 1), tip }]
}

/** How many licences expire soon, from the days that each has left. */
export const expiringSoon = (daysLeft: Read<(number | string)[]>) =>
  (daysLeft ?? []).filter((days) => Number(days) < 90).length

/** Records that wait, where there are any. */
export const waiting =
  (...[type, dataType, title, tip, btnTip]: Parameters<typeof risk>) =>
  (page: Read<{ total?: number | string }>): RiskItem[] => {
    const total = countOf(page?.total) ?? 0
    return total > 0 ? [risk(type, dataType, title, tip, btnTip, total)] : []
  }

export const acceptanceRisks = waiting(
  WARNING,
  'rkCheck',
  '原料验收风险提醒',
  '共有0条原料验收记录未完成，请尽快处理',
  '查看详情',
)
export const warehousingRisks = waiting(
  WARNING,
  'rkCheck',
  '原料入库风险提醒',
  '共有0条原料入库记录未完成，请尽快处理',
  '查看详情',
)
export const stockRisks = waiting(
  WARNING,
  'rkCheck',
  '仓库原料存储风险提醒',
  '共有0个原料存储异常，请尽快处理',
  '查看详情',
)
export const overAgeRisks = waiting(
  WARNING,
  'rkCheck',
  '员工超龄风险',
  '共有0位员工存在超龄风险，请尽快处理',
  '去处理',
)
export const healthArchiveRisks = waiting(
  PREVENTION,
  'dawgx',
  '健康档案未更新提醒',
  '共有0位大龄员工健康档案超期未更新，请尽快处理',
  '去处理',
)
export const supplierContractRisks = waiting(
  PREVENTION,
  'supplier-advent',
  '供货商合同到期风险',
  '共有0个供货商合同到期，请尽快处理',
  '去处理',
)
