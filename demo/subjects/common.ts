import { Answer, refuse, type Api, type Call } from '../api.ts'
import { pictures } from '../pictures.ts'

const dictionaries: Record<string, Record<string, string>> = {
  business_check_type: { 1: '任务巡店', 2: '自检巡店', 3: '抽查巡店' },
  sys_ai_report: { 31: 'AI行为分析报警', 33: '离人报警', 40: '有害生物报警' },
  sys_fire_report: { 32: '烟火报警' },
  sys_humidity_report: { 34: '温湿度超限报警', 35: '温度过高预警' },
  sys_unusual_report: { 38: '测温异常报警' },
}

/** Keeps an uploaded picture and answers with its key, wherever the asking page looks for it. */
async function keepPicture({ body }: Call) {
  const file = body.picturefile ?? body.file ?? body.pictureFile
  if (!(file instanceof File)) refuse('请选择要上传的图片')
  const key = String(body.objKey || body.imgPath)
  const thumbKey = key.replace(/(\.\w+)?$/, '_thumb$1')
  await pictures.keep(key, file)
  await pictures.keep(thumbKey, file)
  return new Answer({ code: 200, msg: key, data: { objKey: key, thumbKey } })
}

export default function common(api: Api) {
  api.get('/system/dict/data/dictType/:type', ({ params }) =>
    Object.entries(dictionaries[params.type] ?? {}).map(([dictValue, dictLabel]) => ({
      dictValue,
      dictLabel,
    })),
  )

  // Rectifications take photos from the camera and from the album.
  api.get('/setting/client/config/list', ({ query }) =>
    query.configType === '1' ? [{ module: '6', configValue: '0' }] : [],
  )

  api.post('/common/picture/cos', keepPicture)
  api.post('/common/picture/cos/new', keepPicture)
  // Photos that were taken for a journal, and of what cameras show.
  api.post('/common/log/picture/upload', keepPicture)
  api.post('/check/gallery/upload', keepPicture)

  for (const path of ['/common/storage/check/data', '/common/storage/rectify/data'])
    api.post(path, ({ world, body }) => world.set(`draft ${body.redisKey}`, body.redisData))
  api.get('/common/storage/get/:name', ({ world, params }) => world.keep(`draft ${params.name}`, () => null))
  api.post('/common/storage/del/:name', ({ world, params }) => world.set(`draft ${params.name}`, null))
}
