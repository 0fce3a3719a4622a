import { reactive } from 'vue'
import { shopRectify } from '@/features/risks/sources'
import { showToast } from '@/services/feedback'
import { accepted, refusalOf, type Reply } from '@/services/http'
import {
  aiAction,
  complaintData,
  complaintLog,
  complaintLogNew,
  getYs,
  liuyang,
  morningCheck,
  spaceStatictics,
  staffManagement,
  stoveFire,
  taskData,
  templateData,
  wisdomAlarmNum,
  type Acceptance,
  type LedgerSummary,
  type LedgerTemplate,
  type MorningCheck,
  type Samples,
  type SceneOverview,
  type Trend,
} from './api'

/**
 * What the cards of the home tab show. A part without an answer yet is missing, one without content null; when a
 * call fails, the part stays as it was.
 */
export interface Dashboard {
  alarmNum: Record<'staffNum' | 'wisdomNum' | 'rectifyNum' | 'complaint' | 'outTimeNum', number | string>
  morningCheckData?: MorningCheck | null
  ysData?: Acceptance | null
  sampleData?: Samples | null
  complaint?: Trend | null
  stoveData?: Trend | null
  aiData?: Trend | null
  taskData?: LedgerSummary | null
  templateData?: LedgerTemplate[] | null
  overviewList?: SceneOverview[] | null
}

export function useDashboard() {
  const dashboard: Dashboard = reactive({
    alarmNum: { staffNum: 0, wisdomNum: 0, rectifyNum: 0, complaint: 0, outTimeNum: 0 },
  })

  async function fill<Part extends keyof Dashboard>(part: Part, call: Promise<Reply<Dashboard[Part]>>) {
    const reply = await call
    if (accepted(reply)) dashboard[part] = reply.data
  }

  async function countAlarms(shopId: number) {
    const replies = await Promise.all([
      staffManagement(shopId),
      wisdomAlarmNum(shopId),
      shopRectify(shopId),
      complaintLog(shopId),
      complaintLogNew(shopId),
    ])
    const refused = replies.find(({ code }) => code !== 200)
    if (refused) return showToast(refusalOf(refused))
    const [staff, wisdom, rectify, complaint, late] = replies
    dashboard.alarmNum = {
      staffNum: staff.data ?? 0,
      wisdomNum: wisdom.data ?? 0,
      rectifyNum: rectify.data ?? 0,
      complaint: complaint.data ?? 0,
      outTimeNum: late.data?.complaintRisk ?? 0,
    }
  }

  return {
    dashboard,
    loadDashboard(shopId: number) {
      fill('sampleData', liuyang(shopId))
      fill('ysData', getYs(shopId))
      countAlarms(shopId)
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
