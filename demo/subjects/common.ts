import { Answer, refuse, type Api, type Call } from '../api.ts'
import { pictures } from '../pictures.ts'

const dictionaries: Record<string, Record<string, string>> = {
  business_check_type: { 1: '任务巡店', 2: '自检巡店', 3: '抽查巡店' },
}

/** Keeps an uploaded picture and answers with its key, wherever the asking page looks for it. */
async function keepPicture({ body }: Call) {
  const file = body.picturefile ?? body.file ?? body.pictureFile
  if (!(file instanceof File)) refuse('请选择要上传的图片')
  const key = String(body.objKey || body.imgPath)
  const thumbKey = key.replace(/(\.\w+)?$/, '_thumb$1')
  const picture = { bytes: new Uint8Array(await file.arrayBuffer()), type: file.type || 'image/jpeg' }
  pictures.save(key, picture)
  pictures.save(thumbKey, picture)
  return new Answer({ code: 200, msg: key, data: { objKey: key, thumbKey } })
}

export default function common(api: Api) {
  api.get('/system/dict/data/dictType/:type', ({ params }) =>
    Object.entries(dictionaries[params.type] ?? {}).map(([dictValue, dictLabel]) => ({
      dictValue,
      dictLabel,
    })),
  )

  api.post('/common/picture/cos', keepPicture)
  api.post('/common/picture/cos/new', keepPicture)

  for (const path of ['/common/storage/check/data', '/common/storage/rectify/data'])
    api.post(path, ({ world, body }) => world.set(`draft ${body.redisKey}`, body.redisData))
  api.get('/common/storage/get/:name', ({ world, params }) => world.keep(`draft ${params.name}`, () => null))
  api.post('/common/storage/del/:name', ({ world, params }) => world.set(`draft ${params.name}`, null))
}
