/*
 * Takes the staff pages through adding, editing, disabling and deleting people, and through the
 * list's filters, doors, departments and QR code. The helpers put a photo through picking and
 * cropping and wait for its upload, so a test can go straight on to the next save. Requests are
 * recorded by a watch started before the taps; held and replaced answers bring about delays,
 * refusals and changes by others. Where the clock is fixed, that comes before the page opens. What
 * a request contains is looked at after something on the page, or a poll, has shown that it was
 * sent.
 */
import type { Locator, Page } from '@playwright/test'
import {
  button,
  card,
  chooseDays,
  dayIn,
  dialog,
  expect,
  expectPage,
  field,
  test,
  toast,
  top,
} from './app.ts'
import { drawPhoto, pickPhotos } from './photos.ts'

const pages = '/pages/access-management'
const LIST = `${pages}/staff-management/index`
const ADD = `${pages}/staff-modify/index`
const detailOf = (staffId: number) => `${pages}/staff-detail/index?staffId=${staffId}`
/**
 * The envelope that the pages take for success. The recognition test wraps a second code of 500 in
 * it, and refusals are answered without it.
 */
const ok = (data: unknown) => ({ code: 200, data })

/** Takes the part of a photo that the frame shows. */
async function crop(page: Page) {
  const cropper = dialog(page, '拖动或双指缩放图片')
  await cropper.getByRole('button', { name: '确定' }).click()
  await expect(cropper).toBeHidden()
  // Waits until no progress bar is left, so that the next tap doesn't come while the photo is
  // still on its way up.
  await expect(page.getByRole('progressbar')).toHaveCount(0)
}

/**
 * Without a photo pickPhotos gets the number 1 instead of a picture. What it then picks is refused
 * as a face in the first test, where the drawn one passes.
 */
async function takePhoto(place: Locator, photo?: Buffer) {
  await pickPhotos(place, photo ? [photo] : 1)
  await crop(place.page())
}

/** The same in the place of a photo that is there already. */
async function replacePhoto(page: Page, name: string, photo: Buffer) {
  await button(page, name).click()
  // The wait has to start before the tap on the album, since a chooser that opens unwatched isn't
  // reported later.
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '相册' }).click()
  await (await chooser).setFiles({ name: 'photo.png', mimeType: 'image/png', buffer: photo })
  await crop(page)
}

