import type { Tone } from './StatusTag.vue'

/** What the word for a state means, the same on every page. The first line that fits counts. */
const meanings: [Tone, RegExp][] = [
  // Something is wrong, or was refused.
  ['serious', /异常|不合格|不达标|退回|驳回|拒绝|失败|过期|超时|超限|缺勤|发热|重新|较差|严重/],
  // It waits for somebody.
  ['warning', /^(等?待|未)|^临期$|离线$/],
  // It is under way.
  ['deep', /中$/],
  // It is done, or in order.
  ['fine', /^已|成功|通过|合格|达标|正常|优秀|良好|好$|^在线$/],
]

export const toneOf = (state: string): Tone =>
  meanings.find(([, words]) => words.test(state))?.[0] ?? 'neutral'
