import { chartColors } from '@/ui/charts/chartColors'
import type { Tone } from '@/ui/StatusTag.vue'

/** How the events of a store's air look in charts and on devices. */
const looks: Record<string, { color: string; tone: Tone } | undefined> = {
  温度过高: { color: chartColors.red, tone: 'serious' },
  温度过低: { color: chartColors.azure, tone: 'deep' },
  湿度过高: { color: chartColors.violet, tone: 'violet' },
  湿度过低: { color: chartColors.green, tone: 'fine' },
}

export const eventColor = (event: string) => looks[event]?.color
export const eventTone = (event: string) => looks[event]?.tone ?? 'neutral'
