/*
 * Keeps a list of found things for a store, with who handed them in and who claimed them. The list
 * is made once per store, and the handlers search, add to, change and shorten that same array.
 * Status 1 stands for claimed, 0 for still waiting.
 */
import { byId, done, fits, nextId, overwrite, paged, refuse, type Api, type World } from '../api.ts'
import { dayOf, daysAgo } from '../days.ts'
import { nameOf } from '../store/staff.ts'

/** What lies at the counter: a dozen things, some of which were claimed. */
const itemsOf = (world: World) =>
  world.store.keep('lost items', () =>
    [
      '黑色雨伞',
      '保温杯',
      '校园卡',
      '蓝色书包',
      '近视眼镜',
      '钥匙串',
      '羽绒服',
      '耳机',
      '饭盒',
      '手表',
      '围巾',
      '课本',
    ].map((lostName, i) => ({
      id: world.id(601 + i),
      shopId: world.shopId,
      lostName,
      pickupPlace: ['一楼餐厅', '二号窗口旁', '洗手台', '门口座位'][(i + world.shopId) % 4],
      pickupTime: dayOf(daysAgo(i * 2)),
      pickupUser: i % 5 === 3 ? '' : nameOf(world, i % 2 ? '王秀兰' : '蒋小红'),
      lostPicture: `/demo/room/${lostName}.svg`,
      status: Number(i % 4 === 2),
      receiveUser: i % 4 === 2 ? '林晓' : '',
      receivePhone: i % 8 === 2 ? '13700002001' : '',
    })),
  )

export default function lostFound(api: Api) {
  const find = (world: World, id: unknown) => byId(itemsOf(world), 'id', id) ?? refuse('该失物信息已被删除')

  api.get('/lost/found/infoPage', ({ world, query }) => {
    // Without a name in the query the empty text matches every item.
    const found = itemsOf(world).filter(
      (item) => fits(item, query, 'status') && item.lostName.includes(query.lostName ?? ''),
    )
    return paged(found, query)
  })
  api.get('/lost/found/infoById', ({ world, query }) => find(world, query.id))
  api.post('/lost/found/addInfo', ({ world, body }) => {
    const items = itemsOf(world)
    // Claim details default to empty but may be sent. The status and id come last, so a new item
    // starts unclaimed whatever the body says.
    items.unshift({ receiveUser: '', receivePhone: '', ...body, status: 0, id: nextId(world, items) })
    return done('添加成功')
  })
  api.post('/lost/found/updateInfo', ({ world, body }) => {
    const item = find(world, body.id)
    overwrite(item, body, 'lostName', 'pickupPlace', 'pickupTime', 'pickupUser', 'lostPicture')
    overwrite(item, body, 'receiveUser', 'receivePhone')
    // Converted because new items and the first ones hold a number here.
    item.status = Number(body.status)
    return done('修改成功')
  })
  api.get('/lost/found/deleteInfo', ({ world, query }) => {
    const items = itemsOf(world)
    // find refuses an unknown id before splice runs; an index of -1 would remove the last item.
    items.splice(items.indexOf(find(world, query.ids)), 1)
    return done('删除成功')
  })
}
