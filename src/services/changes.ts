import { CallFailed } from './http'
import { getToken, storedUser } from './session'

type Step<Result> = () => Promise<Result>

/**
 * What is asked of the back end one after another. A change that gets lost on its way isn't forgotten when its page is
 * left: it goes out again before the next step, also when the user had to sign in anew in between.
 */
export function inOrder() {
  let last: Promise<unknown> = Promise.resolve()
  /** The changes that the back end doesn't have yet. */
  let due: { user: unknown; send: Step<unknown>; failed?: boolean }[] = []
  const user = () => storedUser()?.userId

  function inTurn<Result>(step: Step<Result>): Promise<Result> {
    const token = getToken()
    const turn = last.then(() => {
      // Another user has signed in, whose data is none of this one's business.
      if (token !== getToken()) throw new CallFailed()
      return step()
    })
    last = turn.catch(() => {})
    return turn
  }

  async function sendDue() {
    due = due.filter((change) => change.user === user())
    let reply: unknown
    while (due.length) {
      const [change] = due
      try {
        reply = await change.send()
        due.shift()
      } catch (error) {
        const answered = !(error instanceof CallFailed) || (!!error.reply && !error.sessionLost)
        // What the back end fails at a second time would block everything behind it for good.
        if (answered && change.failed) due.shift()
        else {
          change.failed ||= answered
          throw error
        }
      }
    }
    return reply
  }

  return {
    /** Asks something that has to know of every change. */
    ask: <Result>(step: Step<Result>) =>
      inTurn(async () => {
        await sendDue()
        return step()
      }),
    /** Sends a change; `whole` makes up for all before it, which needn't go out any more. */
    change: <Result>(send: Step<Result>, whole = false) =>
      inTurn(() => {
        due = [...(whole ? [] : due), { user: user(), send }]
        return sendDue() as Promise<Result>
      }),
  }
}