test('somebody is added in four steps, disabled and deleted', async ({ app, page }) => {
  const sent = app.watch('/business/staff/')
  await app.open(LIST)
  const clear = await drawPhoto(page, 900, 1100)
  await button(page, '新增员工').click()
  // The three defaults come by themselves, and the first step sends department and post without
  // the user choosing them, so they have to be there before the save.
  await expect(field(page, '员工编号')).toHaveValue('21')
  await expect(field(page, '所属部门')).toHaveValue('滨江第一中学食堂')
  await expect(field(page, '所属岗位')).toHaveValue('普通员工')
  await button(page, '编辑健康证').click()
  await expect(toast(page)).toHaveText('请输入员工姓名')
  await field(page, '员工姓名').fill('钱小芳')
  await top(page).getByRole('radio', { name: '女' }).click()
  // A double tap must not add the person twice: basic stands once in the list of steps below.
  await button(page, '编辑健康证').dblclick()

  // Nothing is entered here: no call.
  await button(page, '编辑门禁授权').click()
  await expect(top(page).getByText('上传正面员工照片')).toBeVisible()
  await takePhoto(top(page))
  // Going on sends the photo, and the refusal keeps the user at this step; the second try makes
  // the second face in the list of steps.
  await button(page, '身份证录入').click()
  await expect(top(page).getByText('当前照片不符合要求')).toBeVisible()
  await button(page, '查看标准图片').click()
  await expect(dialog(page, '验证失败')).toContainText('请重新上传符合要求的照片')
  await dialog(page, '验证失败').getByRole('button', { name: '确认' }).click()
  await replacePhoto(page, '重新上传', clear)
  await button(page, '身份证录入').click()

  const number = field(page, '身份证号码')
  await expect(number).toHaveValue('')
  await takePhoto(top(page).getByRole('list', { name: '人像面' }), clear)
  await expect(number).toHaveValue(/^\d{17}[\dX]$/)
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('身份证正反面需同时上传')
  await takePhoto(top(page).getByRole('list', { name: '国徽面' }), clear)
  await button(page, '保存').click()

  await expectPage(page, LIST)
  // Readings are left out. The part before the last names the step: /business/staff/basic/edit
  // would give basic. The skipped certificate is missing from the list.
  const steps = sent.filter(({ method }) => method === 'POST')
  expect(steps.map(({ path }) => path.split('/').at(-2))).toEqual(['basic', 'face', 'face', 'idCard'])
  expect(steps[0].json).toMatchObject({ staffName: '钱小芳', deptLabel: '滨江第一中学食堂', postId: 1 })
  // The last step carries the id of the new person, the name from the first step and the face of
  // the second try, steps[2], not the refused one in steps[1].
  expect(steps[3].json).toMatchObject({
    staffId: 521,
    staffName: '钱小芳',
    faceImg: steps[2].json.faceImg,
  })
  // Only what was entered travels on, nothing of the replies.
  expect(steps[3].json).not.toHaveProperty('message')

  await card(page, '钱小芳').getByText('未上传健康证').click()
  await expect(top(page).getByText(steps[3].json.staffIdCard)).toBeVisible()
  // An enabled person can't be deleted: the button comes with the disabling below.
  await expect(button(page, '删除员工')).toBeHidden()
  const enabled = top(page).getByRole('switch', { name: '员工状态' })
  await enabled.click()
  await dialog(page, '停用后该员工将无法进入门禁').getByRole('button', { name: '取消' }).click()
  await expect(enabled).toBeChecked()
  await enabled.click()
  await dialog(page, '停用后该员工将无法进入门禁').getByRole('button', { name: '确定' }).click()
  await button(page, '删除员工').click()
  await dialog(page, '是否确认删除“钱小芳”').getByRole('button', { name: '确定' }).click()
  await expectPage(page, LIST)
  // The other card is awaited first, because a list that hasn't loaded would also be without 钱小芳.
  await expect(card(page, '许新')).toBeVisible()
  await expect(card(page, '钱小芳')).toHaveCount(0)
})

test('photo and period of a new certificate belong together', async ({ app, page }) => {
  await page.clock.install({ time: new Date('2027-03-05T09:00:00+08:00') })
  await app.open(ADD)
  await field(page, '员工姓名').fill('钱小芳')
  await expect(field(page, '员工编号')).toHaveValue('21')
  await expect(field(page, '所属部门')).toHaveValue('滨江第一中学食堂')
  await expect(field(page, '所属岗位')).toHaveValue('普通员工')
  await button(page, '编辑健康证').click()
  await field(page, '结束时间').click()
  await chooseDays(page, '2027-03-05')
  await button(page, '直接保存').click()
  await expect(toast(page)).toHaveText('开始时间和结束时间需要一起选择~')
  await field(page, '开始时间').click()
  await chooseDays(page, '2027-03-01')
  // The start fills in the end, a year on less a day, and overwrites the 5 March chosen before:
  // 2027-03-01 gives 2028-02-29, as 2028 is a leap year.
  await expect(field(page, '结束时间')).toHaveValue('2028-02-29')
  await button(page, '直接保存').click()
  await expect(toast(page)).toHaveText('选择了时间需上传健康证')
  await takePhoto(top(page))
  await field(page, '结束时间').click()
  await chooseDays(page, '2027-03-05')
  await button(page, '直接保存').click()
  await expect(toast(page)).toHaveText('结束日期需在今天之后')
})

test('basic data is edited; an emptied number stays away and blocks no further save', async ({
  app,
  page,
}) => {
  // On this day somebody born in November 1975 is 51.
  await page.clock.install({ time: '2026-12-01T08:00:00+08:00' })
  const sent = app.watch('/business/staff/basic/edit')
  await app.open(detailOf(503))
  await button(page, '编辑基本信息').click()
  await expect(top(page).getByText('大龄提醒：员工年龄“51”，阈值设定50')).toBeVisible()
  await field(page, '身份证号').fill('')
  // Also for an ordinary post, which doesn't need one.
  await expect(field(page, '所属档口')).toBeVisible()
  await field(page, '所属岗位').click()
  await page.getByRole('radio', { name: '档口领料员' }).click()
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('请选择所属档口')
  await field(page, '所属档口').click()
  await page.getByRole('radio', { name: '轻食档口' }).click()
  await button(page, '保存').click()
  await expectPage(page, detailOf(503).split('?')[0])
  // An emptied number is sent as a dash, which the form then shows as an empty field. Taken for a
  // typed number, the dash would block the next save.
  expect(sent[0].json).toMatchObject({ staffId: 503, staffIdCard: '-', stallId: 4, stallName: '轻食档口' })
  await expect(top(page).getByText('厨务部').or(top(page).getByText('前厅·档口领料员'))).toBeVisible()

  await button(page, '编辑基本信息').click()
  await expect(field(page, '身份证号')).toHaveValue('')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('修改成功')
})

