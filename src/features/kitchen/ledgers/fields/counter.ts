import { sum } from '@/services/decimals'
import type { FieldDefinition } from './definition'

type Rules = Pick<FieldDefinition, 'min' | 'max' | 'precision' | 'isShowStep' | 'stepValue'>

/** A counter's value between its limits, with its decimals; without any it goes down to a whole number. */
export function inRules(value: string | number, { min, max, precision }: Rules) {
  let number = Number(value) || 0
  // A limit of the number 0 is none.
  if (min) number = Math.max(number, Number(min))
  if (max) number = Math.min(number, Number(max))
  const decimals = Number(precision) || 0
  return decimals ? number.toFixed(decimals) : String(Math.floor(number))
}

/** One step up or down. */
export function step(value: string | number, direction: 1 | -1, rules: Rules) {
  const size = Number(rules.isShowStep) === 1 ? Number(rules.stepValue) || 1 : 1
  return inRules(sum([value, direction * size]), rules)
}
