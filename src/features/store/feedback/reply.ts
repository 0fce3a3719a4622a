import { reactive, ref, watch } from 'vue'
import { isSame } from '@/services/codes'
import { EventBus } from '@/services/events'
import { showToast, whileLoading } from '@/services/feedback'
import { keysOf } from '@/services/files'
import { accepted, wordsOf } from '@/services/http'
import { pictureTarget } from '@/services/upload'
import { useBusy } from '@/ui/busy'
import { usePhotos } from '@/ui/media/photos'
import type { LoadedRecord } from '@/ui/records/record'
import { handleComplaint, handleComplaintAsk, type FeedbackLog } from './api'
import { answered, COMPLAINT, isPublished, isUnanswered } from './rules'
import type { DetailView } from './views'

const [COMPLAINT_PHOTO, ADVICE_PHOTO] = [18, 19]
/** So long a record takes no second reply, should it still look unanswered. */
const PAUSE = 20_000

/** The store's reply to the feedback that is shown: written anew with each record. */
export function useReply(log: LoadedRecord<FeedbackLog>, { reviewed }: DetailView) {
  const text = ref('')
  const editing = ref(false)
  let shown: FeedbackLog | undefined
  const photos = usePhotos({
    limit: 9,
    toAlbum: true,
    target: () =>
      pictureTarget(isSame(shown?.complaintCategory, COMPLAINT) ? COMPLAINT_PHOTO : ADVICE_PHOTO, {
        shopName: shown?.shopName,
      }),
  })

  function write(content?: string, images?: string) {
    text.value = content ?? ''
    photos.set(keysOf(images))
  }

  watch(
    () => log.data,
    (record) => {
      shown = record ?? shown
      editing.value = !!record && isUnanswered(record)
      if (reviewed) write()
      else write(record?.handleContent, record?.handleImage)
    },
    { flush: 'sync' },
  )

  const answeredLately = reactive(new Set<FeedbackLog['logId']>())
  const { busy, once } = useBusy()

  const send = () =>
    once(async () => {
      if (photos.uploading) return showToast('图片上传中，请稍后')
      const record = log.data!
      const operation = reviewed && record.handleContent ? handleComplaintAsk : handleComplaint
      const body = answered(record, {
        handleContent: text.value,
        handleImage: photos.keys.join(','),
        isPublicize: Number(isPublished(record)),
      })
      const reply = await whileLoading('处理中', () => operation(body))
      if (!accepted(reply, 'message')) return
      showToast(wordsOf(reply, 'message'))
      answeredLately.add(record.logId)
      setTimeout(() => answeredLately.delete(record.logId), PAUSE)
      EventBus.$emit('global-event', record.logId)
      await log.refresh()
    })

  /** Takes up the last reply again, which the review has rejected. */
  function correct() {
    const last = log.data?.replyList?.pop()
    write(last?.replyContent, last?.replyImage)
    editing.value = true
  }

  return reactive({ text, photos, editing, busy, answeredLately, send, correct })
}
