/*
 * Serves requests about disinfection lamps: switching them, reading their countdown and log, and
 * keeping their timed plans. A handler first finds its lamp, by serial number or through a plan,
 * and a failed search ends in a refusal. Changes go straight into the lamp and its array of plans,
 * where later requests read them.
 */
import { byId, done, nextId, overwrite, refuse, type Api, type World } from '../api.ts'
import { stamp } from '../days.ts'
import { endOf, isBurning, lampsOf, turnLamp, type Plan } from '../store/lamps.ts'
import { devicesOf } from '../store/rooms.ts'

const lampOf = (world: World, serial: unknown) =>
  byId(lampsOf(world), 'bindDeviceSn', serial) ?? refuse('设备不存在')

/** Lamps that disinfect rooms: burning now, or by a plan. */
export default function lamps(api: Api) {
  api.get('/shop/scene/device/update/device/status', ({ world, query }) => {
    const lamp = lampOf(world, query.deviceSn)
    // A device that can't be found counts as offline, too. This comes before the comparison of
    // states, so an offline lamp is refused even if it is already as wanted.
    if (!byId(devicesOf(world), 'deviceId', lamp.deviceId)?.deviceStatus) refuse('设备已离线，操作失败')
    const start = query.status === '1'
    // Somebody else has started or stopped it already.
    if (start === isBurning(lamp)) return false
    // Switching off is a burn of length 0.
    turnLamp(lamp, start ? Number(query.continueTime) : 0)
    return true
  })
  api.get('/shop/scene/device/device/countdown', ({ world, query }) => {
    const lamp = lampOf(world, query.deviceSn)
    return isBurning(lamp) ? { endTime: stamp(lamp.burnsUntil) } : null
  })
  api.post('/videos/dudiz/device/update/service/life', ({ world, body }) => {
    lampOf(world, body.deviceId).serviceLife = Number(body.serviceLife)
  })
  api.post('/shop/scene/device/wir/switch/log/list', ({ world, body }) => lampOf(world, body.deviceSn).log)

  api.post('/disinfect/plan/list', ({ world, body }) => lampOf(world, body.deviceSn).plans)

  /** Two plans of a lamp can't begin at the same time. */
  function checked(plans: Plan[], { planId, beginTime, continueTime }: Plan) {
    // Ids are compared as text so that an edited plan doesn't clash with itself.
    if (plans.some((one) => one.beginTime === beginTime && String(one.planId) !== String(planId)))
      refuse('该时间已有定时消毒计划')
    return endOf(beginTime, Number(continueTime))
  }
  api.post('/disinfect/plan/add', ({ world, body }) => {
    const { plans } = lampOf(world, body.deviceSn)
    // Ids are unique across the lamps, because planOf searches by plan id alone.
    const planId = nextId(
      world,
      lampsOf(world).flatMap((lamp) => lamp.plans),
      'planId',
    )
    // The id and the end come after the body and win over whatever it sent.
    plans.push({ period: '', ...body, planId, endTime: checked(plans, body) })
    return done('添加成功')
  })
  const planOf = (world: World, id: unknown) => {
    const lamp = lampsOf(world).find(({ plans }) => byId(plans, 'planId', id)) ?? refuse('该计划已被删除')
    return { plans: lamp.plans, plan: byId(lamp.plans, 'planId', id)! }
  }
  api.post('/disinfect/plan/update', ({ world, body }) => {
    const { plans, plan } = planOf(world, body.planId)
    // Checked before anything is written, so a refused change leaves the plan as it was.
    const endTime = checked(plans, body)
    overwrite(plan, body, 'planType', 'beginTime', 'continueTime', 'period')
    plan.endTime = endTime
    return done('修改成功')
  })
  api.get('/disinfect/plan/delete', ({ world, query }) => {
    const { plans, plan } = planOf(world, query.planId)
    plans.splice(plans.indexOf(plan), 1)
    return done('删除成功')
  })
}
