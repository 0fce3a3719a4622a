import { isSame } from '@/services/codes'
import { money } from '@/services/decimals'
import { parseJson } from '@/services/json'

/** The rule behind a penalty. */
export interface ExamineRegulation {
  examineTypeName?: string
  examineRegulations?: string
  /** HTML */
  regulationsDetail?: string
  /** "2": every further time costs more. */
  punishCumulative?: string | number
  /** 1: fines are amounts of money. */
  punishType?: string | number
  punishDetailList?:
    { punishNum?: string | number; punishSum?: string | number; deductPoints?: string | number }[] | null
}

/** Records hold the rule as JSON text. */
export const readRegulation = (text: string | null | undefined) => parseJson<ExamineRegulation>(text, {})

/** What each time costs. */
export const punishments = ({ punishDetailList, punishCumulative, punishType }: ExamineRegulation) =>
  (punishDetailList ?? []).map(({ punishSum, deductPoints }, i) => ({
    time: isSame(punishCumulative, 2) ? String(i + 1) : '-',
    fine: (isSame(punishType, 1) && money(punishSum)) || punishSum,
    points: deductPoints,
  }))
