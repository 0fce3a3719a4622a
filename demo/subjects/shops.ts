/*
 * Lists the stores, looks one up, and saves changes to its address and settings. Routes that work
 * on a single store go through the local shopOf, which refuses unknown ids, so the code after it
 * can use the store directly. Settings are held apart from the store and merged in for the message
 * route.
 */
import { byId, overwrite, paged, refuse, type Api, type World } from '../api.ts'
import { settingsOf, settle, shopsOf } from '../store/shops.ts'

export default function shops(api: Api) {
  api.get('/shop/user/user/bind/shop/num', ({ world, query }) =>
    paged(
      shopsOf(world).filter(({ shopName }) => shopName.includes(query.shopName ?? '')),
      query,
    ),
  )
  // The user is bound to one store that may not use the app.
  api.get('/business/shop/is/wisdom/shop', ({ world, query }) =>
    shopsOf(world).some(({ shopId }) => shopId !== 5 && String(shopId) === query.shopId),
  )

  // Accepts an id from a path, a query or a body, hence the unknown type.
  const shopOf = (world: World, id: unknown) => byId(shopsOf(world), 'shopId', id) ?? refuse('门店不存在')

  // Digits only, so a path with a word in this place isn't taken for an id.
  api.get('/business/shop/:id{[0-9]+}', ({ world, params }) => shopOf(world, params.id))
  api.put('/business/shop/update/address', ({ world, body }) => {
    const shop = shopOf(world, body.shopId)
    // The fields are named one by one; others in the body, such as the shopId used for the lookup,
    // are not passed on for overwriting.
    overwrite(shop, body, 'shopName', 'shopNo', 'shopType', 'shopPhone', 'shopAddress')
    overwrite(shop, body, 'shopProvince', 'shopCity', 'shopRegion', 'lat', 'lng')
  })
  api.get('/business/shop/shop/message/:id', ({ world, params }) => {
    const shop = shopOf(world, params.id)
    // Settings are spread last and win over store fields of the same name.
    return { ...shop, shopTypeName: shop.shopType, ...settingsOf(world, shop) }
  })
  // A GET that writes: the values to save stand in the query. It ends in the same settle call as
  // the POST below, which takes them from the body.
  api.get('/business/shop/add/shop/message', ({ world, query }) =>
    settle(world, shopOf(world, query.shopId), query),
  )
  api.post('/home/page/add/update/shop', ({ world, body }) => settle(world, shopOf(world, body.shopId), body))
  // Store managers and supervisors may correct addresses, stall pickers not.
  api.get('/system/user/app/:id', ({ account }) => ({
    user: { roles: [{ appAddressFlag: account.roleKey === 'shop_picking' ? 0 : 1 }] },
  }))
}
