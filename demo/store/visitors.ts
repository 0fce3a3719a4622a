import type { World } from '../api.ts'
import { daysAgo, hoursAgo, stamp } from '../days.ts'
import { shopOf } from './shops.ts'
import { nameOf } from './staff.ts'

export interface Visitor {
  id: number
  visitorName: string
  visitorPhone: string
  faceImage: string
  accessStartTime: string
  accessStopTime: string
  createTime: string
  /** 0 waits, 1 passed, 2 refused, 4 expired, 5 stopped. */
  checkStatus: number
  checkUser: string
  checkTime: string
  remark: string
  shopName: string
  /** 1 applied for it, 2 was registered by the store. */
  authType: number
}

/** Name, what became of the application, remark. */
const people: [name: string, checkStatus: number, remark: string][] = [
  ['钱伟', 0, '冷库压缩机检修，预计两小时'],
  ['唐晓燕', 0, '家长委员会陪餐'],
  ['阿卜杜热伊木·吐尔逊', 0, ''],
  ['罗建军', 1, '蔬菜配送'],
  ['宋佳', 1, ''],
  ['谢东', 2, '推销厨具'],
  ['叶青', 5, '除虫服务'],
  ['丁磊', 4, '消防检查'],
  ['潘春梅', 4, ''],
  ['白凯', 1, '空调清洗'],
  ['石岩', 4, '灭火器换新'],
  ['龚丽', 2, ''],
  ['万强', 4, '燃气管道检查'],
]

/** All who asked to enter the store, or were registered by it, the latest first. */
export const visitorsOf = (world: World) =>
  world.store.keep('visitors', () =>
    people.map(([name, checkStatus, remark], i): Visitor => {
      const visitorName = nameOf(world, name)
      const isOver = checkStatus === 4
      return {
        id: world.id(8101 + people.length - i),
        visitorName,
        visitorPhone: `1380571${1203 + i * 37}`,
        faceImage: `/demo/face/${visitorName}.svg`,
        accessStartTime: stamp(daysAgo(isOver ? i : 0, 9)),
        accessStopTime: stamp(daysAgo(isOver ? i : -1, 17)),
        createTime: stamp(hoursAgo(1 + i * 19)),
        checkStatus,
        checkUser: checkStatus ? nameOf(world, '陈慧') : '',
        checkTime: checkStatus ? stamp(hoursAgo(0.5 + i * 18)) : '',
        remark,
        shopName: shopOf(world).shopName,
        authType: i % 4 === 1 ? 2 : 1,
      }
    }),
  )
