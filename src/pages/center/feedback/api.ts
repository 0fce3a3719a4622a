/*
 * Posts a user's feedback through the `creates` wrapper; pictures go along as keys, not as files.
 */
import { creates } from '@/services/creates'
import { uRequest } from '@/services/http'

export const feedbackSubmit = creates(
  (feedback: {
    feedbackContent: string
    /** Object keys, joined by commas. */
    feedbackImgs: string
    feedbackType: number
  }) => uRequest.post('/business/personal/center/problem/feedback', feedback),
)
