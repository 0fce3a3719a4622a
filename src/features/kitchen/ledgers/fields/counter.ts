import { sum } from '@/services/decimals'
import type { FieldDefinition } from './definition'

type Rules = Pick<FieldDefinition, 'min' | 'max' | 'precision' | 'isShowStep' | 'stepValue'>

const stepOf = ({ isShowStep, stepValue }: Rules) => (Number(isShowStep) === 1 && Number(stepValue)) || 1

/**
 * A counter's value between its limits, with its decimals, which are at least those of a step; without any it goes down
 * to a whole number.
 */
export function inRules(value: string | number, rules: Rules) {
  // The number 0, or a word, means that there is no limit.
  const [min, max] = [Number(rules.min || -Infinity), Number(rules.max || Infinity)]
  let number = Number(value) || 0
  if (number < min) number = min
  if (number > max) number = max
  const ofStep = String(stepOf(rules)).split('.')[1]?.length ?? 0
  const decimals = Math.max(Number(rules.precision) || 0, ofStep)
  return decimals ? number.toFixed(decimals) : String(Math.floor(number))
}

/** One step up or down. */
export const step = (value: string | number, direction: 1 | -1, rules: Rules) =>
  inRules(sum([value, direction * stepOf(rules)]), rules)
