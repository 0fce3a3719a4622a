import type { Alarm } from '@/features/watch/alarms/api'

type Columns = Record<string, (alarm: Alarm) => string | number | null | undefined>

export const PERSON_LEFT = '离人报警'
export const EPIDEMIC = '防疫超温预警'

const event: Columns = { 报警事件: (alarm) => alarm.event }
const time: Columns = { 报警时间: (alarm) => alarm.createTime }

/** A sensor that has measured nothing says 0. */
const measured = ({ temperature }: Alarm) => (Number(temperature) === 0 ? '' : temperature)

/** Whole degrees as those beside them: 36.0 under 36.5. */
const degrees = (alarm: Alarm) => String(measured(alarm) ?? '').replace(/^-?\d+$/, '$&.0')

/** What is told of each type's alarms, by the type's name. */
const layouts: Record<string, Columns | undefined> = {
  AI行为分析报警: { ...event, ...time },
  温湿度超限报警: { ...event, ...time },
  [EPIDEMIC]: { ...event, ...time },
  生人报警: { 报警事件: () => '生人报警', ...time },
  测温异常报警: { 员工: ({ personName }) => personName, 温度: degrees, ...time },
  湿温度超限报警: { 温度: degrees, ...time },
  温度过高预警: { 温度: measured, ...time },
}

const heat = ({ temperature, continueMinute }: Alarm) =>
  [temperature != null && `${temperature}℃`, continueMinute != null && `${continueMinute}min`]
    .filter(Boolean)
    .join('-')

/** An IoT sensor knows how hot it was and for how long, a camera what happened. */
const personLeft = (category?: number): Columns => ({
  报警事件: category === 2 ? heat : event.报警事件,
  ...time,
})

/** Of a type that the app doesn't know nothing is told. */
export const columnsOf = (title: string, category?: number) =>
  title === PERSON_LEFT ? personLeft(category) : layouts[title]
