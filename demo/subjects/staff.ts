/*
 * Manages a store's staff: the list, the forms for basic data, health certificate, identity card
 * and face, and the doors a face opens. A person is created by the basic form, and the other forms
 * then look that person up by id and fill in their part. Photos are uploaded first and referred to
 * by key; setFace looks the key up again to judge the picture. The functions change the person's
 * record directly, so later requests see the result.
 */
import { createHash, randomUUID } from 'node:crypto'
import {
  byId,
  done,
  fits,
  isAmong,
  nextId,
  overwrite,
  paged,
  refuse,
  type Api,
  type Call,
  type World,
} from '../api.ts'
import { isBetween, stamp } from '../days.ts'
import { pictures } from '../pictures.ts'
import { allShops } from '../store/shops.ts'
import { stallsOf } from '../store/stalls.ts'
import {
  ageOf,
  certificateDays,
  certificateOf,
  deptsOf,
  idCard,
  posts,
  staffOf,
  type Dept,
  type Staff,
} from '../store/staff.ts'

/** Doors that open to a face, and by whose departments they are used; a manager's face opens all of them. */
const doors = [
  { shopId: 1, deviceName: '后厨东门', deviceSn: 'D2026041101', depts: ['厨务部', '面点间', '洗消间'] },
  { shopId: 2, deviceName: '教工餐厅后门', deviceSn: 'D2026041107', depts: [] },
  { shopId: 1, deviceName: '仓库门', deviceSn: 'D2026041102', depts: ['仓库', '厨务部'] },
]

/**
 * Shared with setBasics as the list of plain fields; the const assertion lets overwrite check each
 * name against its type.
 */
const fieldsOfBasics = ['staffName', 'staffNo', 'staffPhone', 'staffIdCard', 'staffGender'] as const

/** The name of a department, anywhere in the tree. */
const deptName = (depts: Dept[], id: unknown): string =>
  depts
    .map((dept) => (String(dept.id) === String(id) ? dept.label : deptName(dept.children ?? [], id)))
    .find(Boolean) ?? ''

/** Stores the fields of a person's form, with the names and the age that follow from them. */
function setBasics(world: World, person: Staff, body: Partial<Staff>) {
  if (!body.staffName) refuse('员工姓名不能为空')
  // The person is left out of the comparison, so an edit can keep its own staffNo.
  const others = staffOf(world).filter(({ staffId }) => staffId !== person.staffId)
  if (others.some(({ staffNo }) => staffNo === body.staffNo)) refuse('员工编号已存在')
  overwrite(person, body, ...fieldsOfBasics, 'morningCheck', 'attendance')
  setIdCard(person, body.staffIdCard)
  const post = byId(posts, 'postId', body.postId) ?? refuse('岗位不存在')
  const deptId = Number(body.deptId)
  // A missing, unreadable or zero stall id all become undefined, which means no stall.
  const stallId = Number(body.stallId) || undefined
  // The post's fields and the department's name are copied into the person, so they must be set
  // again here whenever the post or department changes.
  Object.assign(person, { ...post, stallId, deptId, deptName: deptName(deptsOf(world), deptId) })
}

function setIdCard(person: Staff, staffIdCard = '') {
  // Skips six digits and takes the next eight as year, month and day; slice drops the full match
  // and leaves the three groups. A number that doesn't fit is stored all the same, with the age
  // undefined.
  const birthday = staffIdCard.match(/^\d{6}(\d{4})(\d{2})(\d{2})/)?.slice(1)
  Object.assign(person, { staffIdCard, staffAge: birthday && ageOf(birthday.join('-')) })
}

/** How wide an uploaded JPEG is: it stands in the frame's header. */
function widthOf(bytes: Uint8Array) {
  const data = Buffer.from(bytes)
  // Starts behind the two-byte start marker and hops from segment to segment. A segment's length
  // counts its own two bytes but not the marker, so one at 2 with length 16 leads to 20. The bound
  // keeps the read of the width, at offsets 7 and 8, inside the data.
  for (let at = 2; at + 9 < data.length; at += 2 + data.readUInt16BE(at + 2))
    if (data[at + 1] >= 0xc0 && data[at + 1] <= 0xc3) return data.readUInt16BE(at + 7)
  // No frame header was found, as in a file that isn't a JPEG; 0 makes isClear turn it down.
  return 0
}
/** Small pictures show too little of a face or a card. */
const isClear = (bytes: Uint8Array) => widthOf(bytes) >= 200

