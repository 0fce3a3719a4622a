/*
 * Fills in ledger fields that need more than typing, then compares what is sent with what was
 * entered. The first test follows one record from draft through resubmission to its read-only
 * view, using the first saved request as the measure for the second. The second test replaces the
 * field definitions with two of its own to reach a month range and a lost upload. Both read the
 * requests collected by app.watch, which has to be set up before anything is saved.
 */
import type { Page } from '@playwright/test'
import { button, chooseDays, expect, expectPage, test, toast, top } from './app.ts'
import { drawPhoto, pickPhotos } from './photos.ts'
import { sign } from './signature.ts'

const WRITE = '/pages/digital-ledger/write-task/index'
const RECORD = '/pages/digital-ledger/record-detail/index'
const SAVE = '/ledger/task/record/save/or/staging'
const RECORDS = '/pages/digital-ledger/template-detail/index'
const ids = 'ledgerTemplateId=801&ledgerTaskId=901'

/**
 * Finds a field by its heading. A plain string matches part of a heading too, so a title contained
 * in another one would find both.
 */
const field = (page: Page, title: string) =>
  top(page)
    .locator('.ledger-field')
    .filter({ has: page.getByRole('heading', { name: title }) })
/** The box of a field that opens its sheet, which stands behind it. */
const openSheet = (page: Page, title: string) => field(page, title).getByRole('button').first().click()
const sheet = (page: Page, title: string) => page.getByRole('dialog', { name: title })

/**
 * The wait for the chooser starts before the click and is awaited after it, otherwise the event
 * could pass unnoticed. With an empty MIME type the file's name is what tells its kind, and 2560
 * bytes are 2560 / 1024 = 2.50KB, the size expected later.
 */
async function pickFile(page: Page, name: string) {
  const chooser = page.waitForEvent('filechooser')
  await field(page, '检定证书').getByRole('button', { name: '选择文件' }).click()
  await (await chooser).setFiles([{ name, mimeType: '', buffer: Buffer.alloc(2560) }])
}

/** What the fields of a record hold, by their titles. */
const heldBy = (fields: { assemblySet: string }[]) =>
  Object.fromEntries(
    fields.map(({ assemblySet }) => {
      // A field travels as a JSON string holding its definition and value together, so it must be
      // parsed before values can be compared.
      const { title, originValue } = JSON.parse(assemblySet)
      return [title, originValue]
    }),
  )

