import { paged, type Api } from '../api.ts'
import { dayOf, daysAgo } from '../days.ts'

const changes = [
  '新增留样标签打印\n修复晨检统计月份切换的问题',
  '首页风险分析更快\n数字化台账支持草稿',
  '新增餐具消毒记录\n优化拍照上传',
  '入库验收支持索证索票\n修复已知问题',
]

/** 25 releases, the newest first. */
const versions = Array.from({ length: 25 }, (_, i) => ({
  versionNo: i < 4 ? `1.17.${3 - i}` : `1.${20 - i < 0 ? 0 : 20 - i}.0`,
  updateTime: `${dayOf(daysAgo(12 + i * 21))} 10:00:00`,
  upgradeDesc: changes[i % changes.length],
}))

/** The app's releases. */
export default function versionList(api: Api) {
  api.get('/app/version/page', ({ query }) => paged(versions, query))
  // The app asks for it when it starts, signed in or not.
  api.open('POST', '/app/version/latest/get', () => versions[0])
}
