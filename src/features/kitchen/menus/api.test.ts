/*
 * Plays through a submission whose reply got lost, followed by a second attempt with the same
 * menu. The faked back end already lists that menu, and its review status decides whether the
 * second attempt succeeds silently or asks the user first.
 */
import { expect, test, vi } from 'vitest'
import { askUser } from '@/services/feedback'
import { CallFailed, uRequest } from '@/services/http'
import { foodSubmit, type NewMenu } from './api'

vi.mock('@/services/feedback')
vi.mock('@/services/session', () => ({ storedUser: () => undefined, getToken: () => '' }))

test.each([
  ['waits', 0, false],
  ['was passed meanwhile', 1, false],
  // The same may have been rejected before, and this one never have arrived.
  ['was rejected meanwhile', 2, true],
])('after a lost reply, a menu that %s isn’t submitted again unasked', async (_, verifyStatus, asks) => {
  const stall = { stallId: 1, stallName: '面点', chooseFoodNum: 1, foodList: [{ libraryId: 5 }] }
  // The title differs from case to case, so no two cases submit an equal menu.
  const menu: NewMenu = { shopId: 1, submitTitle: `今日菜单${verifyStatus}`, stallFoodList: [stall] }
  const row = { submitId: 9, submitTitle: menu.submitTitle, foodNum: 1, verifyStatus }
  vi.spyOn(uRequest, 'get').mockImplementation(async (path, query = {}) => {
    const asked = 'verifyStatus' in query ? String(query.verifyStatus).split(',') : undefined
    // Like a filtered list, this leaves the row out when the query names other statuses; without a
    // filter it is found.
    const records = !asked || asked.includes(String(verifyStatus)) ? [row] : []
    return { code: 200, data: (path.endsWith('page') ? { records } : [{ foodId: 5 }]) as never }
  })
  // The reset drops the calls of the case before, as the count below is for this case alone.
  const send = vi.spyOn(uRequest, 'post').mockReset().mockRejectedValue(new CallFailed())
  vi.mocked(askUser).mockReset().mockResolvedValue(false)
  await expect(foodSubmit(menu)).rejects.toThrow(CallFailed)
  // The user declines, so the second attempt fails without another post.
  if (asks) await expect(foodSubmit(menu)).rejects.toThrow(CallFailed)
  else expect(await foodSubmit(menu)).toMatchObject({ code: 200 })
  expect(send).toHaveBeenCalledOnce()
  expect(askUser).toHaveBeenCalledTimes(asks ? 1 : 0)
})
