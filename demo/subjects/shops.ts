import { CUSTOMER } from '../accounts.ts'
import { paged, type Api, type World } from '../api.ts'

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
}

/** The stores that the account is bound to. */
export const shopsOf = (world: World): Shop[] =>
  world.keep('shops', () =>
    world.account.shopIds.map((shopId) => ({
      shopId,
      shopName: names[shopId - 1],
      shopNo: `BJ${String(shopId).padStart(4, '0')}`,
      shopAddress: `杭州市滨江区江南大道${shopId * 118}号`,
      customerId: CUSTOMER.customerId,
      createTime: '2025-08-18 09:00:00',
    })),
  )

export default function shops(api: Api) {
  api.get('/shop/user/user/bind/shop/num', ({ world, query }) =>
    paged(
      shopsOf(world).filter(({ shopName }) => shopName.includes(query.shopName ?? '')),
      query,
    ),
  )
  // One store is bound, but may not use the app.
  api.get('/business/shop/is/wisdom/shop', ({ query }) => query.shopId !== '5')
}
