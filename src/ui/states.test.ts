/*
 * Checks toneOf word by word against the tone each state should have, the empty one included, so a
 * change to the patterns that moves one of these words fails here.
 */
import { expect, test } from 'vitest'
import { toneOf } from './states'

test('a state has the colour of what it means, whichever list it stands in', () => {
  // '不合格' also contains '合格'; it stays serious because that pattern is tried first.
  const tones = {
    serious: ['审核不合格', '不达标', '已退回', '驳回', '过期', '已过期', '整改超时', '重新整改', '缺勤'],
    warning: ['待审核', '等待审核', '未审核', '待销样', '临期', '已离线'],
    deep: ['进行中', '整改中'],
    fine: [
      '已提交',
      '已留样',
      '已验收',
      '已入库',
      '已出库',
      '已销样',
      '整改成功',
      '正常',
      '做得很好',
      '合格',
      '达标',
    ],
    neutral: ['休息', '请假', '缺失', ''],
  }
  for (const [tone, words] of Object.entries(tones))
    expect(Object.fromEntries(words.map((word) => [word, toneOf(word)]))).toEqual(
      Object.fromEntries(words.map((word) => [word, tone])),
    )
})
