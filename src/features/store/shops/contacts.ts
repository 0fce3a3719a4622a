import { isPhone } from '@/services/phones'
import type { Faults } from '@/ui/forms/form'
import type { ShopProfile } from './api'

/** What is wrong with a person whom the store names, and his phone. */
export function faultsOfContact(
  profile: ShopProfile,
  name: 'shopManager' | 'complaintContact',
  phone: 'contacts' | 'complaintContactPhone',
  title: string,
): Faults<ShopProfile> {
  const person = profile[name] ?? ''
  return [
    !person && [name, `${title}必须填写`],
    !/^[\u4e00-\u9fa5]+$/.test(person) && [name, `${title}必须是中文`],
    person.length > 6 && [name, `${title}字符最多6位`],
    !profile[phone] && [phone, '联系电话必须填写'],
    !isPhone(profile[phone]) && [phone, '联系电话必须以1开头长度11位'],
  ]
}
