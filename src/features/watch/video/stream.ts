import type { Channel } from '@/platform/channelPlayer'
import { usePageToast } from '@/services/page'
import { getDeviceVideoUrl } from './api'

type Wanted = Partial<Pick<Parameters<typeof getDeviceVideoUrl>[0], 'type' | 'startTime' | 'stopTime'>>

/** Finds the address of a camera's live picture, or of the recording that is wanted. */
export function useStream(wanted: () => Wanted = () => ({})) {
  const say = usePageToast()
  return async ({ deviceSn, channelNo }: Channel, quality: '1' | '2' = '1') => {
    const { code, data } = await getDeviceVideoUrl({
      deviceSerial: deviceSn,
      quality,
      channelNo,
      type: '1',
      ...wanted(),
    })
    if (code === 200 && data?.url) return data.url
    say('获取设备播放地址失败，请稍后再试')
  }
}
