import type { Region } from '@/features/watch/devices/deviceRows'

/** What is wrong with the name of a region. */
export function faultOf(name: string) {
  if (!name) return '区域名称不能为空'
  if (!/^[a-zA-Z0-9\u4e00-\u9fa5]+$/.test(name)) return '区域名称只能输入中英文数字'
}

/** The regions as they are now, with only those fields changed that the user has changed. */
export const withChanges = (now: Region[], before: Region[], edited: Region[]) =>
  now.map((region, i) => {
    const changed = Object.entries(edited[i] ?? {}).filter(
      ([name, value]) => value !== before[i][name as keyof Region],
    )
    return { ...region, ...Object.fromEntries(changed) } as Region
  })
