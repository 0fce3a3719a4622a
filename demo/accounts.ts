/** People who can sign in to the demo. */
export interface Account {
  userName: string
  password: string
  phoneNo: string
  userId: number
  nickName: string
  roleKey: string
  roleName: string
  is_dudao: string
  /** Ids of the stores that the account is bound to. */
  shopIds: number[]
  mustChangePassword?: boolean
}

export const CUSTOMER = { customerId: 6, customerName: '滨江教育后勤' }

const people: Account[] = [
  {
    userName: 'chenhui',
    password: 'Canteen2027',
    phoneNo: '13800000001',
    userId: 101,
    nickName: '陈慧',
    roleKey: 'shop_manager',
    roleName: '店长',
    is_dudao: '0',
    shopIds: [1],
  },
  {
    userName: 'zhoumin',
    password: 'Canteen2027',
    phoneNo: '13800000002',
    userId: 102,
    nickName: '周敏',
    roleKey: 'shop_supervisor',
    roleName: '督导',
    is_dudao: '1',
    shopIds: [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12],
  },
  {
    userName: 'lijianping',
    password: 'Canteen2027',
    phoneNo: '13800000003',
    userId: 103,
    nickName: '李建平',
    roleKey: 'shop_picking',
    roleName: '档口领料员',
    is_dudao: '0',
    shopIds: [1],
  },
  {
    userName: 'xinren',
    password: 'Canteen2027',
    phoneNo: '13800000004',
    userId: 104,
    nickName: '许新',
    roleKey: 'shop_manager',
    roleName: '店长',
    is_dudao: '0',
    shopIds: [1],
    mustChangePassword: true,
  },
]

// Copies, so that a changed password changes only that account.
const known = new Map(people.map((person) => [person.userName, { ...person }]))

/**
 * Finds an account by its name or phone number. "chenhui-2" is a twin of "chenhui" with a store and a phone number of
 * its own, so several people, or several tests, can try the same things without meeting.
 */
export function findAccount(userName: string): Account | undefined {
  const existing = known.get(userName) ?? findByPhone(userName)
  if (existing) return existing
  const original = people.find((person) => userName.startsWith(person.userName + '-'))
  if (!original) return undefined
  const phoneNo = '139' + String(10_000_000 + known.size)
  const twin = { ...original, userName, phoneNo, userId: 1000 + known.size }
  known.set(userName, twin)
  return twin
}

/** The phone number of somebody's colleague by that name; undefined if the colleague can't sign in. */
export function phoneOf(nickName: string, colleague: Account) {
  const person = people.find((one) => one.nickName === nickName)
  return person && findAccount(person.userName + colleague.userName.replace(/^[^-]+/, ''))?.phoneNo
}

export const findByPhone = (phoneNo: string) =>
  [...known.values()].find((person) => person.phoneNo === phoneNo)

/** The demo's people with what it takes to sign in, a line each. */
export function describeAccounts() {
  const purposes = ['店长，一家门店', '督导，多家门店', '档口领料员', '首次登录，须修改密码']
  return people.map(
    ({ userName, password, phoneNo }, i) =>
      `  ${userName.padEnd(12)} ${password}   ${phoneNo}   ${purposes[i]}`,
  )
}
