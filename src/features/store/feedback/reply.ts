import { reactive, ref, watch } from 'vue'
import { isSame } from '@/services/codes'
import { EventBus } from '@/services/events'
import { showToast, whileLoading } from '@/services/feedback'
import { keysOf } from '@/services/files'
import { accepted, successOf } from '@/services/http'
import { topPage } from '@/services/navigation'
import { usePage } from '@/services/page'
import { sendAndFind } from '@/services/sending'
import { pictureTarget } from '@/services/upload'
import { useBusy } from '@/ui/busy'
import { maySave, useLatest, wordsFor } from '@/ui/forms/latest'
import { usePhotos } from '@/ui/media/photos'
import { maySend } from '@/ui/media/uploads'
import type { LoadedRecord } from '@/ui/records/record'
import { handleComplaint, handleComplaintAsk, logDetail, type FeedbackLog } from './api'
import { answered, COMPLAINT, isPublished, isUnanswered } from './rules'
import type { DetailView } from './views'

/** These values change when somebody answers. */
const stateOf = ({ logId, handleStatus, examineStatus, handleTime }: FeedbackLog) =>
  [logId, handleStatus, examineStatus, handleTime].join()
/** Whether the record holds this reply by now; `log` is as it was before. */
const hasReply = (log: FeedbackLog, now: FeedbackLog) =>
  isSame(now.logId, log.logId) && stateOf(now) !== stateOf(log) && now.handleContent === log.handleContent

/** For so many ms a record takes no second reply, even if it still looks unanswered. */
const PAUSE = 20_000

/**
 * Sends a reply with the record as it is now. Where somebody else has answered meanwhile, the user is asked; what an
 * earlier try has stored, though its reply got lost, isn't sent again.
 */
export function useAnswer() {
  const { changed, begin, save } = useLatest<FeedbackLog>()
  /** The last reply that was sent without an answer, in the record as it was then. */
  let unheard: FeedbackLog | undefined

  function answer(
    shown: FeedbackLog,
    reply: Partial<FeedbackLog>,
    { reviewed, corrects }: { reviewed?: boolean; corrects?: boolean },
  ) {
    const page = topPage.value
    const mine = { ...shown, handleContent: reply.handleContent }
    async function send(_: FeedbackLog, now: FeedbackLog) {
      if (hasReply(mine, now)) {
        if (unheard && hasReply(unheard, now)) return { code: 200, message: '回复成功', data: null }
        // Somebody else has chosen the same ready-made text: equal values don't count as a clash by themselves.
        const clash = { name: 'handleContent', now: undefined }
        if (!(await maySave([clash], page))) return void (changed.handleContent = wordsFor(clash))
      }
      const operation = reviewed && now.handleContent ? handleComplaintAsk : handleComplaint
      const replyList = corrects ? now.replyList?.slice(0, -1) : now.replyList
      const sent = answered({ ...now, replyList }, reply)
      return sendAndFind(
        () => operation(sent),
        undefined,
        () => (unheard = sent),
      )
    }
    return save({ before: shown, mine, load: () => logDetail(shown), send }).finally(() =>
      // After a failure, too: somebody else may have answered, which the lists then show.
      EventBus.$emit('global-event', shown.logId),
    )
  }

  return {
    changed,
    answer,
    begin() {
      unheard = undefined
      begin()
    },
  }
}

/** The store's reply to the feedback that is shown. It begins anew with each record, or when somebody has answered. */
export function useReply(log: LoadedRecord<FeedbackLog>, { reviewed }: DetailView) {
  const text = ref('')
  const editing = ref(false)
  /** The user corrects the last reply. */
  const correcting = ref(false)
  let shown: FeedbackLog | undefined
  let known: string | undefined
  const { changed, answer, begin } = useAnswer()
  const photos = usePhotos({
    limit: 9,
    toAlbum: true,
    target: () =>
      pictureTarget(isSame(shown?.complaintCategory, COMPLAINT) ? 'complaint_reply' : 'advise_reply', {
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
      // After a step that went wrong it is read again: what was typed stays, unless somebody has answered.
      const state = record && stateOf(record)
      if (record && state === known) return void (correcting.value && record.replyList?.pop())
      known = state
      shown = record ?? shown
      begin()
      correcting.value = false
      editing.value = !!record && isUnanswered(record)
      if (reviewed) write()
      else write(record?.handleContent, record?.handleImage)
    },
    { flush: 'sync' },
  )

  const { saved } = usePage()
  const answeredLately = reactive(new Set<FeedbackLog['logId']>())
  const { busy, once } = useBusy()

  const send = () =>
    once(async () => {
      if (!(await maySend([photos], '图片上传中，请稍后'))) return
      const record = log.data!
      const handleImage = photos.keys.join(',')
      const isPublicize = Number(isPublished(record))
      const written = { handleContent: text.value, handleImage, isPublicize }
      const reply = await whileLoading('处理中', () =>
        answer(record, written, { reviewed, corrects: correcting.value }),
      )
      if (!reply || !accepted(reply)) return
      showToast(successOf(reply))
      saved()
      answeredLately.add(record.logId)
      setTimeout(() => answeredLately.delete(record.logId), PAUSE)
      await log.read()
    })

  /** Puts the last reply, which the review has rejected, into the fields again. */
  function correct() {
    const last = log.data?.replyList?.pop()
    write(last?.replyContent, last?.replyImage)
    correcting.value = true
    editing.value = true
  }

  return reactive({ text, photos, editing, busy, changed, answeredLately, send, correct })
}
