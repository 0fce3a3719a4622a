import type { Api } from '../api.ts'
import { describeStall, stallsOf } from '../store/stalls.ts'

export default function stalls(api: Api) {
  api.get('/shop/stall/all/list', ({ world }) => stallsOf(world).map((stall) => describeStall(world, stall)))
  api.get('/shop/stall/active', ({ world }) =>
    stallsOf(world)
      .filter(({ stallStatus }) => stallStatus === 1)
      .map((stall) => describeStall(world, stall)),
  )
}
