import { CUSTOMER } from '../accounts.ts'
import { byId, paged, refuse, type Api, type World } from '../api.ts'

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

const allShops = (world: World): Shop[] =>
  world.store.keep('shops', () =>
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
const healthChecks: Record<string, string> = { 2: '2', 3: '3;1' }

export default function shops(api: Api) {
  api.get('/shop/user/user/bind/shop/num', ({ world, query }) =>
    paged(
      shopsOf(world).filter(({ shopName }) => shopName.includes(query.shopName ?? '')),
      query,
    ),
  )
  // One store is bound, but may not use the app.
  api.get('/business/shop/is/wisdom/shop', ({ world, query }) =>
    shopsOf(world).some(({ shopId }) => shopId !== 5 && String(shopId) === query.shopId),
  )

  const shopOf = (world: World, id: unknown) => byId(shopsOf(world), 'shopId', id) ?? refuse('门店不存在')

  api.get('/business/shop/:id{[0-9]+}', ({ world, params }) => shopOf(world, params.id))
  api.put('/business/shop/update/address', ({ world, body }) => {
    Object.assign(shopOf(world, body.shopId), body)
  })
  api.get('/business/shop/shop/message/:id', ({ world, params }) => ({
    ...shopOf(world, params.id),
    checkModel: healthChecks[params.id] ?? '1;2',
    complaintQcode: '/demo/paper/客诉小程序码.svg',
    visitorQrcode: '/demo/paper/访客小程序码.svg',
  }))
  // Store managers and supervisors may correct addresses, stall pickers not.
  api.get('/system/user/app/:id', ({ account }) => ({
    user: { roles: [{ appAddressFlag: account.roleKey === 'shop_picking' ? 0 : 1 }] },
  }))
}
