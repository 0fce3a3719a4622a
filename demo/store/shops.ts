import { CUSTOMER } from '../accounts.ts'
import type { World } from '../api.ts'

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
const healthChecks: Record<number, string> = { 2: '2', 3: '3;1' }

/** What a store has settled for its work. */
export const settingsOf = (world: World, { shopId }: Pick<Shop, 'shopId'> = world) =>
  world.at(shopId).store.keep('settings', () => ({
    checkModel: healthChecks[shopId] ?? '1;2',
    complaintQcode: '/demo/paper/客诉小程序码.svg',
    visitorQrcode: '/demo/paper/访客小程序码.svg',
    // When samples are taken; a lone dash for a meal that isn't served.
    breakfastMealHours: '06:30-08:30',
    lunchMealHours: '10:30-13:00',
    dinnerMealHours: '16:30-19:00',
    nightMealHours: '-',
    standardItemWeight: 125,
    sampleTime: '48',
    recruitmentSet: '1',
    manAgeMin: 55,
    manAgeMax: 60,
    womanAgeMin: 50,
    womanAgeMax: 55,
  }))
