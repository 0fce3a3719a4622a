import { PREVENTION, SERIOUS, WARNING, type RiskItem } from '@/features/watch/risks/risks'

/** The open risks by weight class. A kind counts once, however often it occurs; so do all samples together. */
export interface RiskData {
  seriousEvent: number
  warnEvent: number
  preventionEvent: number
}

export function countRisks(list: RiskItem[]): RiskData {
  const open = list.filter(({ num }) => Number(num) > 0)
  const of = (type: RiskItem['type']) => open.filter((item) => item.type === type)
  const preventions = of(PREVENTION)
  const samples = preventions.filter(({ dataType }) => dataType === 'sample').length
  return {
    seriousEvent: of(SERIOUS).length,
    warnEvent: of(WARNING).length,
    preventionEvent: preventions.length - Math.max(samples - 1, 0),
  }
}

export const scoreOf = ({ seriousEvent, warnEvent, preventionEvent }: RiskData) =>
  Math.max(100 - 3 * seriousEvent - 2 * warnEvent - preventionEvent, 0)

export type Band = 'blue' | 'orange' | 'red'

/** The colour of a score. */
export const bandOf = (score: number): Band => (score > 90 ? 'blue' : score > 70 ? 'orange' : 'red')

/** The colour of the gravest open risk. */
export const themeOf = ({ seriousEvent, warnEvent }: RiskData): Band =>
  seriousEvent > 0 ? 'red' : warnEvent > 0 ? 'orange' : 'blue'

export const FINE = '食堂管理一切正常'
const seriousText = (count: number) => `${count}项严重风险待处理`
const warnText = (count: number) => `${count}项食堂预警待处理`
const preventionText = (count: number) => `${count}项风险待优化`

/** What the score says, in the moment after the analysis. */
export function textOfScore(score: number, { seriousEvent, warnEvent, preventionEvent }: RiskData) {
  if (score === 100) return FINE
  if (score > 90) return preventionText(preventionEvent)
  if (score > 70) return warnText(warnEvent)
  return score > 0 ? seriousText(seriousEvent) : ''
}

/** What there is to do, the gravest first. */
export function textOfRisks({ seriousEvent, warnEvent, preventionEvent }: RiskData) {
  if (seriousEvent) return seriousText(seriousEvent)
  if (warnEvent) return warnText(warnEvent)
  return preventionEvent ? preventionText(preventionEvent) : FINE
}