function setFace(person: Staff, faceImg = '') {
  const photo = pictures.find(faceImg)
  // Drawn pictures are SVG and have no JPEG header to measure, so they skip the test of width.
  const isDrawn = photo?.type === 'image/svg+xml'
  // A picture that failed before can't pass by being sent again; a different one is judged afresh.
  const wasRefused = person.faceVerifyStatus === 2 && faceImg === person.faceImg
  if (!photo || wasRefused || !(isDrawn || isClear(photo.bytes))) refuse('人脸识别失败，请上传清晰的正面照片')
  Object.assign(person, { faceImg, faceVerifyStatus: 1 })
}

function addPhotos(api: Api) {
  // Checks that the field really holds a file, since a form can also carry text under that name.
  const photoOf = ({ body }: Call) => (body.file instanceof File ? body.file : refuse('请选择要上传的图片'))

  api.post('/common/upload/cos', async (call) => {
    // The random part gives each upload its own key, so a new photo doesn't replace an earlier
    // one. The client gets the key back and sends it with the form that uses the photo.
    const key = `/staff/${call.body.cusId}/${call.body.type}/${randomUUID()}.jpeg`
    await pictures.keep(key, photoOf(call))
    return key
  })
  // The demo doesn't read the card: it makes up a number for each picture.
  api.post('/staff/health/archives/staffCardRecognition', async (call) => {
    const bytes = new Uint8Array(await photoOf(call).arrayBuffer())
    // Answered as a result with a code, not through refuse, so the message can suggest typing the
    // number in.
    if (!isClear(bytes)) return { code: 500, msg: '未识别到身份证号，请重新拍摄或手动输入' }
    // The first four bytes of the hash drive everything below, so the same picture gives the same
    // number again.
    const [year, month, day, place] = createHash('md5').update(bytes).digest()
    const two = (value: number) => String(value).padStart(2, '0')
    // The remainders keep each part in range: years from 1975 to 1999, months 1 to 12, and days up
    // to 28, which exist in every month. A first byte of 60 gives 1985, a second of 14 gives 03.
    const birthday = `${1975 + (year % 25)}-${two(1 + (month % 12))}-${two(1 + (day % 28))}`
    return { code: 200, idCard: idCard(birthday, place), msg: '识别成功' }
  })
}

