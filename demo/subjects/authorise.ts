import { toBuffer } from 'qrcode'
import { refuse, type Api, type Call, type World } from '../api.ts'
import { pictures } from '../pictures.ts'

/** Sign-in codes to try the scanner with, as pictures under "/files/demo/codes/". */
const samples = {
  client: 'uuid=demo-client&time=2099-12-31 23:59:59&type=0',
  terminal: 'uuid=demo-terminal&time=2099-12-31 23:59:59&type=2&sn=ZM-2027-0416',
  'bind-scale': 'uuid=demo-scale&time=2099-12-31 23:59:59&type=3&sn=SY-8801-0097',
  'traceability-scale': 'uuid=demo-traceability&time=2099-12-31 23:59:59&type=4',
  'sample-scale': 'uuid=demo-sample&time=2099-12-31 23:59:59&type=5',
  expired: 'uuid=demo-expired&time=2026-01-01 00:00:00&type=0',
}

/** Each code can be answered once by an account. */
const answered = (world: World) => world.keep('answered codes', () => new Set<string>())

function check({ world, query }: Call) {
  if (!query.uuid || answered(world).has(query.uuid)) refuse('二维码已失效，请刷新后重新扫码')
}

/** Sign-in codes of other clients and of the store's devices. */
export default function authorise(api: Api) {
  for (const [name, values] of Object.entries(samples))
    toBuffer(`${api.settings.VITE_FACE_QR_HOST}/app/login/tip?${values}`, { width: 440 }).then((bytes) =>
      pictures.save(`/demo/codes/${name}.png`, { bytes, type: 'image/png' }),
    )

  for (const path of [
    '/antechamber/scan/login',
    '/antechamber/scan/login/antechamber',
    '/traceability/scan/login/traceability',
    '/sample/scan/login',
  ]) {
    api.get(`${path}/check`, check)
    api.get(`${path}/confirm`, (call) => {
      check(call)
      answered(call.world).add(call.query.uuid)
    })
  }
}
