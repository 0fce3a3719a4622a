/*
 * Manages a store's pictures of test reports in steps: an upload keeps the file and adds an
 * unconfirmed report, saving confirms reports by their ids, and deleting takes them off the list.
 * The list route shows confirmed reports only, so an upload stays hidden until it is saved. All
 * steps change the same kept array.
 */
import { isAmong, nextId, refuse, Answer, type Api, type World } from '../api.ts'
import { pastTime, stamp } from '../days.ts'
import { pictures } from '../pictures.ts'

/**
 * The same number under two names: the routes here go by `recordId`, while `nextId` is called
 * without naming a field.
 */
const idOf = (id: number) => ({ id, recordId: id })

/** Pictures of test reports, newest first. Uploaded pictures that weren't confirmed aren't among them. */
const reportsOf = (world: World) =>
  world.store.keep('nucleic reports', () =>
    ['陈慧', '王秀兰', '李建平', '蒋小红', '赵丽华', '许新'].map((name, i) => ({
      ...idOf(world.id(9001 + i)),
      pictureUrl: `/demo/paper/${name}核酸报告.svg`,
      createTime: stamp(pastTime(i < 2 ? 0 : i < 5 ? 1 : 2, 7, 50 - i)),
      confirmed: true,
    })),
  )

/** How wide and how high a picture is, as its file says: a PNG at its beginning, a JPEG in one of its first parts. */
function sizeOf(file: Buffer) {
  // A PNG has its name in bytes 1 to 3, then width and height as 32-bit numbers at 16 and 20.
  if (file.toString('latin1', 1, 4) === 'PNG') return [file.readUInt32BE(16), file.readUInt32BE(20)]
  let place = 2
  // After the two opening bytes, each JPEG part has a two-byte marker and a length that includes
  // its own two bytes. A length of 16 thus means a step of 18. The part sought holds the height at
  // 5 and the width at 7.
  while (place < file.length && ![0xc0, 0xc1, 0xc2].includes(file[place + 1]))
    place += 2 + file.readUInt16BE(place + 2)
  return [file.readUInt16BE(place + 7), file.readUInt16BE(place + 5)]
}

export default function nucleic(api: Api) {
  const drop = (world: World, ids: string) => {
    const reports = reportsOf(world)
    // Replaces the contents in place, because the kept array itself must change. The filtered copy
    // is ready before `splice` empties the array.
    reports.splice(0, reports.length, ...reports.filter(({ recordId }) => !isAmong(ids, recordId)))
  }
  api.get('/nat/record/list', ({ world }) => reportsOf(world).filter(({ confirmed }) => confirmed))
  api.delete('/nat/record/del', ({ world, body }) =>
    body.recordIds ? drop(world, body.recordIds) : refuse('请选择要删除的图片'),
  )
  api.get('/nat/record/del', ({ world, query }) => query.recordId && drop(world, query.recordId))
  api.post('/nat/save', ({ world, body }) => {
    if (!body.recordIds) refuse('请上传图片')
    for (const report of reportsOf(world))
      if (isAmong(body.recordIds, report.recordId)) report.confirmed = true
  })

  api.post('/common/nat/picture/upload', async ({ world, body }) => {
    if (!(body.file instanceof File)) refuse('请选择要上传的图片')
    const [width, height] = sizeOf(Buffer.from(await body.file.arrayBuffer()))
    // 9:16 is the least height allowed: a picture 1080 wide must be at least 1920 high, and taller
    // ones pass.
    if (height < (width * 16) / 9) refuse('图片尺寸不符合宽:高=9:16')
    const pictureUrl = String(body.objKey)
    // The file is stored first, so if that fails, no report points to a missing picture.
    await pictures.keep(pictureUrl, body.file)
    const reports = reportsOf(world)
    const id = nextId(world, reports)
    reports.unshift({ ...idOf(id), pictureUrl, createTime: stamp(new Date()), confirmed: false })
    return new Answer({ code: 200, msg: pictureUrl, data: id })
  })
}
