import type { MaterialFacts } from './api'

/** A material's units; the first one is the usual one. */
export const unitsOf = ({ unit }: Pick<MaterialFacts, 'unit'>) => unit?.split('、').filter(Boolean) ?? []

/** A material's whole number: its category's, then its own. */
export const materialNumber = ({ rawTypeNo, rawNo }: MaterialFacts) => `${rawTypeNo ?? ''}${rawNo ?? ''}`
