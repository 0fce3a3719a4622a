/*
 * Checks a sample's way from the stored draft to the sent record and the printed label, with the
 * phone's storage replaced by a map in memory. The draft tests write through the per-store items
 * and read them back after the call, since dropping or moving a draft is a side effect of asking
 * for one. The map outlives a single test, so the draft and cooks of store 1 are removed before
 * each, and the clock is held at noon because a draft's age decides whether it is kept.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { storageItem } from '@/services/storage'
import type { HistoryItem, StallDish } from './api'
import { cookName, recordOf, weightFlaw, workOf } from './cooks'
import {
  changeDraft,
  dropUnoffered,
  emptyDraft,
  hasDraft,
  sampleDraft,
  stallMake,
  startDraft,
  type SampleDish,
} from './draft'
import { earlierMeals, withImported } from './history'
import { bingButtonSendExample } from './label'
import { offeredMeals } from './meals'
import { judgeFood, pickedDishes, withDishes } from './pick'

// Vitest lifts this call above the imports, so the map is created inside the factory: a constant
// declared next to it wouldn't be initialised yet when the factory runs.
vi.mock('@/platform/storage', () => {
  const values = new Map<string, string>()
  return {
    readText: (key: string) => values.get(key) ?? null,
    writeText: (key: string, value: string) => values.set(key, value),
    removeText: (key: string) => values.delete(key),
  }
})

beforeEach(() => {
  // Without a zone this is local time, as is the `createTime` that dayjs parses, so the ages come
  // out alike on machines in different zones.
  vi.useFakeTimers({ now: new Date('2027-03-05T12:00:00') })
  sampleDraft(1).remove()
  stallMake(1).remove()
})
afterEach(() => void vi.useRealTimers())

const dish = (stallId: number, libraryId: number, foodName: string, rest: Partial<StallDish> = {}) => ({
  stallId,
  stallNo: stallId,
  stallName: `档口${stallId}`,
  libraryId,
  foodName,
  ...rest,
})
/**
 * One hour old at the fixed noon, so it counts as fresh. Store, meal type and `createTime` make up
 * its id; a test that changes one of them gets another draft.
 */
const draft = {
  ...emptyDraft(),
  shopId: 1,
  mealType: 2,
  mealLabel: '午餐',
  createTime: '2027-03-05 11:00',
  itemArray: [dish(1, 7, '米饭')] as SampleDish[],
}

test('only meals with a sample period are offered', () => {
  const meals = offeredMeals({
    breakfastMealHours: '06:30-08:30',
    lunchMealHours: '-',
    dinnerMealHours: '',
    nightMealHours: '21:00-23:00',
  })
  // Ids come from the position among the four meals, before the skipped ones fall out: night stays
  // 4 although it is second here.
  expect(meals).toEqual([
    { id: 1, label: '早餐', time: { beginTime: '06:30', endTime: '08:30' } },
    { id: 4, label: '夜宵', time: { beginTime: '21:00', endTime: '23:00' } },
  ])
})

// The limit itself is too old: 08:00 plus 4 hours is 12:00, which is not after noon, while 08:01
// lasts until 12:01.
test.each([
  ['begun 3 h 59 min ago', { createTime: '2027-03-05 08:01' }, true],
  ['begun 4 h ago', { createTime: '2027-03-05 08:00' }, false],
  ['without dishes', { itemArray: [] }, false],
])('a sample %s', (_, change, kept) => {
  sampleDraft(1).write({ ...draft, ...change })
  // Even an empty list reads back as truthy, so the last check can tell a kept entry from a
  // removed one.
  stallMake(1).write([])
  expect(hasDraft(1)).toBe(kept)
  expect(!!sampleDraft(1).read()).toBe(kept)
  expect(!!stallMake(1).read()).toBe(kept)
})

// The label decides, not the type: the second draft still has meal type 2, which is offered, and
// is dropped all the same.
test.each([
  ['of a meal that the store offers', {}, true],
  ['of a meal that the store gave up', { mealLabel: '夜宵' }, false],
])('a sample %s', (_, change, kept) => {
  sampleDraft(1).write({ ...draft, ...change })
  dropUnoffered(1, offeredMeals({ lunchMealHours: '10:30-13:00' }))
  expect(!!sampleDraft(1).read()).toBe(kept)
})

