/*
 * Gives each icon that a reading can carry a short name; the type of a reading takes its allowed
 * names from these keys, so renaming or removing one breaks the type check wherever a reading
 * still uses it.
 */
import IconAlarm from '~icons/tabler/bell'
import IconPower from '~icons/tabler/bolt'
import IconGas from '~icons/tabler/cloud'
import IconDoor from '~icons/tabler/door'
import IconHumidity from '~icons/tabler/droplet'
import IconWater from '~icons/tabler/droplet-half-2'
import IconGoods from '~icons/tabler/package'
import IconDish from '~icons/tabler/soup'
import IconDisinfection from '~icons/tabler/spray'
import IconVersion from '~icons/tabler/tag'
import IconTemperature from '~icons/tabler/temperature'
import IconPerson from '~icons/tabler/user'

export const icons = {
  alarm: IconAlarm,
  dish: IconDish,
  disinfection: IconDisinfection,
  door: IconDoor,
  gas: IconGas,
  goods: IconGoods,
  humidity: IconHumidity,
  person: IconPerson,
  power: IconPower,
  temperature: IconTemperature,
  version: IconVersion,
  water: IconWater,
}