export default function staff(api: Api) {
  // Shared by the page and the count, so both go by the same filters. Newest first.
  const listed = (world: World, query: Record<string, string>) =>
    staffOf(world)
      .filter((person) => fits(person, query, 'faceVerifyStatus', 'staffStatus'))
      .filter(
        (person) =>
          person.staffName.includes(query.staffName ?? '') &&
          isBetween(person.createTime, query.beginTime, query.endTime) &&
          isAmong(query.healthStatus, certificateOf(person)),
      )
      .sort((a, b) => b.createTime.localeCompare(a.createTime))
  // Carries its own code, 201, which sets a deleted person apart from other refusals.
  const find = (world: World, id: unknown) =>
    byId(staffOf(world), 'staffId', id) ?? refuse('当前员工已被删除', 201)

  api.get('/business/staff/page', ({ world, query }) => {
    const page = paged(listed(world, query), query)
    // The days of the certificate are added after paging, so they are worked out just for the rows
    // that are sent.
    return { ...page, records: page.records.map((person) => ({ ...person, day: certificateDays(person) })) }
  })
  api.get(
    '/business/staff/start/count',
    ({ world, query }) => listed(world, query).filter(({ staffStatus }) => staffStatus === 1).length,
  )
  api.get('/business/staff/info', ({ world, query }) => {
    const person = find(world, query.staffId)
    return { ...person, stallName: byId(stallsOf(world), 'stallId', person.stallId)?.stallName }
  })
  api.put('/business/staff/status/switch', ({ world, body }) => {
    find(world, body.staffId).staffStatus = Number(body.status)
    return done(Number(body.status) ? '启用成功' : '停用成功')
  })
  api.delete('/business/staff/delete', ({ world, query }) => {
    const person = find(world, query.staffIds)
    // Someone active has to be switched off first; the code 202 tells this case from a person who
    // is gone.
    if (person.staffStatus === 1) refuse('当前员工已启用', 202)
    // Removes from the list in place and so relies on staffOf giving the same list on each call.
    staffOf(world).splice(staffOf(world).indexOf(person), 1)
    return done('删除成功')
  })

  // One above the highest number in use. The extra 0 covers a store without staff, which then
  // starts at 1.
  api.get('/business/staff/get/staffNo', ({ world }) =>
    String(Math.max(0, ...staffOf(world).map(({ staffNo }) => Number(staffNo))) + 1),
  )
  api.get('/shop/user/user/posts/:id', () => posts)
  // A stall has one picker.
  api.get('/shop/stall/pickingSelectStall', ({ world, query }) =>
    stallsOf(world).filter(({ stallId }) =>
      staffOf(world).every(
        (person) => person.stallId !== stallId || String(person.staffId) === query.staffId,
      ),
    ),
  )

  api.post('/business/staff/basic/add', ({ world, body }) => {
    const staffId = nextId(world, staffOf(world), 'staffId')
    const photos = { idCardPicture: '', faceImg: '', faceVerifyStatus: 0, healthImg: '' }
    const certificate = { healthStartTime: '0000-00-00 00:00:00', healthStopTime: '0000-00-00 00:00:00' }
    // Not complete yet, in spite of the cast: the name, post and department are filled in by
    // setBasics.
    const person = { staffId, shopId: world.shopId, staffStatus: 1, createTime: stamp(new Date()) } as Staff
    // The form is checked before the person joins the list, so a refused form adds nobody.
    setBasics(world, Object.assign(person, photos, certificate), body)
    staffOf(world).push(person)
    return done('新增成功', staffId)
  })
  api.post('/business/staff/basic/edit', ({ world, body }) => {
    setBasics(world, find(world, body.staffId), body)
    return done('修改成功')
  })
  // Adding and editing do the same here: the person exists already, and the parts are just
  // overwritten.
  for (const step of ['add', 'edit']) {
    api.post(`/business/staff/health/${step}`, ({ world, body }) => {
      overwrite(find(world, body.staffId), body, 'healthImg', 'healthStartTime', 'healthStopTime')
      return done('健康证保存成功')
    })
    api.post(`/business/staff/face/${step}`, ({ world, body }) => {
      setFace(find(world, body.staffId), body.faceImg)
      return done('人脸照片保存成功')
    })
  }
  for (const step of ['add', 'picture/edit'])
    api.post(`/business/staff/idCard/${step}`, ({ world, body }) => {
      const person = find(world, body.staffId)
      overwrite(person, body, 'idCardPicture')
      // Besides the number this renews the age, which follows from the birthday in it.
      setIdCard(person, body.staffIdCard)
      return done('身份证保存成功')
    })

  api.get('/business/staff/bind/device', ({ world, query }) => {
    const { faceVerifyStatus, deptName, postCode } = find(world, query.staffId)
    // A door with no departments listed opens for managers alone. Someone in 厨务部 gets two of the
    // doors, someone in 仓库 one.
    const opened = doors.filter(({ depts }) => postCode === 'shop_manager' || depts.includes(deptName))
    const records = opened.map(({ shopId, deviceName, deviceSn }) => ({
      shopId,
      shopName: byId(allShops(world), 'shopId', shopId)?.shopName,
      deviceName,
      deviceSn,
    }))
    // Without a verified face no door opens, whatever the post or department.
    return { records: faceVerifyStatus === 1 ? records : [] }
  })
  addPhotos(api)
}
