import { phoneOf } from '../accounts.ts'
import { numberOf, type World } from '../api.ts'
import { dayOf, daysAgo, stamp, timeOf, plainDay } from '../days.ts'
import { byKind, shopOf } from './shops.ts'

/** Somebody in the store's register. Morning checks, attendance, risks and the staff pages all read it. */
export interface Staff {
  staffId: number
  shopId: number
  staffName: string
  /** One to four digits. */
  staffNo: string
  staffPhone: string
  staffIdCard: string
  /** Object keys of the card's front and back, joined by a comma. */
  idCardPicture: string
  staffGender: string
  /** Known from the identity card's number. */
  staffAge?: number
  /** 1 at work, 0 disabled. */
  staffStatus: number
  postId: number
  postName: string
  postCode: string
  deptId: number
  deptName: string
  /** The stall that a stall picker picks goods for. */
  stallId?: number
  /** "1" takes part, "0" doesn't. */
  morningCheck: string
  attendance: string
  /** Object key of the face picture. */
  faceImg: string
  /** 0 none, 1 accepted, 2 not recognised. */
  faceVerifyStatus: number
  healthImg: string
  healthStartTime: string
  /** The last day; empty, or a date of zeros, without a certificate. */
  healthStopTime: string
  /** When the person was added to the register. */
  createTime: string
}

export const posts = [
  { postId: 1, postName: '普通员工', postCode: 'shop_staff' },
  { postId: 2, postName: '店长', postCode: 'shop_manager' },
  { postId: 3, postName: '档口领料员', postCode: 'shop_picking' },
  { postId: 4, postName: '厨师长', postCode: 'shop_chef' },
  { postId: 5, postName: '厨师', postCode: 'shop_cook' },
  { postId: 6, postName: '面点师', postCode: 'shop_pastry' },
  { postId: 7, postName: '仓管员', postCode: 'shop_store' },
]

export interface Dept {
  id: number
  label: string
  children?: Dept[]
  /** 1 stopped. */
  status?: number
}

/** The store's departments, as a tree. */
export const deptsOf = (world: World) =>
  world.store.keep('departments', (): Dept[] => [
    {
      id: world.id(1),
      label: shopOf(world).shopName,
      children: [
        {
          id: world.id(11),
          label: '厨务部',
          children: [
            { id: world.id(111), label: '热菜组' },
            { id: world.id(112), label: '切配组' },
          ],
        },
        { id: world.id(12), label: '面点间' },
        { id: world.id(13), label: '洗消间' },
        { id: world.id(14), label: '前厅' },
        { id: world.id(15), label: '仓库' },
        { id: world.id(16), label: '小卖部', status: 1 },
      ],
    },
  ])
const deptIds: Record<string, number> = { 厨务部: 11, 面点间: 12, 洗消间: 13, 前厅: 14, 仓库: 15 }

/** Name, sex, birthday, post, department; the stall of a stall picker. */
const register = `
陈慧 女 1984-03-12 店长 前厅
李建平 男 1988-07-25 档口领料员 厨务部 1
王秀兰 女 1975-11-02 普通员工 前厅
张国庆 男 1979-10-01 厨师长 厨务部
赵丽华 女 1982-05-17 普通员工 洗消间
孙志强 男 1991-02-08 厨师 厨务部
周敏 女 1986-09-30 仓管员 仓库
吴桂芳 女 1980-12-19 面点师 面点间
郑海燕 女 1993-04-05 档口领料员 面点间 2
冯永康 男 1985-08-14 厨师 厨务部
蒋小红 女 1990-01-27 普通员工 前厅
沈卫东 男 1965-06-06 厨师 厨务部
韩雪梅 女 1983-03-21 面点师 面点间
杨大勇 男 1989-11-11 普通员工 洗消间
朱玉珍 女 1987-07-07 普通员工 前厅
何天宇 男 1998-10-15 厨师 厨务部
买买提江 男 1990-05-20 档口领料员 厨务部 3
许新 女 2001-02-14 店长 前厅
徐阿根 男 1982-04-18 厨师 厨务部
顾小梅 女 1992-08-08 普通员工 洗消间`

/** Former colleagues: the last ones of the register. Their papers have run out. */
const FORMER = 2

