import { reactive } from 'vue'
import type { shopRectify } from '@/features/watch/risks/countsApi'
import { spaceStatictics, type SceneOverview } from '@/features/watch/scenes/overview'
import type { Reply } from '@/services/http'
import { noAnswer } from '@/services/http'
import {
  aiAction,
  complaintData,
  complaintLog,
  complaintLogNew,
  getYs,
  liuyang,
  morningCheck,
  staffManagement,
  stoveFire,
  taskData,
  templateData,
  wisdomAlarmNum,
  type Acceptance,
  type DailyFigure,
  type LedgerSummary,
  type LedgerTemplate,
  type MorningCheck,
  type Samples,
} from './api'

/**
 * What the cards of the home tab show. A part without an answer yet is undefined, one without content null; when a
 * call fails or is refused, the part stays as it was.
 */
export interface Dashboard {
  /** Parts that couldn't be read, and of which no earlier answer stands. */
  unread: Set<Part>
  /** What waits; a count that couldn't be read is undefined. */
  alarmNum?: Record<
    'staffNum' | 'wisdomNum' | 'rectifyNum' | 'complaint' | 'outTimeNum',
    number | string | undefined
  >
  morningCheckData?: MorningCheck | null
  ysData?: Acceptance | null
  sampleData?: Samples | null
  complaint?: DailyFigure | null
  stoveData?: DailyFigure | null
  aiData?: DailyFigure | null
  taskData?: LedgerSummary | null
  templateData?: LedgerTemplate[] | null
  overviewList?: SceneOverview[] | null
}

type Part = Exclude<keyof Dashboard, 'unread' | 'alarmNum'>

/** What was counted; undefined when that failed or was refused. */
const read = (count: Promise<Reply<number | string | null | undefined>>) =>
  count.then(({ code, data }) => (code === 200 ? (data ?? 0) : undefined), noAnswer)

export function useDashboard() {
  const dashboard: Dashboard = reactive({ unread: new Set<Part>() })

  /** The newest call for each part, and for the counts: the answer to an older one is dropped. */
  const asked: Partial<Record<Part | 'alarmNum', Promise<unknown>>> = {}

  async function fill<Name extends Part>(part: Name, call: Promise<Reply<Dashboard[Name]>>) {
    asked[part] = call
    const reply = await call.catch(noAnswer)
    if (asked[part] !== call) return
    if (reply?.code === 200) {
      dashboard[part] = (reply.data ?? null) as Dashboard[Name]
      dashboard.unread.delete(part)
    } else if (dashboard[part] === undefined) dashboard.unread.add(part)
  }

  async function countAlarms(shopId: number, rectifyRecords: ReturnType<typeof shopRectify>) {
    const late = complaintLogNew(shopId).then(({ code, data }) => ({ code, data: data?.complaintRisk }))
    const counts = [
      staffManagement(shopId),
      wisdomAlarmNum(shopId),
      rectifyRecords,
      complaintLog(shopId),
      late,
    ]
    const answers = Promise.all(counts.map(read))
    asked.alarmNum = answers
    const [staff, wisdom, rectify, complaint, outTime] = await answers
    if (asked.alarmNum !== answers) return
    const before = dashboard.alarmNum
    dashboard.alarmNum = {
      staffNum: staff ?? before?.staffNum,
      wisdomNum: wisdom ?? before?.wisdomNum,
      rectifyNum: rectify ?? before?.rectifyNum,
      complaint: complaint ?? before?.complaint,
      outTimeNum: outTime ?? before?.outTimeNum,
    }
  }

  return {
    dashboard,
    loadDashboard(shopId: number, rectifyRecords: ReturnType<typeof shopRectify>) {
      fill('sampleData', liuyang(shopId))
      fill('ysData', getYs(shopId))
      countAlarms(shopId, rectifyRecords)
      fill('overviewList', spaceStatictics(shopId))
      fill('morningCheckData', morningCheck(shopId))
      fill('stoveData', stoveFire(shopId))
      fill('aiData', aiAction(shopId))
      fill('complaint', complaintData(shopId))
    },
    loadLedger(shopId: number) {
      fill('taskData', taskData(shopId))
      fill('templateData', templateData(shopId))
    },
  }
}
