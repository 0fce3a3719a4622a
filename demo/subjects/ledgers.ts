/*
 * Keeps a store's recurring paperwork: tasks with templates to fill in, and the records handed in
 * for them. The tasks and records are made up from the shop's id and then shared by the handlers
 * through the store. Nearly everything rests on periods: periodOn turns a task and a day into a
 * span, countIn counts the submitted records of that span, and taskOn derives the status from
 * both. The lists, totals and the home tab are computed from this on request, while save adds
 * records after checking the same period and count.
 */
import { byId, done, nextId, numberOf, paged, refuse, type Api, type Call, type World } from '../api.ts'
import { dayOf, daysAgo, isBetween, stamp, timeOf } from '../days.ts'
import { ledgerForms } from '../store/ledgerForms.ts'
import { shopOf } from '../store/shops.ts'
import { nameOf } from '../store/staff.ts'

interface Template {
  ledgerTemplateId: number
  ledgerTemplateName: string
  isMain: number
  isSelfUpload: number
}

interface Task {
  ledgerTaskId: number
  ledgerTaskName: string
  /** 1 goes on, 2 ends with its limits. */
  taskType: number
  limitBeginTime?: string
  limitEndTime?: string
  /** 1 by day, 2 by week, 3 by month, 4 once. */
  submitPeriodType: number
  /**
   * For daily tasks this is a list of weekdays, 1 for Monday to 7 for Sunday. periodOn doesn't
   * read it for the other types: a weekly task covers Monday to Sunday and a monthly one the whole
   * month.
   */
  submitBeginPeriod?: string
  submitEndPeriod?: string
  /**
   * How many submitted records a period needs of each template, not of the task as a whole.
   */
  submitCnt: number
  /**
   * 1 leaves the hours open, 2 sets them by the two times below.
   */
  timeLimit: number
  submitBeginTime?: string
  submitEndTime?: string
  /** Whether it refuses records outside its hours. The other tasks can be tried at night, too. */
  isStrict?: boolean
  remarks: string
  templates: Template[]
}

interface Entry {
  taskRecordId: number
  taskId: number
  templateId: number
  /** 0 is a draft. */
  status: number
  /**
   * Both ends of the period are copied from periodOn. countIn finds the records of a period by
   * comparing them exactly, so they must keep that form.
   */
  periodBeginTime: string
  periodEndTime: string
  createBy: string
  createTime: string
  /** As they were sent; those of the first records are made when somebody opens them. */
  fields?: SavedField[]
}

/** A field on its way: what it is and holds travels as JSON. */
interface SavedField {
  assemblySet: string
  ledgerFieldValue: string
}

const anyTime = { timeLimit: 1 }
const between = (submitBeginTime: string, submitEndTime: string) => ({
  timeLimit: 2,
  submitBeginTime,
  submitEndTime,
})

/** What the store has to write down: every day, on workdays, by week, by month, and once. Every third store has no tasks. */
const tasksOf = (world: World) =>
  world.store.keep('ledger tasks', (): Task[] => {
    if (world.shopId % 3 === 0) return []
    const template = (number: number, ledgerTemplateName: string, isMain = 0) => ({
      ...{ ledgerTemplateId: world.id(number), ledgerTemplateName, isMain, isSelfUpload: 1 },
    })
    // Spread first in the tasks below, so that a task can replace the empty remarks or the type.
    const task = (number: number, ledgerTaskName: string) => ({
      ...{ ledgerTaskId: world.id(number), ledgerTaskName, taskType: 1, remarks: '' },
    })
    return [
      {
        ...task(901, '餐饮具与添加剂每日登记'),
        ...{ submitPeriodType: 1, submitBeginPeriod: '1,2,3,4,5,6,7', submitCnt: 3 },
        ...between('10:30:00', '19:30:00'),
        remarks:
          '每餐结束后由洗消间当班人员登记餐具的消毒方式、温度和时长；使用食品添加剂时，逐次登记名称、用量和用途，由厨师长核对后提交。登记内容须与现场一致，发现漏记当天补齐，并说明原因。',
        templates: [template(801, '餐具消毒记录', 1), template(802, '食品添加剂使用记录')],
      },
      {
        ...task(902, '晨检与留样复核'),
        ...{ submitPeriodType: 1, submitBeginPeriod: '1,2,3,4,5', submitCnt: 1, ...anyTime },
        templates: [template(803, '晨检表', 1)],
      },
      {
        ...task(903, '每周设备清洁'),
        ...{ submitPeriodType: 2, submitBeginPeriod: '1', submitEndPeriod: '7', submitCnt: 1, ...anyTime },
        remarks: '冷藏柜、油烟机各清洁一次。',
        templates: [template(804, '冷藏设备清洁记录'), template(805, '油烟机清洗记录', 1)],
      },
      {
        ...task(904, '每月食品安全自查'),
        ...{ submitPeriodType: 3, submitBeginPeriod: '1', submitEndPeriod: '31', submitCnt: 2 },
        ...between('08:00:00', '20:00:00'),
        isStrict: true,
        templates: [template(806, '食品安全自查表', 1)],
      },
      {
        ...task(905, '开学前专项检查'),
        ...{ taskType: 2, limitBeginTime: dayOf(daysAgo(20)), limitEndTime: dayOf(daysAgo(-10)) },
        ...{ submitPeriodType: 4, submitCnt: 1, ...anyTime },
        templates: [template(807, '开学前检查表')],
      },
    ]
  })

