/** How long a name is where a Chinese character counts twice. */
const widthOf = (name: string) => name.length + (name.match(/[\u0100-\uffff]/g)?.length ?? 0)

/** What is wrong with the name of a switch. */
export function faultOf(name?: string | null) {
  if (!name) return '开关命名不能为空'
  if (widthOf(name) > 20) return '开关命名最长是20个字符（10个中文字）'
}
