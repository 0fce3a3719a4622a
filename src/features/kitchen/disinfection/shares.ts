import { percent } from '@/services/decimals'
import type { StandardShares } from './deviceApi'

/** How many disinfections there were, how many met the standard, and their rate. */
export function countsOf(shares: StandardShares) {
  const values = shares.map(({ value }) => Number(value) || 0)
  const total = values.reduce((sum, value) => sum + value, 0)
  const [met = 0, missed = 0] = values
  return { total, met, missed, rate: met ? `${percent(met, total)}%` : '0%' }
}
