/*
 * Serves one agreement whose HTML mixes ordinary content with scripts, a script link, a form, a
 * drawing and an image map, and checks what is left of it in a single run. First nothing may have
 * run and the dangerous elements must be gone, then the formatting must still be there. After that
 * the links are followed: two open tabs, one downloads a file and one scrolls to an anchor, while
 * the page stays on its route.
 */
import { expect, expectPage, test } from './app.ts'

test('a document can neither run anything nor take the app’s place', async ({ page, app, context }) => {
  const data = `<p>第一条</p><img src="/none" onerror="window.harmed=true"><script>window.harmed=true</script>
    <a href="javascript:window.harmed=true">坏链接</a> <a href="https://example.com/law">法规全文</a>
    <a href="www.example.com/news">简报</a> <a href="#第九条">见第九条</a> <a href="/none">旧附件</a>
    <a href="/files/demo/paper/301-检测报告.pdf">检测报告</a>
    <form action="https://example.com"><input name="password"></form>
    <svg width="90" height="30"><a href="https://example.com/drawing"><text y="20">图中链接</text></a></svg>
    <img src="/icon.svg" usemap="#m" width="90" height="30" alt="图中区域">
    <map name="m"><area href="https://example.com/area" shape="rect" coords="0,0,90,30"></map>
    <p style="color: rgb(1, 2, 3)">带样式的文字</p><table><tr><td>表格</td></tr></table>
    <div style="height: 1500px"></div><p><a name="第九条">第九条</a></p>`
  await app.answer('/common/doc/protocol/4', { code: 200, data })
  await context.route(/example\.com/, (route) => route.fulfill({ body: 'law' }))
  await app.open('/pages/security/agreement/index')
  await expect(page.getByText('第一条')).toBeVisible()
  await page.getByText('坏链接').click()
  // Checked after the click, so it covers the image's error handler and the script element as well
  // as the link.
  expect(await page.evaluate(() => 'harmed' in window)).toBe(false)
  await expect(page.locator('.rich-text :is(input, svg, map, [usemap])')).toHaveCount(0)
  await page.getByAltText('图中区域').click()
  await expect(page.getByText('带样式的文字')).toHaveCSS('color', 'rgb(1, 2, 3)')
  await expect(page.getByRole('cell', { name: '表格' })).toBeVisible()

  for (const [text, url] of [
    ['法规全文', 'https://example.com/law'],
    ['简报', 'https://www.example.com/news'],
  ]) {
    // The wait begins before the click, because a tab that opens at once would otherwise be
    // missed.
    const opened = context.waitForEvent('page')
    await page.getByText(text).click()
    expect((await opened).url()).toBe(url)
  }
  // In the app's own origin a file could run: it is saved, not shown.
  const saved = page.waitForEvent('download')
  await page.getByText('检测报告').click()
  expect((await saved).suggestedFilename()).toBe('301-检测报告.pdf')
  await page.getByText('旧附件').click()
  await page.getByText('见第九条').click()
  await expect(page.getByText('第九条', { exact: true })).toBeInViewport()
  await expectPage(page, '/pages/security/agreement/index')
  // This page and the two tabs of the loop make three: neither the download nor the link to
  // "/none" has opened another.
  expect(context.pages()).toHaveLength(3)
})