interface Period {
  begin: string
  end: string
}

/** The period of a task on a given day; undefined on days without the task. */
function periodOn(task: Task, day: string): Period | undefined {
  const date = timeOf(day)
  // getDay gives 0 for Sunday, which becomes 7 so that a week starts on Monday.
  const weekday = date.getDay() || 7
  // setDate rolls over the ends of months, so a week may begin in the month before. It works on a
  // copy because date is read again below.
  const moved = (days: number) => {
    const other = new Date(date)
    other.setDate(date.getDate() + days)
    return dayOf(other)
  }
  if (task.submitPeriodType === 1)
    return task.submitBeginPeriod!.split(',').includes(String(weekday)) ? { begin: day, end: day } : undefined
  // On a Wednesday, weekday is 3: two days back is Monday, four days ahead is Sunday.
  if (task.submitPeriodType === 2) return { begin: moved(1 - weekday), end: moved(7 - weekday) }
  // On the 15th, going back 14 days gives the 1st. Day 0 of the next month is the last day of this
  // one, whatever its length.
  if (task.submitPeriodType === 3)
    return {
      begin: moved(1 - date.getDate()),
      end: dayOf(new Date(date.getFullYear(), date.getMonth() + 1, 0)),
    }
  // A task done once has its whole span as one period, so a record handed in on any day of it
  // counts for all of them.
  const { limitBeginTime: begin = '', limitEndTime: end = '' } = task
  return isBetween(day, begin, end) ? { begin, end } : undefined
}

/** What has been written, the latest first: all of the days before, some of today's. The second store is done. */
const entriesOf = (world: World) =>
  world.store.keep('ledger records', () => {
    const entries: Entry[] = []
    const people = ['王秀兰', '李建平', '陈慧'].map((name) => nameOf(world, name))
    // Goes from the oldest day to today. Records are put in front as they are made, which leaves
    // the latest first, and their ids grow with the length of the list.
    for (let ago = 27; ago >= 0; ago--) {
      const day = dayOf(daysAgo(ago))
      for (const task of tasksOf(world)) {
        const period = periodOn(task, day)
        task.templates.forEach(({ ledgerTemplateId }, place) => {
          if (!period) return
          // Days of one week or month share a period. What an earlier day wrote is counted here,
          // so a weekly task gets its records on the first day visited and none on the days after.
          const there = countIn(entries, task, ledgerTemplateId, period)
          // Only today can be unfinished, and only in stores whose id leaves 1 when divided by 3.
          const isOpen = world.shopId % 3 === 1 && !ago
          // On such a day the first template of a daily task wants 2 records and the second 0;
          // tasks of other types get nothing new. Otherwise the full count is wanted. The loop
          // caps this at submitCnt, so a task that needs one record gets one, not 2.
          const wanted = isOpen ? (task.submitPeriodType === 1 ? 2 - place * 2 : 0) : task.submitCnt
          for (let i = there; i < Math.min(wanted, task.submitCnt); i++)
            entries.unshift({
              taskRecordId: world.id(5001 + entries.length),
              taskId: task.ledgerTaskId,
              templateId: ledgerTemplateId,
              // One was begun yesterday and never handed in.
              status: ago === 1 && task.submitCnt === 3 && i === 2 ? 0 : 1,
              periodBeginTime: period.begin,
              periodEndTime: period.end,
              createBy: people[(ago + i + place) % people.length],
              createTime: stamp(ago ? daysAgo(ago, 11 + i * 3, 12 + place * 9) : new Date()),
            })
        })
      }
    }
    return entries
  })

