import dayjs from 'dayjs'
import { CUSTOMER } from '../accounts.ts'
import type { World } from '../api.ts'
import { staffOf } from './staff.ts'

const names = [
  '滨江第一中学食堂',
  '江南实验小学食堂',
  '钱塘外国语学校第二食堂（教职工餐厅）',
  '星光&阳光幼儿园 #1 食堂',
  '滨江职业高中食堂',
  '闻涛中学食堂',
  '长河小学食堂',
  '西兴中学食堂',
  '浦沿小学食堂',
  '彩虹城幼儿园食堂',
  '奥体实验学校食堂',
  '白马湖学校食堂',
]

export interface Shop {
  shopId: number
  shopName: string
  shopNo: string
  shopAddress: string
  customerId: number
  createTime: string
  shopType: string
  shopPhone: string
  shopProvince: string
  shopCity: string
  shopRegion: string
  lat: number
  lng: number
}

/** The stores that the account is bound to. */
export const shopsOf = (world: World): Shop[] =>
  allShops(world).filter(({ shopId }) => world.account.shopIds.includes(shopId))

/** The store that the call asks for. */
export const shopOf = (world: World) => allShops(world).find(({ shopId }) => shopId === world.shopId)!

export const allShops = (world: World): Shop[] =>
  world.company.keep('shops', () =>
    names.map((shopName, i) => {
      const shopId = i + 1
      return {
        shopId,
        shopName,
        shopNo: `BJ${String(shopId).padStart(4, '0')}`,
        shopAddress: `杭州市滨江区江南大道${shopId * 118}号`,
        customerId: CUSTOMER.customerId,
        createTime: '2025-08-18 09:00:00',
        shopType: '学校食堂',
        shopPhone: `1360000${1000 + shopId}`,
        shopProvince: '浙江省',
        shopCity: '杭州市',
        shopRegion: '滨江区',
        lat: 30.208 + shopId / 500,
        lng: 120.21 + shopId / 400,
      }
    }),
  )

/** Most stores check their staff in the morning and at noon; these don't. */
const healthChecks: Record<number, [kinds: string, periods: string]> = {
  2: ['2', '10:30-11:30'],
  3: ['3;1', '17:00-18:00;06:00-08:00'],
}

/** Some stores have little to do, some are warned, others at risk: the value for the kind of a store. */
export const byKind = <Value>({ shopId }: Pick<Shop, 'shopId'>, ...values: [Value, Value, Value]) =>
  values[(shopId - 1) % 3]

/** The settings of a store. */
export const settingsOf = (world: World, { shopId }: Pick<Shop, 'shopId'> = world) =>
  world.at(shopId).store.keep('settings', () => {
    const [checkModel, checkTimeInterval] = healthChecks[shopId] ?? ['1;2', '06:00-08:30;10:30-11:30']
    const [{ staffName: manager, staffPhone: phone }] = staffOf(world.at(shopId))
    return {
      shopArea: 860 + shopId * 20,
      stallNum: 11 + shopId,
      seatNum: 600 + shopId * 10,
      watermarkLogo: '/demo/paper/企业标志.svg',

      shopManager: manager,
      contacts: phone,
      shopManagerPicture: '',
      breakfastBusinessHours: '06:30-08:30',
      lunchBusinessHours: '10:45-13:00',
      dinnerBusinessMinutes: '16:45-19:00',
      nightBusinessHours: '-',
      businessPicture: '/demo/paper/营业执照.svg',
      businessScope: '餐饮服务（集体用餐配送除外）；食品销售',
      licenseNo: `JY3330108${String(10234 + shopId)}`,
      businessLicense: '/demo/paper/食品经营许可证.svg',
      licenseValidityBeginTime: dayjs().subtract(4, 'year').format('YYYY-MM-DD'),
      licenseValidityEndTime: dayjs()
        .add(byKind({ shopId }, 412, 45, 12), 'day')
        .format('YYYY-MM-DD'),
      shopLogo: '',

      complaintContact: manager,
      complaintContactPhone: phone,
      complaintContactPicture: '',
      // When samples are taken; a lone dash for a meal that isn't served.
      breakfastMealHours: '06:30-08:30',
      lunchMealHours: '10:30-13:00',
      dinnerMealHours: '16:30-19:00',
      nightMealHours: '-',
      sampleTime: '48',
      setItemWeight: 70,
      standardItemWeight: 125,
      autoPinSample: 0,

      staffAuthSet: '2,1',
      recruitmentSet: '1',
      manAgeMin: 55,
      manAgeMax: 60,
      womanAgeMin: 50,
      womanAgeMax: 55,
      healthReport: 180,
      checkModel,
      checkTimeInterval,

      complaintQcode: '/demo/paper/客诉小程序码.svg',
      visitorQrcode: '/demo/paper/访客小程序码.svg',
    }
  })

/** Stores a whole profile: missing fields are emptied, and a blank stands for a deleted picture. */
export function settle(world: World, shop: Shop, profile: Record<string, unknown>) {
  const settings: Record<string, unknown> = settingsOf(world, shop)
  for (const name in settings) {
    if (name.endsWith('code')) continue
    const value = String(profile[name] ?? '').trim()
    // A query holds numbers as text.
    settings[name] = value && numbers.has(name) ? Number(value) : value
  }
  shop.shopAddress = String(profile.shopAddress ?? '')
}

const numbers = new Set(
  'shopArea stallNum seatNum setItemWeight standardItemWeight autoPinSample manAgeMin manAgeMax womanAgeMin womanAgeMax healthReport'.split(
    ' ',
  ),
)