/** An identity card number of this birthday, with its check digit. */
export function idCard(birthday: string, place: number) {
  const digits = `330108${birthday.replaceAll('-', '')}${String(place).padStart(3, '0')}`
  const weights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]
  const sum = weights.reduce((total, weight, i) => total + weight * Number(digits[i]), 0)
  return digits + '10X98765432'[sum % 11]
}

/** The age of somebody born on this day. */
export function ageOf(birthday: string) {
  const years = new Date().getFullYear() - Number(birthday.slice(0, 4))
  return dayOf(new Date()).slice(5) < birthday.slice(5) ? years - 1 : years
}

const surnames = [...'陈李王张赵孙周吴郑冯蒋沈韩杨朱何许徐顾钱林宋唐罗高梁谢曹彭']

/** The person who has the same place in the store that the call asks for: each store has other people. */
export function nameOf({ shopId }: World, name: string) {
  if (shopId === 1) return name
  const place = surnames.indexOf(name[0])
  if (place < 0) return name.replace('买买提', ['买买提', '艾合买提', '库尔班', '阿不都'][(shopId - 1) % 4])
  return surnames[(place + shopId * 5) % surnames.length] + name.slice(1)
}

/** Everybody in the store's register, former colleagues included. */
export const staffOf = (world: World) =>
  world.store.keep('staff', () =>
    register
      .trim()
      .split('\n')
      .map((line, i, lines): Staff => {
        const [staffName, staffGender, birthday, postName, deptName, stallId] = line.split(' ')
        const former = i >= lines.length - FORMER
        // Most health certificates are good for months, some for a few days.
        const isExpiring = byKind(world, [4], [4, 9, 14], [7, 12]).includes(i)
        const left = former ? -20 * (i - lines.length + FORMER + 1) : isExpiring ? 18 : 110 + ((i * 37) % 240)
        // New people have no picture yet; one picture was taken in the dark.
        const isNew = staffName === '许新'
        const isDark = staffName === '何天宇'
        return {
          staffId: world.id(501 + i),
          shopId: world.shopId,
          staffName: nameOf(world, staffName),
          staffNo: String(i + 1),
          staffPhone: phoneOf(nameOf(world, staffName), world.account) ?? `1370000${1001 + i}`,
          staffIdCard: idCard(birthday, 2 * i + (staffGender === '男' ? 101 : 100)),
          idCardPicture: i % 6 === 5 ? '' : `/demo/card/${staffName}.svg,/demo/card/签发机关.svg`,
          staffGender,
          staffAge: ageOf(birthday),
          staffStatus: former ? 0 : 1,
          ...posts.find((post) => post.postName === postName)!,
          deptId: world.id(deptIds[deptName]),
          deptName,
          stallId: stallId ? world.id(Number(stallId)) : undefined,
          morningCheck: '1',
          attendance: '1',
          faceImg: isNew ? '' : `/demo/face/${staffName}.svg`,
          faceVerifyStatus: isNew ? 0 : isDark ? 2 : 1,
          healthImg: `/demo/paper/${staffName}.svg`,
          healthStartTime: `${dayOf(daysAgo(365 - left))} 00:00:00`,
          healthStopTime: `${dayOf(daysAgo(-left))} 00:00:00`,
          createTime: stamp(daysAgo(isNew ? 6 : 420 + 23 * i, 9, 30)),
        }
      }),
  )

/** Who works in the store now. */
export const workersOf = (world: World) => staffOf(world).filter(({ staffStatus }) => staffStatus === 1)

/** These two are away now and then. Everybody else comes every day: the day's records name them all. */
export const mayBeAway = ({ staffId }: Staff) => [514, 515].includes(numberOf(staffId))

/** The days that a certificate is still good for; undefined without a certificate. */
export function certificateDays({ healthStopTime }: Staff) {
  const end = timeOf(plainDay(healthStopTime)).getTime()
  return end > 0 ? Math.round((end - daysAgo(0).getTime()) / 86_400_000) : undefined
}

export const certificates = { expired: 0, expiring: 1, valid: 2, missing: 3 }

export function certificateOf(person: Staff) {
  const days = certificateDays(person)
  if (days === undefined || !person.healthImg) return certificates.missing
  return days < 0 ? certificates.expired : days <= 30 ? certificates.expiring : certificates.valid
}

/** The shifts that the store's staff work in. */
export const shifts = [
  { id: 1, arrangeName: '早班', startTime: '06:00', endTime: '14:00' },
  { id: 2, arrangeName: '中班', startTime: '09:30', endTime: '18:00' },
]
