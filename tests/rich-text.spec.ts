import { expect, test } from './app.ts'

test('a document can neither run anything nor take the app’s place', async ({ page, app, context }) => {
  const data = `<p>第一条</p><img src="/none" onerror="window.harmed=true"><script>window.harmed=true</script>
    <a href="javascript:window.harmed=true">坏链接</a> <a href="https://example.com/law">法规全文</a>
    <form action="https://example.com"><input name="password"></form>`
  await app.answer('/common/doc/protocol/4', { code: 200, data })
  await context.route('https://example.com/**', (route) => route.fulfill({ body: 'law' }))
  await app.open('/pages/security/agreement/index')
  await expect(page.getByText('第一条')).toBeVisible()
  await page.getByText('坏链接').click()
  expect(await page.evaluate(() => 'harmed' in window)).toBe(false)
  await expect(page.locator('.rich-text input')).toHaveCount(0)

  const opened = context.waitForEvent('page')
  await page.getByText('法规全文').click()
  expect((await opened).url()).toBe('https://example.com/law')
  await expect(page.getByText('第一条')).toBeVisible()
})
