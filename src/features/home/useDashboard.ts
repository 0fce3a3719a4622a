/*
 * Keeps the figures of the home tab in one reactive object and fills them for a shop.
 * `loadDashboard` and `loadLedger` start their calls side by side and return at once, so a caller
 * can't wait for them; each part changes when its own answer arrives. The five alarm counts are
 * the exception: they come from five calls but change together.
 */
import { reactive } from 'vue'
import type { Reply } from '@/services/http'
import {
  aiAction,
  complaintData,
  complaintLog,
  complaintLogNew,
  getYs,
  liuyang,
  morningCheck,
  shopRectify,
  spaceStatictics,
  staffManagement,
  stoveFire,
  taskData,
  templateData,
  wisdomAlarmNum,
  type Acceptance,
  type Figure,
  type LedgerSummary,
  type LedgerTemplate,
  type MorningCheck,
  type Samples,
  type SceneOverview,
  type Trend,
} from './api'

/** What the cards of the home tab show. Each part is there before its answer, and stays when a call fails. */
export interface Dashboard {
  alarmNum: Record<'staffNum' | 'wisdomNum' | 'rectifyNum' | 'complaint' | 'outTimeNum', Figure>
  morningCheckData: MorningCheck
  ysData: Acceptance
  sampleData: Samples
  complaint: Trend
  stoveData: Trend
  aiData: Trend
  taskData: LedgerSummary
  templateData: LedgerTemplate[]
  overviewList: SceneOverview[]
}

export function useDashboard() {
  const dashboard: Dashboard = reactive({
    alarmNum: { staffNum: 0, wisdomNum: 0, rectifyNum: 0, complaint: 0, outTimeNum: 0 },
    morningCheckData: {},
    ysData: {},
    sampleData: {},
    complaint: {},
    stoveData: {},
    aiData: {},
    taskData: {},
    templateData: [],
    overviewList: [],
  })

  async function fill<Part extends keyof Dashboard>(
    part: Part,
    call: Promise<Reply<Dashboard[Part] | null>>,
  ) {
    const { data } = await call
    // An answer without data leaves the part as it was, so no part becomes null. An empty list
    // does replace the old one.
    if (data) dashboard[part] = data
  }

  async function countAlarms(shopId: number) {
    // If one of these calls rejects, all five counts keep their old values. An answer without data
    // counts as 0 here, whereas `fill` would keep what was there.
    const [staff, wisdom, rectify, complaint, late] = await Promise.all([
      staffManagement(shopId),
      wisdomAlarmNum(shopId),
      shopRectify(shopId),
      complaintLog(shopId),
      complaintLogNew(shopId),
    ])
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
