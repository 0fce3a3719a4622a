/*
 * Works out the counts, rates and lists of the home tab from the records of the world that a call
 * brings. `figures` pairs a path with a function of the world and a store id, and the small
 * helpers around it do the shared arithmetic. Staff counts combine predicates about a person,
 * trends count the same thing for two days, and supplier figures split licences into usable and
 * lacking ones. The module keeps no results itself, so a figure is worked out again at each call.
 */
import type { World } from './api.ts'
import { dayOf, daysAgo, daysLeft, isBetween } from './days.ts'
import { acceptancesOf, isWaiting } from './store/acceptances.ts'
import { alarmsOf, handledAlarms, iotWarnings, openAlarms, STRANGER } from './store/alarms.ts'
import { ageState, archivesOf, isOutdated } from './store/archives.ts'
import { openFevers } from './store/doors.ts'
import { complaintsOn, ofCategory, waitingFeedback } from './store/feedback.ts'
import { dueRules } from './store/journals.ts'
import { overtempEvents } from './store/screening.ts'
import { mealNames } from './store/samples.ts'
import { settingsOf } from './store/shops.ts'
import { certificateOf, certificates, workersOf, type Staff } from './store/staff.ts'
import { partsOf } from './store/stock.ts'
import { isLacking, licenceOf, permitOf, suppliersOf, type Licence } from './store/suppliers.ts'
import { thisMorning } from './subjects/checks.ts'
import { openRectifications } from './subjects/rectifications.ts'
import { summaries } from './subjects/samples.ts'

/**
 * Without anything to divide by the result is 0, not NaN. Otherwise it is a whole number: 1 of 3
 * gives 33.
 */
const percent = (part: number, whole: number) => (whole ? Math.round((part / whole) * 100) : 0)

/**
 * A test for one shortcoming of a person. `workersWith` joins several with "or", so somebody with
 * no face picture and an expired certificate adds 1 to the combined staff count, though the
 * separate counts for faces and certificates each include that person. The combined figure can
 * thus be smaller than their sum.
 */
type Flaw = (person: Staff) => boolean
const noFace: Flaw = ({ faceImg }) => !faceImg
/**
 * Builds a test that holds if the person's certificate is in one of the given states, so callers
 * can group states as each figure needs.
 */
const certificate = (...states: number[]): Flaw => {
  return (person) => states.includes(certificateOf(person))
}
/** How many people have at least one of these flaws. */
const workersWith = (world: World, ...flaws: Flaw[]) =>
  workersOf(world).filter((person) => flaws.some((has) => has(person))).length

/**
 * The common base of both archive totals. One takes age state 2, the other state 1 if the archive
 * is also outdated, so no archive counts in both.
 */
const archivesAtWork = (world: World) => archivesOf(world).filter(({ staffStatus }) => staffStatus === 1)

/** What was counted today, and the change against yesterday. */
function trendOf(countOn: (day: string) => number) {
  // The rate has no sign; `isPlus` tells the direction: 1 up, 0 down, -1 unchanged. From 4
  // yesterday to 6 today gives rate 50 and 1, from 6 to 4 gives 33 and 0. With nothing yesterday
  // there is no base for a percentage, so the rate is 100 if anything was counted today and 0 if
  // not.
  const [today, yesterday] = [0, 1].map((ago) => countOn(dayOf(daysAgo(ago))))
  return {
    today,
    rate: yesterday ? percent(Math.abs(today - yesterday), yesterday) : today && 100,
    isPlus: today === yesterday ? -1 : Number(today > yesterday),
  }
}
/** The same for a kind of alarm that cameras and sensors raise. */
const alarmTrend = (world: World, type: number) =>
  trendOf((day) => alarmsOf(world, type).filter(({ alarmTime }) => isBetween(alarmTime, day, day)).length)

/** The IoT warnings that nobody has dealt with yet. */
export const openWarnings = (world: World) =>
  iotWarnings(world).filter(({ id, isRead }) => !isRead && !handledAlarms(world).has(id))