test('a sample that is begun or dropped in another store leaves this one its own, with its cooks', () => {
  const cooks = [{ stallId: 1, lastMakeUser: '5', lastMakeUserName: '张三' }]
  sampleDraft(1).write(draft)
  stallMake(1).write(cooks)
  const [meal] = offeredMeals({ dinnerMealHours: '16:30-18:30' })
  startDraft(meal, { shopId: 2, shopName: '二食堂' })
  expect(sampleDraft(2).read()!.mealLabel).toBe('晚餐')
  // A draft just begun has no dishes, so asking for it also drops it, and store 2 leaves nothing
  // behind for later tests.
  expect(hasDraft(2)).toBe(false)
  expect(hasDraft(1)).toBe(true)
  expect(stallMake(1).read()).toEqual(cooks)
})

test('a late change reaches only the sample that it was made for', () => {
  changeDraft(draft, () => ({ picture: ['a'] }))
  expect(sampleDraft(1).read()).toBeUndefined()
  // Another meal type gives another id, so the change below finds a draft in the store but must
  // not touch it.
  sampleDraft(1).write({ ...draft, mealType: 3 })
  changeDraft(draft, () => ({ picture: ['a'] }))
  expect(sampleDraft(1).read()!.picture).toEqual([])
  sampleDraft(1).write(draft)
  changeDraft(draft, ({ picture }) => ({ picture: [...picture, 'a'] }))
  expect(sampleDraft(1).read()).toEqual({ ...draft, picture: ['a'] })
})

test('a sample that was begun with an earlier version can be continued, and is gone once it was sent', () => {
  const cooks = [{ stallId: 1, lastMakeUser: '5', lastMakeUserName: '张三' }]
  storageItem('sample-param').write(draft)
  storageItem('stall-make').write(cooks)
  // The order matters: asking for store 2 already moves the old draft to store 1, the one it
  // names, where the second call finds it.
  expect([hasDraft(2), hasDraft(1)]).toEqual([false, true])
  expect(sampleDraft(1).read()).toEqual(draft)
  expect(stallMake(1).read()).toEqual(cooks)
  changeDraft(draft, () => ({ picture: ['a'] }))
  expect(sampleDraft(1).read()!.picture).toEqual(['a'])
  sampleDraft(1).remove()
  expect(hasDraft(1)).toBe(false)
})

test('picked dishes are found again by stall and name, each name once', () => {
  const menu = [dish(1, 8, '米饭'), dish(1, 9, '米饭'), dish(2, 10, '馒头'), dish(3, 11, '汤')]
  const stalls = withDishes([dish(1, 0, ''), dish(2, 0, '')], menu)
  judgeFood(stalls, {
    ...draft,
    itemArray: [dish(2, 1, '馒头'), dish(1, 2, '米饭'), dish(1, 3, '米饭'), dish(1, 4, '没有了')],
  })
  // The ids are the menu's, not the draft's, and follow the order of the stalls. Rice is on the
  // menu as 8 and 9 and yields only 8.
  expect(pickedDishes(stalls, []).map(({ libraryId }) => libraryId)).toEqual([8, 10])
})

test('once a cook was chosen, recorded cooks no longer count', () => {
  const stalls = withDishes([dish(1, 0, ''), dish(2, 0, '')], [])
  for (const stall of stalls)
    stall.chooseList = [dish(Number(stall.stallId), 1, '饭', { lastMakeUser: 5 })] as never[]
  const cooks = (chosen: Parameters<typeof pickedDishes>[1]) =>
    pickedDishes(stalls, chosen).map(({ lastMakeUser }) => lastMakeUser)
  expect(cooks([])).toEqual([5, 5])
  // One choice for stall 2 is enough to blank the recorded cook of stall 1. Its id is a text here
  // and a number in the dishes, and they still match.
  expect(cooks([{ stallId: '2', lastMakeUser: '6', lastMakeUserName: '' }])).toEqual(['', '6'])
})