/** Drafts don't count as handed in. */
const countIn = (entries: Entry[], task: Task, templateId: number, { begin, end }: Period) =>
  entries.filter(
    (entry) =>
      entry.status &&
      entry.taskId === task.ledgerTaskId &&
      entry.templateId === templateId &&
      entry.periodBeginTime === begin &&
      entry.periodEndTime === end,
  ).length

/** A task as it stands on a day. */
function taskOn(world: World, task: Task, day: string) {
  // The stored templates are left out of the result and come back as ledgerTemplate, with the
  // number of records handed in for the period. That number is 0 on days without a period.
  const { templates, ...rest } = task
  const period = periodOn(task, day)
  const ledgerTemplate = templates.map((template) => ({
    ...template,
    submitCnt: period ? countIn(entriesOf(world), task, template.ledgerTemplateId, period) : 0,
  }))
  const today = dayOf(new Date())
  // One template short of its count keeps the whole task unfinished.
  const isDone = ledgerTemplate.every(({ submitCnt }) => submitCnt >= task.submitCnt)
  // Without a period, 2 is a daily task on a weekday off and 5 a single task outside its span.
  // With one, 3 is finished, 4 is over but unfinished, 6 lies ahead and 1 is open now. Finished is
  // tested before the dates, so a completed week of last month gives 3, not 4. Days are compared
  // as text, which works while they are written year first with padded numbers.
  const status = !period
    ? task.submitPeriodType === 1
      ? 2
      : 5
    : isDone
      ? 3
      : period.end < today
        ? 4
        : period.begin > today
          ? 6
          : 1
  return { ...rest, status, ledgerTemplate }
}

/** The fields of a template with what the back end fills in itself; `filled` ones hold what stores usually enter. */
function fieldsOf(world: World, entry: Omit<Entry, 'taskId' | 'status'>, filled = false): SavedField[] {
  const { templateId, taskRecordId, createBy, createTime } = entry
  // The day without its dashes, then the record's number padded to five digits: 5001 ends the
  // serial number as 05001.
  const serialNumber = `TZ${createTime.slice(0, 10).replaceAll('-', '')}${String(numberOf(taskRecordId)).padStart(5, '0')}`
  // Values by the id of the field definition. They go into ledgerFieldValue even for a blank form,
  // while other fields stay empty there unless `filled` is set.
  const own: Record<number, string> = {
    16: createBy,
    17: createTime,
    18: shopOf(world).shopName,
    19: serialNumber,
  }
  // A template without a form gives an empty list. Field 5 takes the time of creation in place of
  // its usual value, but this shows in filled forms alone.
  return (ledgerForms[numberOf(templateId)] ?? []).map(({ definition, usual }) => {
    const value = own[definition.id] ?? (definition.id === 5 ? createTime : usual)
    return {
      assemblySet: JSON.stringify(filled ? { ...definition, originValue: value } : definition),
      ledgerFieldValue: own[definition.id] ?? (filled ? String(value) : ''),
    }
  })
}

/** The templates that are due today, each with its task. */
function today(world: World) {
  // Dropping the tasks without a period today is all that this filter does: a period that contains
  // today has neither ended nor is still ahead, so 4 and 6 can't occur here.
  const tasks = tasksOf(world)
    .map((task) => taskOn(world, task, dayOf(new Date())))
    .filter(({ status }) => status === 1 || status === 3)
  // A template is paired with its task because the required count and the hours are the task's.
  // `open` holds the pairs that still lack records.
  const templates = tasks.flatMap((task) => task.ledgerTemplate.map((template) => ({ task, template })))
  return {
    tasks,
    templates,
    open: templates.filter(({ task, template }) => template.submitCnt < task.submitCnt),
  }
}

const templateOf = (world: World, id: unknown) =>
  byId(
    tasksOf(world).flatMap(({ templates }) => templates),
    'ledgerTemplateId',
    id,
  ) ?? refuse('台账模版不存在')

