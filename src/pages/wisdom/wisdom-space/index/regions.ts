/** What is wrong with the name of a region. */
export function faultOf(name: string) {
  if (!name) return '区域名称不能为空'
  if (!/^[a-zA-Z0-9\u4e00-\u9fa5]+$/.test(name)) return '区域名称只能输入中英文数字'
}