test('each dish is sent with the cook of its stall, also one who has left', () => {
  const cooks = { makeUser: '5,6', makeUserName: '张三、李四' }
  const itemArray = [
    dish(1, 1, 'a', { ...cooks, lastMakeUser: 6 }),
    dish(2, 2, 'b', { ...cooks, lastMakeUser: 99 }),
    dish(3, 3, 'c'),
    dish(1, 4, 'd'),
  ]
  // Cooks are read from the first dish of a stall, so the fourth dish, which has none, goes out
  // with cook 6 as well. Cook 99 isn't among 5 and 6 and has no name, but the id is kept.
  const stalls = workOf(itemArray)
  expect(stalls.map((stall) => [cookName(stall), stall.dishes.length])).toEqual([
    ['李四', 2],
    ['', 1],
    ['', 1],
  ])
  const record = recordOf({ ...draft, itemArray, picture: ['a.jpeg', 'b.jpeg'] }, stalls)
  expect(record.picture).toBe('a.jpeg,b.jpeg')
  expect(record.itemName).toBe(record.itemArray)
  const sent: { makeUserId?: string }[] = JSON.parse(record.itemArray)
  expect(sent.map(({ makeUserId }) => makeUserId)).toEqual(['6', '99', undefined, '6'])
})

// The form is checked before the amount: ".5" is a number and merely too light, while "125." lacks
// digits behind the point.
test.each([
  ['125', undefined],
  [200, undefined],
  ['124.9', '菜品克重不得小于125g'],
  ['.5', '菜品克重不得小于125g'],
  ['125.', '菜品克重必须是数字'],
  ['', '菜品克重必须是数字'],
])('a weight of "%s"', (weight, flaw) => {
  expect(weightFlaw(weight)).toBe(flaw)
})

test('earlier dishes stand under their day, meal and stall; an import adds those that are missing', () => {
  const item = (day: number, mealType: number, stallId: number, itemId: number): HistoryItem => ({
    createTime: `2027-03-0${day} 1${itemId % 10}:00:00`,
    liuyangTime: `3月${day}日`,
    mealType,
    stallId,
    stallNo: stallId,
    stallName: `档口${stallId}`,
    itemId,
    itemName: `菜${itemId}`,
  })
  const meals = earlierMeals([
    item(4, 2, 1, 7),
    item(4, 2, 2, 8),
    item(3, 2, 1, 1),
    item(4, 2, 1, 9),
    item(4, 3, 1, 2),
  ])
  expect(meals.map(({ liuyangTime, mealType, items }) => [liuyangTime, mealType, items.length])).toEqual([
    ['3月4日', 2, 3],
    ['3月4日', 3, 1],
    ['3月3日', 2, 1],
  ])
  // Dish 7 is already in the draft and is left out. Dish 9 precedes 8 because dishes are taken
  // stall by stall.
  expect(withImported(draft, meals[0])).toEqual([
    ...draft.itemArray,
    { stallId: 1, stallName: '档口1', libraryId: 9, foodName: '菜9' },
    { stallId: 2, stallName: '档口2', libraryId: 8, foodName: '菜8' },
  ])
})

test('a label says everything, and no value can end its command', () => {
  const bytes = bingButtonSendExample({
    meal: '午餐',
    stall: '面点"一号"\r\nCLS',
    dish: '米饭',
    time: '2027-03-05 12:00:00',
    weight: '125.5',
    sampler: '陈慧',
  })
  const commands = new TextDecoder('gbk').decode(bytes).split('\r\n')
  // 25 commands, each closed by a line end, leave an empty 26th piece; a line break let through
  // from the stall's name would add another.
  expect(commands).toHaveLength(26)
  expect(commands.slice(0, 5)).toEqual([
    'SIZE 60mm,30mm',
    'DIRECTION 1',
    'CLS',
    'BAR 0,8,472,4',
    'TEXT 100,18,"0",0,1,1,"食品留样标签"',
  ])
  expect(commands[10]).toBe('TEXT 70,90,"0",0,1,1,"面点\\["]一号\\["]CLS"')
  expect(commands[19]).toBe('TEXT 70,198,"0",0,1,1,"125.5g"')
  expect(commands.slice(-2)).toEqual(['PRINT 1', ''])
})

test('a dish without a sampler still has its label', () => {
  const label = { meal: '午餐', stall: '面点', dish: '米饭', time: '', weight: 125, sampler: null as never }
  expect(new TextDecoder('gbk').decode(bingButtonSendExample(label))).toContain('TEXT 220,198,"0",0,1,1,""')
})
