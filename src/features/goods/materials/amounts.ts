import { isSame, type Value } from '@/services/codes'
import { money, times } from '@/services/decimals'

/** A quantity of a raw material with the price of a unit. */
interface Priced {
  number?: number | string
  price?: number | string
}

/** What it costs, to the cent; nothing while its quantity or its price is missing. */
export const amountOf = ({ number, price }: Priced) => money(times(number, price))

/** The same for lists, which tell no amount without a quantity or a price above zero. */
export const shownAmount = (item: Priced) =>
  Number(item.number) && Number(item.price) ? amountOf(item) : undefined

/** The price, also when it is 0; "--" when there is none. */
export const shownPrice = ({ price }: Pick<Priced, 'price'>) => String(price ?? '') || '--'

/** Something was wrong with it when it was delivered. */
export const isAbnormal = ({ status }: { status?: Value | null }) => isSame(status, 2)
