import type { World } from '../api.ts'
import { chance } from '../chance.ts'
import { pastTime, stamp } from '../days.ts'
import { shopOf } from './shops.ts'

/** A sample that was tested for pesticides. */
export interface Detection {
  id: number
  shopId: number
  shopName: string
  yangpinbiaohao: string
  yangpinmingcheng: string
  /** Listed with "%". */
  jiancezhi: string
  jiancejieguo: string
  jianceriqi: string
  /** 0 where somebody reported it by hand, some of them as text. */
  deviceId: number | string
  monitoringReport: number
  monitoringReportPicture: string
}

const samples = ['小青菜', '菠菜', '韭菜', '芹菜', '豇豆', '黄瓜', '西红柿', '青椒', '苹果', '橙子', '鸡毛菜']
const DAYS = 20

/** Lists a value with its unit, however it arrives, and judges it. */
export function measured(value: unknown) {
  const percent = String(value ?? '').replace('%', '')
  return { jiancezhi: `${percent}%`, jiancejieguo: Number(percent) <= 50 ? '合格' : '不合格' }
}

/** The number of a store's next sample. */
export const numberFor = (world: World, time: string, place: number) =>
  `NC${time.slice(2, 10).replaceAll('-', '')}${world.shopId}${String(place).padStart(3, '0')}`

/** The store's tests, the newest first: three each morning, one of them made by hand. */
export const detectionsOf = (world: World) =>
  world.store.keep('pesticide tests', () =>
    Array.from({ length: DAYS * 3 }, (_, i): Detection => {
      const day = Math.floor(i / 3)
      const luck = chance(world.shopId, i)
      const time = stamp(pastTime(day, 8, 50 - (i % 3) * 12))
      const isByHand = i % 3 === 0
      return {
        id: world.id(1201 + DAYS * 3 - i),
        shopId: world.shopId,
        shopName: shopOf(world).shopName,
        yangpinbiaohao: numberFor(world, time, 3 - (i % 3)),
        yangpinmingcheng: samples[(i * 7 + world.shopId) % samples.length],
        ...measured(luck > 0.92 ? (50 + luck * 20).toFixed(1) : (luck * 45).toFixed(1)),
        jianceriqi: time,
        deviceId: isByHand ? (day % 3 ? '0' : 0) : world.id(51),
        monitoringReport: Number(isByHand && day % 2 === 0),
        monitoringReportPicture: isByHand && day % 2 === 0 ? '/demo/paper/农残检测报告.svg' : '',
      }
      // Early in the morning, today's tests are still to come.
    }).filter(({ jianceriqi }) => jianceriqi < stamp(new Date())),
  )