const nextRecord = (world: World) => nextId(world, entriesOf(world), 'taskRecordId')

function isOpenNow({ timeLimit, submitBeginTime = '', submitEndTime = '' }: Task) {
  // Cuts the day off the stamp. The rest is compared as text with both limits included, so the
  // hours need leading zeros, and the begin must come before the end: a span over midnight would
  // match no time.
  const now = stamp(new Date()).slice(11)
  return timeLimit === 1 || (submitBeginTime <= now && now <= submitEndTime)
}

/** Stores a draft or a submitted record. A submitted record can't be changed any more. */
function save({ world, account, body }: Call) {
  // Everything that can be refused is refused before the list of records changes, so a failed
  // request stores nothing.
  const task = byId(tasksOf(world), 'ledgerTaskId', body.taskId) ?? refuse('台账任务不存在')
  const { ledgerTemplateId: templateId } = templateOf(world, body.templateId)
  const period = periodOn(task, dayOf(new Date())) ?? refuse('今日无需填报该台账')
  // Tasks with hours but without isStrict pass here at any time; their hours are merely reported
  // to the app.
  if (task.isStrict && !isOpenNow(task))
    refuse(`请在${task.submitBeginTime!.slice(0, 5)}~${task.submitEndTime!.slice(0, 5)}内填报`)
  if (!Array.isArray(body.fields)) refuse('请填写台账内容')

  const entries = entriesOf(world)
  // Empty when the request names no record. With an id, a record that is missing and one already
  // submitted get different refusals.
  const draft = body.taskRecordId && byId(entries, 'taskRecordId', body.taskRecordId)
  if (body.taskRecordId && !draft) refuse('这条草稿已不存在')
  if (draft?.status) refuse('这条记录已提交，不能再修改')
  // Applies to submitting, not to drafts, which may be saved even when the period has its full
  // count.
  if (body.status && countIn(entries, task, templateId, period) >= task.submitCnt)
    refuse(`本期已提交${task.submitCnt}次，无需再次提交`)

  // A draft keeps its id when it is saved again or handed in. Its author, time and period are set
  // anew, so a draft of yesterday that is submitted today counts for today's period.
  const entry: Entry = {
    ...{ taskRecordId: draft?.taskRecordId ?? nextRecord(world), taskId: task.ledgerTaskId, templateId },
    ...{ status: Number(body.status), periodBeginTime: period.begin, periodEndTime: period.end },
    ...{ createBy: account.nickName, createTime: stamp(new Date()), fields: body.fields },
  }
  // The old draft has to go first, or two records would share an id. The new one is put in front
  // because readers of the list expect the latest there.
  if (draft) entries.splice(entries.indexOf(draft), 1)
  entries.unshift(entry)
  return done(entry.status ? '提交成功' : '草稿已保存')
}

