/*
 * Lists, counts, adds and corrects pesticide tests. The reading routes share found, which filters
 * by result and day, so page, statistics and pie agree for the same query. The writing routes
 * change the list and the records that detectionsOf returns, and measured derives the stored
 * fields from the entered jiancezhi in both of them.
 */
import { byId, done, fits, nextId, paged, refuse, type Api, type World } from '../api.ts'
import { isBetween } from '../days.ts'
import { detectionsOf, measured, numberFor } from '../store/pesticides.ts'
import { shopOf } from '../store/shops.ts'

export default function pesticides(api: Api) {
  const found = (world: World, query: Record<string, string>) =>
    detectionsOf(world).filter(
      (test) =>
        fits(test, query, 'jiancejieguo') && isBetween(test.jianceriqi, query.beginTime, query.endTime),
    )
  const countOf = (world: World, query: Record<string, string>, jiancejieguo: string) =>
    found(world, query).filter((test) => test.jiancejieguo === jiancejieguo).length

  api.get('/business/nongyao/detection/page', ({ world, query }) => paged(found(world, query), query))
  api.get('/business/nongyao/detection/statistics', ({ world, query }) => {
    const total = found(world, query).length
    const pass = countOf(world, query, '合格')
    // The rate keeps both decimals, so 3 of 4 is 75.00%, but without tests it is a plain 0%.
    return { total, pass, rate: total ? `${((pass / total) * 100).toFixed(2)}%` : '0%' }
  })
  api.get('/business/nongyao/detection/pie', ({ world, query }) =>
    ['合格', '不合格'].map((name) => ({ name, value: countOf(world, query, name) })),
  )

  api.post('/business/nongyao/add/detection', ({ world, body }) => {
    const tests = detectionsOf(world)
    // Checked before the loop, so an empty request adds nothing.
    if (!body.paramsList?.length) refuse('请填写检测记录')
    for (const { jianceriqi, yangpinmingcheng, jiancezhi } of body.paramsList) {
      // Counted anew for each entry, because the ones pushed before it belong to the day too. With
      // two tests on a day, two new ones get the numbers 3 and 4.
      const ofDay = tests.filter((test) => isBetween(test.jianceriqi, jianceriqi, jianceriqi))
      tests.push({
        id: nextId(world, tests),
        shopId: world.shopId,
        shopName: shopOf(world).shopName,
        yangpinbiaohao: numberFor(world, jianceriqi, ofDay.length + 1),
        ...{ yangpinmingcheng, jianceriqi, deviceId: 0, ...measured(jiancezhi) },
        monitoringReport: body.monitoringReport,
        monitoringReportPicture: body.monitoringReportPicture ?? '',
      })
    }
    // Restores the order in place after the pushes: latest day first, and within a day the higher
    // id first.
    tests.sort((a, b) => b.jianceriqi.localeCompare(a.jianceriqi) || b.id - a.id)
    return done('保存成功')
  })
  api.get('/business/nongyao/update/detection', ({ world, query }) => {
    const test = byId(detectionsOf(world), 'id', query.id) ?? refuse('该检测记录已被删除')
    // Query values are text, so monitoringReport is turned into a number here. A picture left out
    // of the query replaces the stored one with an empty value.
    Object.assign(test, measured(query.jiancezhi), {
      monitoringReport: Number(query.monitoringReport),
      monitoringReportPicture: query.monitoringReportPicture ?? '',
    })
    return done('保存成功')
  })
}