/** What the home tab counts, by the path that it asks: all from the records that other pages show. */
export const figures: Record<string, (world: World, shopId: string) => unknown> = {
  '/home/page/un/handle/staff/health': (world) =>
    workersWith(
      world,
      noFace,
      certificate(certificates.expired, certificates.missing, certificates.expiring),
    ),
  '/home/page/health/risk': (world) =>
    workersWith(world, certificate(certificates.expired, certificates.missing)),
  '/home/page/health/update/risk': (world) => workersWith(world, certificate(certificates.expiring)),
  '/home/page/health/face/update/message': (world) => workersWith(world, noFace),
  '/staff/health/archives/staffOverageRiskPage': (world) => ({
    total: archivesAtWork(world).filter((archive) => ageState(world, archive) === 2).length,
  }),
  '/staff/health/archives/staffArchivesNoUpdatePage': (world) => ({
    total: archivesAtWork(world).filter((archive) => ageState(world, archive) === 1 && isOutdated(archive))
      .length,
  }),

  '/home/page/un/handle/event/num': (world) => openWarnings(world).length,
  '/home/page/un/handle/rectify/record': (world) => openRectifications(world).length,
  '/home/page/self/check/table/risk': (world, shopId) => dueRules(world, shopId).length,
  '/home/page/ai/action/check/message': (world) => openAlarms(world, 1).length,
  '/home/page/high/temperature/no/people/message': (world) => openAlarms(world, 3).length,
  '/home/page/access/temp/high/message': openFevers,
  '/home/page/anti/temp/high/message': (world) => overtempEvents(world).filter(({ seen }) => !seen).length,
  '/home/page/stranger/risk': (world) => ({ stranger: openAlarms(world, STRANGER).length }),
  '/home/page/un/handle/complaint/log': (world) => waitingFeedback(world).length,
  '/home/page/un/handle/complaint/log/new': (world) => ({
    complaintRisk: waitingFeedback(world).filter(({ overtimeStatus }) => overtimeStatus).length,
  }),
  '/home/page/shop/complaint': (world) => ofCategory(1, waitingFeedback(world)).length,
  '/home/page/shop/advice': (world) => ofCategory(2, waitingFeedback(world)).length,
  '/home/page/customer/complaint/handle': (world) => trendOf((day) => complaintsOn(world, day)),

  '/home/page/business/risk': (world) => {
    // Null means that no end date is set, which differs from 0 or less, when the date has come.
    const { licenseValidityEndTime } = settingsOf(world)
    return licenseValidityEndTime ? daysLeft(licenseValidityEndTime) : null
  },
  '/home/page/license/risk': (world) => ({ hiatus: settingsOf(world).businessPicture ? 0 : 1 }),
  // Valid licences by the days that they have left, and how many are missing or have expired.
  '/home/page/supplier/advent/risk': (world) => daysOf(inUse(world).map(licenceOf)),
  '/home/page/supplier/license/advent/risk': (world) => daysOf(inUse(world).map(permitOf)),
  '/home/page/supplier/expire/hiatus/risk': (world) => lackingOf(inUse(world).map(licenceOf)),
  '/home/page/supplier/license/expire/hiatus/risk': (world) => lackingOf(inUse(world).map(permitOf)),

  '/home/page/check/morning': (world) => {
    // The rate is the share of normal checks among those who attended, so people who didn't attend
    // don't lower it.
    const { attendanceCount, normalCount } = thisMorning(world)
    return { personNum: attendanceCount, rate: percent(normalCount, attendanceCount) }
  },
  '/home/page/acceptance/schedule': (world) => {
    // Counts single items, not acceptances: one acceptance of today with five items adds five to
    // the total.
    const items = acceptancesOf(world)
      .filter(({ acceptanceDate }) => acceptanceDate === dayOf(new Date()))
      .flatMap((acceptance) => acceptance.items)
    const done = items.filter((item) => !isWaiting(item))
    // An item counts once, however many stock parts came from it. The two rates have different
    // bases: with 10 items, 8 of them done and 6 of those in stock, `rate` is 80 (8 of 10) and
    // `inventoryRate` is 75 (6 of 8).
    const stored = done.filter((item) => partsOf(world, item).length).length
    return {
      total: items.length,
      rate: percent(done.length, items.length),
      acceptanceTotal: done.length,
      inventoryTotal: stored,
      inventoryRate: percent(stored, done.length),
    }
  },
  '/home/page/liuyang': (world) => {
    const today = dayOf(new Date())
    const meals = summaries(world).filter(({ createTime }) => isBetween(createTime, today, today))
    const { breakfastMealHours, lunchMealHours, dinnerMealHours, nightMealHours } = settingsOf(world)
    const hours = [breakfastMealHours, lunchMealHours, dinnerMealHours, nightMealHours]
    // Meal types start at 1 and the list at 0, hence the shift; a type outside 1 to 4 would find
    // no entry and throw. A meal counts as served only if its hours have a length above 1.
    const isServed = (mealType: number) => hours[mealType - 1].length > 1
    const served = [1, 2, 3, 4].filter(isServed).length
    // Something may be sampled at other times, too.
    const done = meals.filter(({ mealType }) => isServed(mealType)).length
    // With three meals served and two of them sampled, `rate` is "2/3" and `liuyangRate` 67.
    // `total` adds the dishes of all of today's summaries, including meals that aren't served.
    // `name` comes from the first summary; without any, the index is NaN and the name falls back
    // to an empty text.
    return {
      total: meals.reduce((sum, { varietyOfDishes }) => sum + varietyOfDishes, 0),
      name: mealNames[meals[0]?.mealType - 1] ?? '',
      rate: `${done}/${served}`,
      liuyangRate: percent(done, served),
    }
  },
  '/home/page/stove/fire': (world) => alarmTrend(world, 3),
  '/home/page/ai/action': (world) => alarmTrend(world, 1),

  '/home/page/pin/sample/risk': (world) =>
    summaries(world)
      .filter(({ recordStatus }) => recordStatus === 2)
      .map(({ createTime, mealType, recordStatus }) => ({
        remark: `${createTime.slice(5, 10)} ${mealNames[mealType - 1]}的留样已满${settingsOf(world).sampleTime || 48}小时，请及时销样`,
        createTime,
        mealType,
        recordStatus,
      })),
}

/**
 * Declared after `figures`, which works because the entries there use it only when they are
 * called, after the module has been evaluated.
 */
const inUse = (world: World) => suppliersOf(world).filter(({ supplierStatus }) => supplierStatus === 1)

/**
 * Gives one number per licence that isn't lacking. `lackingOf` uses the same test the other way
 * round, so of three licences with one lacking, this returns two numbers and the other returns 1.
 */
const daysOf = (licences: Licence[]) => licences.filter((one) => !isLacking(one)).map(({ days }) => days)
const lackingOf = (licences: Licence[]) => licences.filter(isLacking).length
