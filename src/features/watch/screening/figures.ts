import type { Value } from '@/services/codes'
import { money, percent } from '@/services/decimals'
import type { OvertempEvent } from './api'

/**
 * The share of those who passed a check, and the rest of all who came in. A share below 0.01% counts as that much, even
 * if it is nobody.
 */
export function ratesOf(passed: Value | null | undefined, all: Value | null | undefined) {
  if (!Number(all)) return ['0%', '0%']
  const share = percent(Number(passed) || 0, all)
  if (Number(share) < 0.01) return ['0.01%', '99.99%']
  return [`${share}%`, `${money(100 - Number(share))}%`]
}

/** Cut, not rounded: 37.29 must not become a fever of 37.3. */
export const temperatureOf = ({ temperature }: Pick<OvertempEvent, 'temperature'>) =>
  `${String(temperature ?? '--').slice(0, 4)}℃`
