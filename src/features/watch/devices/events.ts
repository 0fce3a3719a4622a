import { isSame } from '@/services/codes'
import type { Choice } from '@/ui/forms/choices'
import { deviceKinds, isOfKind } from './kinds'
import type { DeviceEvent } from './reportApi'

/** The kinds of events that devices report. */
export const eventTypes: Choice<number>[] = [
  { value: 1, text: '温度过高' },
  { value: 2, text: '温度过低' },
  { value: 3, text: '湿度过高' },
  { value: 4, text: '湿度过低' },
  { value: 5, text: '门磁移开' },
  { value: 6, text: '低电量' },
  { value: 7, text: '光栅' },
  { value: 8, text: '可燃气浓度高报' },
  { value: 9, text: '可燃气浓度低报' },
  { value: 10, text: '备餐间消毒' },
  { value: 11, text: '留样冰箱温度过高' },
  { value: 12, text: '水浸' },
  { value: 13, text: '离人报警' },
  { value: 14, text: '陌生人报警' },
  { value: 16, text: '人员遗留风险' },
  { value: 15, text: '冷库门未关闭' },
]

/** Those that the alarm history can be filtered by; some have other names there. */
export const historyTypes: Choice<number>[] = [
  ...eventTypes.filter(({ value }) => value < 10),
  { value: 11, text: '冰箱温度过高' },
  { value: 13, text: 'AI火眼报警' },
  { value: 14, text: '人脸识别摄像头' },
]

/** How grave an event is, as a colour for texts and one for bars. */
export function gradeColors(grade?: DeviceEvent['eventGrade'] | null) {
  if (isSame(grade, 1)) return { text: 'var(--serious)', bar: 'var(--serious-fill)' }
  if (isSame(grade, 2)) return { text: 'var(--warning)', bar: 'var(--warning-fill)' }
  return { text: 'var(--deep)', bar: 'var(--brand)' }
}

/** Cameras that take a picture of what they report. */
export const hasPicture = (event: DeviceEvent) =>
  isOfKind(event, deviceKinds.faceTerminal, deviceKinds.presenceSensor)

export const isOver = ({ eventStatus }: DeviceEvent) => isSame(eventStatus, 2)

/**
 * What was measured, or how long it lasted, and what that is. An event's type tells temperatures from humidities, or
 * its name does.
 */
export function measureOf(event: DeviceEvent, byName = false): { value: string; note: string } {
  const { eventType } = event
  const continueTime = event.continueTime ?? 0
  const isHumidity = byName
    ? !event.eventName?.includes('温度')
    : isSame(eventType, 3) || isSame(eventType, 4)
  const climate = isHumidity ? `${event.curHumi ?? '-'}%RH` : `${event.curTemp ?? '-'}℃`
  const state = isOver(event) ? '状态结束' : '状态持续'
  switch (Number(event.deviceType)) {
    case deviceKinds.climateSensor:
      return {
        value: climate,
        note: ['最高温度', '最低温度', '最高湿度', '最低湿度'][Number(eventType) - 1] ?? '',
      }
    case deviceKinds.thermometer:
      return { value: climate, note: event.eventName ?? '' }
    case deviceKinds.gasDetector:
      return { value: `${event.curConcentration ?? '-'}%`, note: '可燃气浓度' }
    case deviceKinds.coldRoomDoor:
      return { value: `${continueTime}min`, note: state }
    default:
      return { value: `${continueTime}分钟`, note: state }
  }
}

/** The same in one column: what was measured, or for how long; nothing where the event says it all. */
export function figureOf({ eventType, curTemp, curHumi, curConcentration, continueTime }: DeviceEvent) {
  const type = Number(eventType)
  if ([1, 2].includes(type)) return `${curTemp ?? '-'}℃`
  if ([3, 4].includes(type)) return `${curHumi ?? '-'}%RH`
  if ([8, 9].includes(type)) return `${curConcentration ?? '-'}%`
  return [5, 6, 7, 11, 12, 13, 15, 16].includes(type) ? `${continueTime ?? 0}分钟` : ''
}