/** Digital ledgers: tasks with the templates that they ask for, and what has been written in them. */
export default function ledgers(api: Api) {
  // Status and counts are those of the day in the query, not of today.
  const all = ({ world, query }: Call) => tasksOf(world).map((task) => taskOn(world, task, query.time))
  api.get('/ledger/task/page', (call) => paged(all(call), call.query))
  api.get('/ledger/task/record/top', (call) => {
    const tasks = all(call)
    // Counts templates once for each task that asks for them, whatever number of records they
    // need.
    return {
      taskTotal: tasks.length,
      templateCnt: tasks.flatMap(({ ledgerTemplate }) => ledgerTemplate).length,
      ongoing: tasks.filter(({ status }) => status === 1).length,
      finish: tasks.filter(({ status }) => status === 3).length,
    }
  })

  // The numeric count is replaced by a text such as 1/3 for the list; today itself keeps numbers,
  // which the totals need.
  api.get('/ledger/task/template/page', ({ world, query }) =>
    paged(
      today(world).templates.map(({ task, template }) => ({
        ...template,
        taskId: task.ledgerTaskId,
        submitCnt: `${template.submitCnt}/${task.submitCnt}`,
        timeLimit: task.timeLimit,
        submitBeginTime: task.submitBeginTime,
        submitEndTime: task.submitEndTime,
      })),
      query,
    ),
  )
  api.get('/ledger/task/template/top', ({ world }) => {
    const { templates } = today(world)
    // Counts records, not templates: a task that wants 3 records of each of its two templates adds
    // 6. As save refuses records beyond the limit, the number left to do doesn't fall below 0.
    const templateTotal = templates.reduce((sum, { task }) => sum + task.submitCnt, 0)
    const completed = templates.reduce((sum, { template }) => sum + template.submitCnt, 0)
    return { templateTotal, completed, toDo: templateTotal - completed }
  })

  api.get('/ledger/task/detail', ({ world, query }) => {
    const task = byId(tasksOf(world), 'ledgerTaskId', query.taskId) ?? refuse('台账任务不存在')
    // Without a day in the query it is today. The counts belong to that day's period, but the
    // record shown with a template is its latest submitted one of any period, which find meets
    // first in the list.
    const shown = taskOn(world, task, query.time || dayOf(new Date()))
    return {
      ...shown,
      ledgerTemplate: shown.ledgerTemplate.map((template) => ({
        ...template,
        submitCnt: `${template.submitCnt}/${task.submitCnt}`,
        ledgerTaskRecord: entriesOf(world).find(
          ({ status, taskId, templateId }) =>
            status && taskId === task.ledgerTaskId && templateId === template.ledgerTemplateId,
        ),
      })),
    }
  })
  // Ids are turned into text because the query holds text. Drafts are listed, too, and the range
  // is tested against the begin of a record's period.
  api.get('/ledger/task/records', ({ world, query }) =>
    paged(
      entriesOf(world).filter(
        ({ taskId, templateId, periodBeginTime }) =>
          String(taskId) === query.taskId &&
          String(templateId) === query.templateId &&
          isBetween(periodBeginTime, query.beginTime, query.endTime),
      ),
      query,
    ),
  )

  api.get('/ledger/template/detail/:id', ({ world, params }) => templateOf(world, params.id))
  api.get('/ledger/task/record/fields', ({ world, query, account }) => {
    const { ledgerTemplateId: templateId } = templateOf(world, query.templateId)
    // The period is there to complete the type; fieldsOf doesn't read it. The serial number in the
    // blank form comes from the id that the next record would get.
    const day = dayOf(new Date())
    return fieldsOf(world, {
      ...{ taskRecordId: nextRecord(world), templateId, periodBeginTime: day, periodEndTime: day },
      ...{ createBy: account.nickName, createTime: stamp(new Date()) },
    })
  })
  api.get('/ledger/task/record/detail/:id', ({ world, params }) => {
    const entry = byId(entriesOf(world), 'taskRecordId', params.id) ?? refuse('这条记录已不存在')
    // Made once and kept on the record, so later views show the same fields. Saved records already
    // have theirs.
    entry.fields ??= fieldsOf(world, entry, true)
    return entry
  })
  api.get('/ledger/task/is/in/time', ({ world, query }) => {
    // Answers for tasks that aren't strict as well, although save would accept their records at
    // any hour.
    const task = byId(tasksOf(world), 'ledgerTaskId', query.taskId) ?? refuse('台账任务不存在')
    return isOpenNow(task)
  })
  api.post('/ledger/task/record/save/or/staging', save)

  // The home tab.
  api.get('/ledger/task/record/today/todo', ({ world }) => {
    const { tasks, templates, open } = today(world)
    // Hides the imported done within this handler. Two of three finished tasks give 67%; without
    // tasks the division is by 1, which makes 0% instead of NaN.
    const done = tasks.filter(({ status }) => status === 3).length
    return {
      taskTodo: `${done}/${tasks.length}`,
      templateTodo: `${templates.length - open.length}/${templates.length}`,
      rate: `${Math.round((100 * done) / (tasks.length || 1))}%`,
    }
  })
  api.get('/ledger/task/template/today/todo', ({ world }) => {
    const { open, templates } = today(world)
    // With nothing left to fill in, the templates already finished are shown instead of an empty
    // list.
    return (open.length ? open : templates).map(({ task, template }) => ({
      templateId: template.ledgerTemplateId,
      taskId: task.ledgerTaskId,
      templateName: template.ledgerTemplateName,
      isMain: template.isMain,
      isSelfUpload: template.isSelfUpload,
      tempSubmitCnt: template.submitCnt,
      timeLimit: task.timeLimit,
      submitBeginTime: task.submitBeginTime,
      submitEndTime: task.submitEndTime,
    }))
  })
}
