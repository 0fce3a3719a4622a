/*
 * Checks that the figures above the list of disinfections act as its filter and agree with it. The
 * figures and the rows come from two requests, watched separately, because a chosen figure may
 * narrow the rows but not the figures themselves. The last step refuses the figures to see what is
 * shown in their place.
 */
import { button, expect, test, top } from './app.ts'

const PAGE = '/pages/Intelligent/disinfect-record/index'

test('figures of devices filter the list below them, and a refused one is no zero', async ({ app, page }) => {
  const figure = (text: string) => top(page).locator('.figure-tabs button', { hasText: text })
  // Takes the first run of digits in the figure's text, and throws if there is none.
  const countOf = async (text: string) => Number((await figure(text).innerText()).match(/\d+/)![0])
  const period = (name: string) => top(page).getByRole('tab', { name })
  const runs = top(page).locator('article')
  const shares = app.watch('/videos/disinfect/buffet/pie')
  const rows = app.watch('/videos/disinfect/buffet/page')
  await app.open(PAGE)
  await expect(runs.first()).toContainText('消毒时长')
  await top(page).getByRole('tab', { name: '餐饮具消毒' }).click()
  const [total, count] = [await countOf('消毒总数'), await countOf('不达标数')]
  expect(count).toBeGreaterThan(0)
  await figure('不达标数').click()
  await expect(runs).toHaveCount(count)
  await expect(runs.filter({ hasText: '不达标' })).toHaveCount(count)

  // A new period keeps the filter of the list, while its figures count everything.
  await period('30天').click()
  await expect.poll(() => rows.at(-1)!.query.isStandard).toBe('false')
  await expect.poll(() => shares.length).toBe(2)
  expect(shares[1].body).not.toContain('isStandard')
  // A longer period must bring a larger total, which shows that the figures were read again.
  await expect.poll(() => countOf('消毒总数')).toBeGreaterThan(total)

  // A tap on the open tab begins anew.
  await top(page).getByRole('tab', { name: '餐饮具消毒' }).click()
  await expect(figure('消毒总数')).toHaveAttribute('aria-pressed', 'true')
  await expect.poll(() => shares.length).toBe(3)

  await app.answer('/videos/disinfect/buffet/pie', { code: 500, msg: '系统繁忙' })
  await period('昨天').click()
  // A refused answer removes the figures and offers another try, as a 0 would claim that nothing
  // fell short.
  await expect(button(page, '点击重试')).toBeVisible()
  await expect(figure('不达标数')).toHaveCount(0)
})