test('whoever leaves an editor during its save sees the new values on the page below', async ({
  app,
  page,
}) => {
  await app.open(detailOf(503))
  await button(page, '编辑基本信息').click()
  await field(page, '员工姓名').fill('钱小芳')
  const answer = await app.hold('/business/staff/basic/edit')
  await button(page, '保存').click()
  const isRead = page.waitForResponse('**/business/staff/info?*')
  await button(page, '返回').click()
  // The page below has now read the record while the save is still held, and shows the old name.
  // The new one can therefore come only from what happens after answer().
  await isRead
  await expect(top(page).getByText('钱小芳')).toBeHidden()
  answer()
  await expect(top(page).getByText('钱小芳')).toBeVisible()
})

test('a stall picker whose record lacks the post’s code can be given a stall', async ({ app, page }) => {
  const sent = app.watch('/business/staff/basic/edit')
  // The post comes as the text '3' and without its code, yet the form shows its name and insists
  // on a stall.
  await app.answer('/business/staff/info', ok({ staffName: '李建平', staffNo: 2, postId: '3', deptId: 11 }))
  await app.open(`${pages}/staff-edit/index?staffId=502`)
  await field(page, '联系方式').fill('13700001002')
  await expect(field(page, '所属岗位')).toHaveValue('档口领料员')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('请选择所属档口')
  await field(page, '所属档口').click()
  await page.getByRole('radio', { name: '轻食档口' }).click()
  await button(page, '保存').click()
  // The tap returns before the request is out; until then sent[0] is undefined and the poll goes
  // on.
  await expect.poll(() => sent[0]?.json).toMatchObject({ stallId: 4, stallName: '轻食档口' })
})

test('a read number that differs from the stored one is chosen by the user', async ({ app, page }) => {
  await app.open(detailOf(502))
  const photo = await drawPhoto(page, 900, 600)
  await button(page, '编辑身份证信息').click()
  const stored = await field(page, '身份证号码').inputValue()
  await replacePhoto(page, '重新上传人像面', photo)
  await expect(field(page, '身份证号码')).not.toHaveValue(stored)
  const read = await field(page, '身份证号码').inputValue()
  await button(page, '保存').click()
  // Neither number is chosen beforehand: confirming at once is refused, so the difference can't be
  // passed over by a hurried tap.
  const choice = dialog(page, '请确认身份证信息')
  await choice.getByRole('button', { name: '确认' }).click()
  await expect(toast(page)).toHaveText('请选择身份证号')
  await choice.getByRole('radio', { name: read }).click()
  await choice.getByRole('button', { name: '确认' }).click()
  await expectPage(page, /staff-detail/)
  await expect(top(page).getByText(read)).toBeVisible()
})

test('a number typed while the card is being read stays', async ({ app, page }) => {
  await app.open(detailOf(502))
  const photo = await drawPhoto(page, 900, 600)
  const release = await app.hold('/staff/health/archives/staffCardRecognition')
  await button(page, '编辑身份证信息').click()
  await replacePhoto(page, '重新上传人像面', photo)
  await field(page, '身份证号码').fill('330108198807251999')
  const answered = page.waitForResponse('**/staffCardRecognition')
  release()
  // The check waits until the whole reply is in; before that the typed number would stand there in
  // any case.
  await (await answered).finished()
  await expect(field(page, '身份证号码')).toHaveValue('330108198807251999')
})

