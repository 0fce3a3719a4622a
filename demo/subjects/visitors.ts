/*
 * Carries a visitor's application from its making to its end, all in the list that visitorsOf
 * gives. An undecided one has a falsy checkStatus; handling it sets PASSED or REFUSED, and only a
 * PASSED one can later be STOPPED. A visitor whom staff enter themselves skips the decision,
 * starts as PASSED and leaves a door event.
 */
import { byId, done, fits, nextId, paged, refuse, type Api, type Call } from '../api.ts'
import { isBetween, stamp, timeOf } from '../days.ts'
import { doorEventsOf, passDoor } from '../store/doors.ts'
import { shopOf } from '../store/shops.ts'
import { visitorsOf, type Visitor } from '../store/visitors.ts'

const PASSED = 1
const REFUSED = 2
const STOPPED = 5

/** People who aren't staff: their applications, and who may pass the doors until when. */
export default function visitors(api: Api) {
  // Both lists share this filter. A missing name becomes '', which every name includes, so it
  // drops nobody.
  const asked = ({ world, query }: Call) =>
    visitorsOf(world).filter(
      (visitor) =>
        visitor.visitorName.includes(query.visitorName ?? '') &&
        isBetween(visitor.createTime, query.beginTime, query.endTime) &&
        fits(visitor, query, 'checkStatus'),
    )
  api.get('/visitor/record/page', (call) => paged(asked(call), call.query))
  api.get('/visitor/record/authorize/page', (call) => {
    // Stopped visitors stay listed, since they had been let in before; undecided and refused ones
    // are left out.
    const wasAuthorised = ({ checkStatus }: Visitor) => checkStatus === PASSED || checkStatus === STOPPED
    return paged(asked(call).filter(wasAuthorised), call.query)
  })

  const visitorOf = ({ world }: Call, id: unknown) =>
    byId(visitorsOf(world), 'id', id) ?? refuse('访客记录不存在')
  api.get('/visitor/record/detail', (call) => visitorOf(call, call.query.id))
  api.post('/visitor/record/handle', (call) => {
    const visitor = visitorOf(call, call.body.id)
    // A second decision is refused, so the first checker's name and time stay.
    if (visitor.checkStatus) refuse(`该申请已由${visitor.checkUser}处理`)
    // Whatever isn't 1 counts as a refusal, a missing status too.
    visitor.checkStatus = Number(call.body.status) === 1 ? PASSED : REFUSED
    visitor.checkUser = call.account.nickName
    visitor.checkTime = stamp(new Date())
  })
  api.post('/visitor/record/authorize/handel', (call) => {
    const visitor = visitorOf(call, call.body.id)
    if (visitor.checkStatus !== PASSED) refuse('该访客的授权已停用')
    visitor.checkStatus = STOPPED
    return done('停用成功')
  })

  api.post('/visitor/info/shop/insert', ({ world, body, account }) => {
    const { visitorName, visitorPhone, faceImage, accessStartTime, accessStopTime } = body
    if (!faceImage || !visitorName || !visitorPhone) refuse('信息未填写完全')
    if (timeOf(accessStopTime) < new Date()) refuse('访问时间已过')
    // One stamp serves createTime and checkTime, since the record is made and approved in the same
    // step.
    const now = stamp(new Date())
    const rows = visitorsOf(world)
    rows.unshift({
      ...{ id: nextId(world, rows), visitorName, visitorPhone, faceImage, accessStartTime, accessStopTime },
      ...{ createTime: now, checkStatus: PASSED, checkUser: account.nickName, checkTime: now },
      ...{ remark: '', shopName: shopOf(world).shopName, authType: 2 },
    })
    // A visitor who is let in comes at once.
    doorEventsOf(world).unshift({
      ...passDoor(world, visitorName, new Date(), { isVisitor: 1, door: 2 }),
      capturePicture: faceImage,
    })
    return done('新增成功')
  })
}
