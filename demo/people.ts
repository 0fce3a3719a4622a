import type { World } from './api.ts'

/** Somebody who works in the store. */
export interface Staff {
  staffId: number
  staffName: string
  staffNo: string
  staffPhone: string
  staffGender: string
  postName: string
  deptName: string
  /** Object key of the face picture. */
  faceUrl: string
}

const names = [
  '陈慧',
  '李建平',
  '王秀兰',
  '张国庆',
  '赵丽华',
  '孙志强',
  '周敏',
  '吴桂芳',
  '郑海燕',
  '冯永康',
  '蒋小红',
  '沈卫东',
  '韩雪梅',
  '杨大勇',
  '朱玉珍',
  '何天宇',
  '买买提·阿不都热合曼',
  '许新',
]
const men = new Set([
  '李建平',
  '张国庆',
  '孙志强',
  '冯永康',
  '沈卫东',
  '杨大勇',
  '何天宇',
  '买买提·阿不都热合曼',
])
const posts = ['厨师长', '厨师', '切配员', '面点师', '洗消员', '打餐员', '仓管员']
const depts = ['厨务部', '面点间', '洗消间', '前厅']

/** The people of the chosen store; the same ones wherever a page shows them. */
export const staffOf = (world: World): Staff[] =>
  world.store.keep('staff', () =>
    names.map((staffName, i) => ({
      staffId: 501 + i,
      staffName,
      staffNo: `S${String(i + 1).padStart(3, '0')}`,
      staffPhone: `1370000${String(1001 + i)}`,
      staffGender: men.has(staffName) ? '男' : '女',
      postName: posts[i % posts.length],
      deptName: depts[i % depts.length],
      faceUrl: `/demo/face/${staffName}.svg`,
    })),
  )

/** The shifts that the store's staff work in. */
export const shifts = [
  { id: 1, arrangeName: '早班', startTime: '06:00', endTime: '14:00' },
  { id: 2, arrangeName: '中班', startTime: '09:30', endTime: '18:00' },
]