test('a number that was read goes with its photo', async ({ app, page }) => {
  await app.open(detailOf(502))
  const photo = await drawPhoto(page, 900, 600)
  await button(page, '编辑身份证信息').click()
  const number = field(page, '身份证号码')
  await expect(number).not.toHaveValue('')
  const stored = await number.inputValue()
  await replacePhoto(page, '重新上传人像面', photo)
  await expect(number).not.toHaveValue(stored)
  // The request succeeds and the failure is in its data, code 500 inside ok. The number from the
  // first new photo then goes, and the stored one comes back.
  await app.answer('/staff/health/archives/staffCardRecognition', ok({ code: 500, msg: '未识别' }))
  await replacePhoto(page, '重新上传人像面', photo)
  await expect(toast(page)).toHaveText('未识别')
  await expect(number).toHaveValue(stored)
})

test('a certificate that a colleague has replaced meanwhile stays', async ({ app, page }) => {
  const sent = app.watch('/business/staff/health/edit')
  await app.open(`${pages}/edit-health/index?staffId=504`)
  await field(page, '结束日期').click()
  const end = dayIn(30)
  await chooseDays(page, end)
  const info = { healthImg: '/new.jpeg', healthStartTime: '2026-12-30', healthStopTime: '2027-12-29' }
  // Answered only once the editor has its data, so the save finds a record with another photo and
  // period than the one it opened.
  await app.answer('/business/staff/info', ok({ staffId: 504, ...info }))
  await button(page, '保存').click()
  await dialog(page, '这条记录刚被修改过').getByRole('button', { name: '继续保存' }).click()
  // Photo and start are the colleague's, and the user's end wins over 2027-12-29. The untouched
  // date goes out with dots, the picked one with slashes.
  await expect
    .poll(() => sent[0]?.json)
    .toEqual({
      staffId: '504',
      healthImg: '/new.jpeg',
      healthStartTime: '2026.12.30',
      healthStopTime: end.replaceAll('-', '/'),
    })
})

test('a certificate is cleared and a face replaced; a refusal keeps the editor open', async ({
  app,
  page,
}) => {
  const sent = app.watch('/business/staff/')
  await app.open(detailOf(504))
  await button(page, '编辑健康证信息').click()
  await button(page, '清空健康证信息').click()
  await button(page, '保存').click()
  await expectPage(page, /staff-detail/)
  expect(sent.find(({ path }) => path.endsWith('health/edit'))!.json).toEqual({ staffId: '504' })
  await expect(top(page).getByRole('button', { name: '查看健康证照片' })).toHaveCount(0)

  const photo = await drawPhoto(page, 900, 1100)
  await button(page, '更换').click()
  await replacePhoto(page, '重新上传', photo)
  await app.answer('/business/staff/face/edit', { code: 403, message: '没有权限' })
  await button(page, '确认更新').click()
  await expect(toast(page)).toHaveText('没有权限')
  await expect(top(page).getByText('仅用于门店后厨门禁授权')).toBeVisible()
  await page.unrouteAll()
  await button(page, '确认更新').click()
  await expectPage(page, /staff-detail/)
  // The refused request was recorded as well, so the last one is taken: the one that was stored.
  const { faceImg } = sent.findLast(({ path }) => path.endsWith('face/edit'))!.json
  expect(faceImg).toMatch(/\/face\/.+\.jpeg$/)
  await expect(top(page).getByRole('button', { name: '查看人脸照片' }).locator('img')).toHaveAttribute(
    'src',
    new RegExp(faceImg),
  )
})

test('a face that a colleague has replaced meanwhile is not brought back', async ({ app, page }) => {
  const sent = app.watch('/business/staff/face/edit')
  await app.open(detailOf(504))
  await button(page, '更换').click()
  // The editor has to hold the old face before the colleague replaces it. The user then saves
  // without picking a photo, and the body must name the new face.
  await expect(button(page, '确认更新')).toBeVisible()

  const colleague = await app.colleague(detailOf(504))
  await button(colleague, '更换').click()
  await replacePhoto(colleague, '重新上传', await drawPhoto(colleague, 900, 1100))
  await button(colleague, '确认更新').click()
  const newFace = top(colleague).getByRole('button', { name: '查看人脸照片' }).locator('img')
  await expect(newFace).toHaveAttribute('src', /\/face\/[^/]+\.jpeg/)

  await button(page, '确认更新').click()
  await expectPage(page, /staff-detail/)
  expect(await newFace.getAttribute('src')).toContain(sent[0].json.faceImg)
})

