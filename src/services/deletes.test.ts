/*
 * Checks when a refused deletion counts as done: only if a successful look at the list no longer
 * finds the entry. The fake back end keeps its dishes in an array that deletion and list share.
 */
import { expect, test, vi } from 'vitest'
import { isAmong } from './creates'
import { deletes } from './deletes'
import { CallFailed, type Reply } from './http'

vi.mock('./feedback')

/** A back end with dishes, which refuses to delete those it doesn't have, and those that are cooked now. */
function kitchen(...dishes: string[]) {
  const list = vi.fn(async (): Promise<Reply<string[]>> => ({ code: 200, data: dishes }))
  const remove = vi.fn(async (dish: string): Promise<Reply> => {
    if (!dishes.includes(dish) || dish === '汤') return { code: 500, message: '操作失败', data: null }
    dishes.splice(dishes.indexOf(dish), 1)
    return { code: 200, data: null }
  })
  return { dishes, list, remove, drop: deletes(remove, (dish) => isAmong(list(), (one) => one === dish)) }
}

test('a deletion whose reply got lost is done at the next try', async () => {
  const { dishes, remove, drop } = kitchen('番茄', '土豆')
  // The dish is removed before the call fails, as when only the reply gets lost. The next try is
  // refused with 500, but the list no longer has the dish, which turns that into a 200.
  remove.mockImplementationOnce(async (dish) => {
    dishes.splice(dishes.indexOf(dish), 1)
    throw new CallFailed()
  })
  await expect(drop('番茄')).rejects.toThrow(CallFailed)
  expect(await drop('番茄')).toMatchObject({ code: 200 })
  expect(dishes).toEqual(['土豆'])
})

test('what is still there, or may be, stays refused', async () => {
  const { list, drop } = kitchen('汤')
  expect(await drop('汤')).toMatchObject({ code: 500, message: '操作失败' })
  // An empty list proves nothing if its own code isn't 200, so the refusal stands.
  list.mockResolvedValueOnce({ code: 500, data: [] })
  expect(await drop('番茄')).toMatchObject({ code: 500, message: '操作失败' })
  list.mockRejectedValueOnce(new CallFailed())
  expect(await drop('番茄')).toMatchObject({ code: 500, message: '操作失败' })
})
