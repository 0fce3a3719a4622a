import type { Address } from '@/services/routes'

/** How the pages of patrols and rectifications differ from their older copies, to which some menus still lead. */
export interface Edition {
  /** The pages that its lists and records open. */
  pages: Record<'rectification' | 'patrol' | 'table' | 'spotCheck' | 'paper', Address>
  /** In filters, the entry that clears the choice stands below the others. */
  resetLast: boolean
  /** Shows what the supervisor advises the store. */
  advice: boolean
  /** Marks penalties and shows the rules behind them; without that, what the penalty ticket says. */
  regulations: boolean
  /** How rectifications write the time of their patrol. */
  checkTime: string
  /** A patrol without a score has 0 points. */
  zeroScore: boolean
  /** Spot-checks by video can be sorted by score. */
  spotCheckScore: boolean
  paperCount: (total: number) => string
  paperName: (name: string) => string
}

export const current: Edition = {
  pages: {
    rectification: '/pages/check-log/shop-rectify/rectify-detail/index',
    patrol: '/pages/check-log/log-detail/index',
    table: '/pages/check-log/check-detail/index',
    spotCheck: '/pages/check-log/video-log/log-detail/index',
    paper: '/pages/check-log/paper-log/paper-detail/index',
  },
  resetLast: false,
  advice: true,
  regulations: true,
  checkTime: 'YYYY-MM-DD HH:mm:ss',
  zeroScore: true,
  spotCheckScore: true,
  paperCount: (total) => `共有 ${total} 次抽查报告`,
  paperName: (name) => name.replace('日检', '随机抽查记录'),
}

/** The message centre shows its records in this way, too. */
export const older: Edition = {
  pages: {
    rectification: '/pages/shop-check/shop-rectify/rectify-detail/index',
    patrol: '/pages/shop-check/check-log/log-detail/index',
    table: '/pages/shop-check/check-log/check-detail/index',
    spotCheck: '/pages/shop-check/video-log/log-detail/index',
    paper: '/pages/shop-check/paper-log/paper-detail/index',
  },
  resetLast: true,
  advice: false,
  regulations: false,
  checkTime: 'YYYY-MM-DD HH:mm',
  zeroScore: false,
  spotCheckScore: false,
  paperCount: (total) => `共有 ${total}次 日检报告`,
  paperName: (name) => name,
}