test('risks open the register filtered; a search that finds nobody says so', async ({ app, page }) => {
  const asked = app.watch('/business/staff/page')
  await app.open(`${LIST}?healthEvent=2&staffStatus=1`)
  await expect(card(page, '赵丽华')).toContainText('18天后到期')
  // healthEvent=2 in the address becomes the states 3,1,0 in the request, with staffStatus handed
  // on as it is. The card was awaited first, so a request has been recorded.
  expect(asked[0].query).toMatchObject({ staffStatus: '1', healthStatus: '3,1,0', size: '15' })
  await expect(button(page, '启用')).toBeVisible()
  await top(page).getByRole('tab', { name: '健康档案' }).click()
  await expect(top(page).getByText('共有20份健康档案，已启用员工18份，已停用2份')).toBeVisible()
  await top(page).getByRole('tab', { name: '员工明细' }).click()
  await expect(top(page).getByText('共18名启用员工')).toBeVisible()
  await top(page).getByRole('searchbox').fill('没有此人')
  await top(page).getByRole('searchbox').press('Enter')
  await expect(top(page).getByText('请修改搜索内容')).toBeVisible()

  await app.open(`${LIST}?risk=1`)
  await expect(card(page, '沈卫东')).toContainText('超龄')
  await expect(top(page).locator('.archive-card')).toHaveCount(1)
})

test('a ticked state of certificates counts from the next time the list is read', async ({ app, page }) => {
  const asked = app.watch('/business/staff/page')
  await app.open(LIST)
  await button(page, '健康证状态').click()
  await dialog(page, '健康证状态选择').getByText('临期').click()
  await page.keyboard.press('Escape')
  await button(page, '员工状态').click()
  await dialog(page, '员工状态选择').getByText('启用').click()
  await expect.poll(() => asked.at(-1)?.query).toMatchObject({ staffStatus: '1', healthStatus: '1' })
  // One reading from opening, one from picking the person's state; ticking 临期 and leaving by
  // Escape made none, though the tick counted in the second.
  expect(asked).toHaveLength(2)
})

test('a list that comes at the second try has its counts, too', async ({ app, page }) => {
  // Fails everything under this path, the list and its count alike. The count shows a dash rather
  // than 0, and the retry has to fetch both.
  await app.answer('/business/staff/', { status: 500 })
  await app.open(LIST)
  await expect(top(page).getByText('共-名启用员工')).toBeVisible()
  await page.unrouteAll()
  await button(page, '点击重试').click()
  await expect(top(page).getByText('共18名启用员工')).toBeVisible()
  await app.answer('/staff/health/archives/', { status: 500 })
  await top(page).getByRole('tab', { name: '健康档案' }).click()
  await expect(button(page, '点击重试')).toBeVisible()
  await page.unrouteAll()
  await button(page, '点击重试').click()
  await expect(top(page).getByText('共有20份健康档案，已启用员工18份，已停用2份')).toBeVisible()
})

test('ages of archives are whole numbers in order', async ({ app, page }) => {
  await app.open(`${LIST}?risk=2`)
  await button(page, '年龄筛选').click()
  const sheet = dialog(page, '年龄范围选择')
  for (const [least, most, fault] of [
    ['', '', '请输入年龄范围较小值'],
    ['-1', '5', '年龄范围只能输入≥0的整数'],
    ['30', '', '请输入年龄范围较大值'],
    ['30', '20', '小值不能大于大值'],
  ]) {
    // The four messages differ, so a toast left from the round before can't pass for the new one.
    await sheet.getByLabel('最小年龄').fill(least)
    await sheet.getByLabel('最大年龄').fill(most)
    await sheet.getByRole('button', { name: '确定' }).click()
    await expect(toast(page)).toHaveText(fault)
  }
  // The least age is still 30 from the last round, so the range is now 30 to 55.
  await sheet.getByLabel('最大年龄').fill('55')
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(top(page).locator('.archive-card')).toHaveText([/王秀兰/])
})

test('who can’t be disabled stays enabled; afterwards the list is read again', async ({ app, page }) => {
  await app.answer('/business/staff/status/switch', { code: 500, msg: '系统繁忙' })
  await app.open(LIST)
  const enabled = top(page).getByRole('switch', { name: '启用李建平' })
  const disable = async () => {
    await enabled.click()
    await dialog(page, '停用员工后').getByRole('button', { name: '确定' }).click()
  }
  await disable()
  await expect(toast(page)).toHaveText('修改失败')
  await expect(enabled).toBeChecked()
  await page.unrouteAll()
  await disable()
  await expect(top(page).getByText('共17名启用员工')).toBeVisible()
  await expect(card(page, '李建平')).toContainText('停用')
})