test('choices, dates, photos, files and a signature are kept as a draft, go back as they came, and are read', async ({
  app,
  page,
}) => {
  const saves = app.watch(SAVE)
  await app.open(`${WRITE}?${ids}`)

  await openSheet(page, '餐次')
  const meals = sheet(page, '餐次')
  // The second click on the same radio takes the choice back, hence no checked radio afterwards.
  await meals.getByRole('radio', { name: '晚餐' }).click()
  await meals.getByRole('radio', { name: '晚餐' }).click()
  await expect(meals.getByRole('radio', { checked: true })).toHaveCount(0)
  await meals.getByRole('radio', { name: '午餐' }).click()
  // A single choice counts as soon as it is clicked: closing the sheet without confirming keeps
  // 午餐.
  await meals.getByRole('button', { name: '关闭' }).click()
  await expect(field(page, '餐次')).toContainText('午餐')

  // 餐盘 is clicked twice, on and off again, so 汤碗 and 筷子 remain.
  for (const name of ['汤碗', '餐盘', '筷子', '餐盘'])
    await field(page, '消毒物品').getByRole('checkbox', { name }).click()

  const people = sheet(page, '参与人员')
  await openSheet(page, '参与人员')
  await people.getByRole('checkbox', { name: '周敏' }).click()
  await people.getByRole('checkbox', { name: '王秀兰' }).click()
  await people.getByRole('button', { name: '确定' }).click()
  // Here choices count once confirmed. Reset brings back the two confirmed people rather than
  // clearing the list, and 孙丽, ticked before a plain close, must be missing from the draft.
  await openSheet(page, '参与人员')
  await people.getByRole('checkbox', { name: '周敏' }).click()
  await people.getByRole('button', { name: '重置' }).click()
  await expect(people.getByRole('checkbox', { checked: true })).toHaveCount(2)
  await people.getByRole('checkbox', { name: '孙丽' }).click()
  await people.getByRole('button', { name: '关闭' }).click()

  await openSheet(page, '消毒柜检定有效期')
  // The range crosses a year's end, so both month and year change between its two days.
  await chooseDays(page, '2026-12-30', '2027-01-02')
  await expect(field(page, '消毒柜检定有效期').getByRole('textbox')).toHaveValue('2026-12-30 ~ 2027-01-02')

  const photos = field(page, '现场照片')
  await pickPhotos(photos, [await drawPhoto(page, 40), await drawPhoto(page, 30)])
  await expect(photos.getByText('上传成功')).toHaveCount(2)
  await pickFile(page, '消毒柜.exe')
  await expect(toast(page)).toHaveText('仅支持PDF、JPG、JPEG、PNG格式文件')
  await pickFile(page, '检定证书-2027.pdf')
  await expect(field(page, '检定证书')).toContainText('检定证书-2027.pdf')
  await expect(field(page, '检定证书')).toContainText('2.50KB')

  await openSheet(page, '当班人签名')
  const pad = sheet(page, '当班人签名')
  await pad.getByRole('button', { name: '确认提交' }).click()
  await expect(toast(page)).toHaveText('请先签名')
  await sign(page)
  await pad.getByRole('button', { name: '确认提交' }).click()
  // The button to change the signature shows that it has reached the form; saving earlier could
  // send the draft without it.
  await expect(button(page, '修改')).toBeVisible()
  await button(page, '保存草稿').click()
  await expect(toast(page)).toHaveText('草稿已保存')

  const draft = heldBy(saves[0].json.fields)
  // Extra properties are ignored here but array lengths are not, so a third person or the refused
  // .exe would fail the match.
  expect(draft).toMatchObject({
    餐次: '午餐',
    消毒物品: ['汤碗', '筷子'],
    参与人员: ['周敏', '王秀兰'],
    消毒柜检定有效期: ['2026-12-30', '2027-01-02'],
    现场照片: [{ name: 'jpeg', progress: 100, error: false }, { imageThumb: expect.anything() }],
    检定证书: [{ name: '检定证书-2027.pdf', size: '2.50' }],
  })
  // No dot may occur in the stored address, so it carries no file ending.
  expect(draft.检定证书[0].fileUrl).not.toContain('.')

  await app.open(`${RECORDS}?${ids}`)
  await top(page).locator('.record-card', { hasText: '草稿' }).first().click()
  await expectPage(page, WRITE)
  // Waits until both stored photos are back in the field before one of them is removed.
  await expect(photos.getByText('上传成功')).toHaveCount(2)
  await photos.getByRole('button', { name: '删除图片' }).first().click()
  await button(page, '提交').click()
  await expectPage(page, RECORDS)
  // All other fields must equal the draft exactly, which shows that loading and sending again
  // changes nothing. Of the photos the second remains, in the same form as before.
  expect(heldBy(saves[1].json.fields)).toEqual({ ...draft, 现场照片: [draft.现场照片[1]] })

  // The list still shows the draft until it is read anew.
  await expect(top(page).locator('.record-card').first()).not.toContainText('草稿')
  await top(page).locator('.record-card').first().click()
  await expectPage(page, RECORD)
  await expect(top(page).getByRole('heading', { name: '餐具消毒记录', exact: true })).toBeVisible()
  await expect(field(page, '参与人员')).toContainText('周敏')
  await expect(field(page, '检定证书')).toContainText('检定证书-2027.pdf')
  await expect(field(page, '现场照片').getByRole('button', { name: '查看图片' })).toHaveCount(1)
  // Reading offers no text boxes, while radios stay visible but disabled.
  await expect(top(page).getByRole('textbox')).toHaveCount(0)
  await expect(top(page).getByRole('radio', { name: '化学消毒' })).toBeDisabled()
  await expect(button(page, '提交')).toHaveCount(0)
})

test('a range of months is asked for step by step; a photo that gets lost leaves the field, the next one stays', async ({
  app,
  page,
}) => {
  const saves = app.watch(SAVE)
  // Builds a definition in the shape the form receives: the settings packed into a JSON string,
  // with an empty value to start from.
  const definition = (id: number, title: string, options: object) => ({
    assemblySet: JSON.stringify({ id, title, isShowTitle: true, originValue: '', ...options }),
  })
  await app.answer('/ledger/task/record/fields', {
    code: 200,
    data: [
      definition(6, '清洗周期', { dateType: '2', dateFormat: 'YYYY年MM月' }),
      definition(14, '清洗照片', { maxSize: 2, fileSize: 1, onlyCamera: true }),
    ],
  })
  await app.open(`${WRITE}?${ids}`)
  await openSheet(page, '清洗周期')
  await sheet(page, '开始日期').getByRole('button', { name: '下一步' }).click()
  await sheet(page, '结束日期').getByRole('button', { name: '确认' }).click()
  // \1 demands the same month on both sides, as in 2026年05月 ~ 2026年05月, because both steps are
  // confirmed without changing anything.
  await expect(field(page, '清洗周期').getByRole('textbox')).toHaveValue(/^(\d{4}年\d\d月) ~ \1$/)

  // Of the two photos picked next, one upload gets no reply and the other goes through, leaving
  // one success.
  await app.loseReply('/common/picture/cos')
  await pickPhotos(field(page, '清洗照片'), 2, '相机')
  await expect(toast(page)).toHaveText('图片上传失败，请稍后重试')
  await expect(field(page, '清洗照片').getByText('上传成功')).toHaveCount(1)
  await button(page, '提交').click()
  await expect.poll(() => saves.length).toBe(1)
  // The fields are sent in the order of their definitions, months first.
  const [months, photos] = saves[0].json.fields
  // A range is split over two values, start and end, which are equal here because the same month
  // was confirmed twice.
  expect(months.ledgerFieldValue).toBe(months.ledgerFieldValue1)
  // The photos are a JSON list inside a string; one entry means the lost photo is not sent along.
  expect(JSON.parse(photos.ledgerFieldValue)).toHaveLength(1)
})
