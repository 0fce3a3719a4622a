import type { Component } from 'vue'
import IconIot from '~icons/tabler/access-point'
import IconSystem from '~icons/tabler/bell'
import IconAlarm from '~icons/tabler/device-cctv'
import IconStock from '~icons/tabler/package'
import IconHealth from '~icons/tabler/shield-check'
import IconPlatform from '~icons/tabler/speakerphone'
import type { Tone } from '@/ui/StatusTag.vue'
import type { NoticeIndex, NoticePrefix } from './api'

interface MessageKind {
  title: string
  icon: Component
  tone?: Tone
  /** How the kind's fields in the notice index begin. */
  prefix: NoticePrefix
  /** Shown only with this subscription. */
  needs?: keyof NoticeIndex
  list: string
}

/** The kinds of messages, by the numbers that the message centre gives them. */
export const messageKinds: Record<number, MessageKind> = {
  1: {
    title: '平台消息',
    icon: IconPlatform,
    tone: 'violet',
    prefix: 'pla',
    list: '/pages/notice/list/index?type=1',
  },
  2: { title: '系统消息', icon: IconSystem, prefix: 'sys', list: '/pages/notice/list/index?type=2' },
  3: {
    title: '智能报警',
    icon: IconAlarm,
    tone: 'serious',
    prefix: 'ai',
    needs: 'subscribeAI',
    list: '/pages/notice/list-alarm/index',
  },
  4: {
    title: '物联预警',
    icon: IconIot,
    tone: 'warning',
    prefix: 'iot',
    needs: 'subscribeIot',
    list: '/pages/notice/list-union/index',
  },
  5: {
    title: '超期库存预警',
    icon: IconStock,
    tone: 'warning',
    prefix: 'vqk',
    needs: 'subscribeVqk',
    list: '/pages/notice/list-vqk/index',
  },
  6: {
    title: '防疫预警',
    icon: IconHealth,
    tone: 'fine',
    prefix: 'antiepidemic',
    needs: 'subscribeIot',
    list: '/pages/notice/list-antiepidemic/index',
  },
}

/** When and what the kind's last message was. */
export function lastMessage({ prefix }: MessageKind, notices: NoticeIndex) {
  const time = notices[`${prefix}LastTime`]
  const title = notices[`${prefix}LastTitle`]
  // Epidemic warnings may have no title.
  const present = prefix === 'antiepidemic' ? time : title
  return present ? `${time ?? ''} ${title ?? ''}` : '还未收到新的消息'
}