test('a QR code for the staff is saved, also before it is drawn', async ({ app, page }) => {
  await app.open(LIST)
  // Holds a file that the drawing needs, so the save is tapped while there is no picture yet; the
  // download follows once draw() lets it in.
  const draw = await app.hold(/assets\/browser-/)
  await button(page, '完善个人信息').click()
  const download = page.waitForEvent('download')
  await dialog(page, '下载二维码后，分享至员工').getByRole('button', { name: '保存图片' }).click()
  draw()
  expect((await download).suggestedFilename()).toBe('完善个人信息.png')
  await expect(toast(page)).toHaveText('已保存到系统相册')
})

test('somebody’s doors stand under their stores; who has none is told so', async ({ app, page }) => {
  await app.open(`${pages}/staff-authority/index`)
  await button(page, '查看陈慧的设备').click()
  const sheet = dialog(page, '门禁设备')
  // One section for a store, with its name and doors run together: the first has two doors, the
  // second one.
  await expect(sheet.locator('section')).toHaveText([
    '滨江第一中学食堂后厨东门(D2026041101)仓库门(D2026041102)',
    '江南实验小学食堂教工餐厅后门(D2026041107)',
  ])
  await sheet.getByRole('button', { name: '关闭' }).click()
  await button(page, '查看许新的设备').click()
  await expect(dialog(page, '无关联设备')).toBeVisible()
})

test('a refused change says why; whoever was deleted by somebody else is left', async ({ app, page }) => {
  await app.open(LIST)
  await card(page, '许新').click()
  await app.answer('/business/staff/status/switch', { code: 500, message: '不能停用店长' })
  await top(page).getByRole('switch').click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('不能停用店长')
  await expect(top(page).getByRole('switch')).toBeChecked()
  // Code 201 isn't a success here: the page says that the person is gone and goes back to the
  // list.
  await app.answer('/business/staff/status/switch', { code: 201, message: '员工不存在' })
  await top(page).getByRole('switch').click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await dialog(page, '当前员工已被删除').getByRole('button', { name: '确定' }).click()
  await expectPage(page, LIST)
})

test('what the form couldn’t read is asked for again by a tap on its field', async ({ app, page }) => {
  await app.answer('/shop/user/user/posts', { status: 500 })
  // An empty tree is a valid reply and the tap gives advice; the failed posts are read again by a
  // tap once the answers are lifted.
  await app.answer('/system/dept/treeselect', ok([]))
  await app.open(ADD)
  await field(page, '所属部门').click()
  await expect(toast(page)).toHaveText('请先前往部门管理添加部门')
  await page.unrouteAll()
  await field(page, '所属岗位').click()
  await page.getByRole('radio', { name: '厨师长' }).click()
  await expect(field(page, '所属岗位')).toHaveValue('厨师长')
})

test('of several departments at the top, “全部” takes the open one, and the others stay in reach', async ({
  app,
  page,
}) => {
  const depts = [
    { id: 1, label: '前厅部', children: [{ id: 11, label: '收银组' }] },
    { id: 2, label: '后厨部' },
  ]
  await app.answer('/system/dept/treeselect', ok(depts))
  await app.open(ADD)
  const sheet = dialog(page, '选择部门组织结构')
  // 全部 takes the department that is open: 后厨部 in the first round, though it stands second, and 前厅部
  // in the third after a switch from 后厨部. 收银组 has no children and is taken by its own button.
  for (const [steps, chosen] of [
    [['全部'], '后厨部'],
    [['前厅部', '收银组'], '收银组'],
    [['后厨部', '前厅部', '全部'], '前厅部'],
  ] as const) {
    await field(page, '所属部门').click()
    for (const name of steps) await sheet.getByRole('button', { name, exact: true }).click()
    await expect(field(page, '所属部门')).toHaveValue(chosen)
  }
})

test('the notice on faces opens by its address', async ({ app, page }) => {
  // Opened with no page before it, so the notice has to do without anything handed over.
  await app.open(`${pages}/face-explain/index`)
  await expect(top(page).getByText('正面人脸照片')).toBeVisible()
})
