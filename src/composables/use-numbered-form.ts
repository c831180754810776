import { usePhone } from '@/phone'
import { useShared, type Api, type ResponseRecord } from '@/shared'
import { answered } from '@/shared/codes/answers'
import type { SentForm } from '@/shared/records/shared'
import { useBusy } from './use-busy'
import { failure, isOver, isUnsure, mayArrive, refused, useSending } from './use-sending'

interface Numbered {
  /** Whether the server has a form under this number; undefined when nobody can tell. */
  isThere: (no: string) => Promise<boolean | undefined>
  /** draws the number of a form */
  draw?: (api: Api) => Promise<string | undefined>
  /** where another page that sends under the same number hears what became of it, and tells it */
  shared?: 'hotelOrdered' | 'flightOrdered'
  msg?: string
  /** what the user is told when nobody can tell whether his form has arrived */
  unsure: string
  /** Shows what stands: it may be another form than the one that its user has before him. */
  onEarlier: (no: string) => unknown
}

interface Submission {
  /** The form as its user sees it. To the server the same again is one form. */
  shown: object
  /** Checks and questions before a new try: only "200" lets it go on, and nothing means that its user thinks better. */
  check?: () => Promise<ResponseRecord<unknown> | undefined>
  send: (no: string) => Promise<ResponseRecord<unknown>>
}

/**
 * Sends a form that goes out under a number of its own, and answers that number once the server has the form. The
 * number is drawn when the form opens, and serves once. A form whose answer was lost may have arrived, or may still
 * arrive: the next try finds out before anything else happens, and until that is clear no other form goes out. False
 * when the server has refused it, nothing when it hasn't arrived for another reason or when an earlier one stands.
 */
export function useNumberedForm(numbered: Numbered) {
  const { isThere, draw = (api) => api.get('serialnoGet'), shared, msg, unsure, onEarlier } = numbered
  const phone = usePhone()
  const { api, utils } = useShared()
  const sending = useSending()
  const busy = useBusy()
  let drawn = draw(api)
  const number = async () => (await drawn) || (await (drawn = draw(api))) || ''
  /** the latest one of which nobody knows whether it has arrived */
  let unheard: SentForm | undefined

  const others = shared && phone.channel(shared)
  others?.listen(({ data }) => {
    unheard = data.unheard
    if (data.isServed) drawn = Promise.resolve('')
  })
  /** The next number is drawn when it is needed. */
  function forget(): void {
    unheard = undefined
    drawn = Promise.resolve('')
    others?.post({ isServed: true })
  }

  /** Whether the one before has arrived; undefined while it still may. */
  async function isEarlierThere(): Promise<boolean | undefined> {
    if (!unheard) return false
    const found = await isThere(unheard.no)
    if (found === false && mayArrive(unheard.time)) return undefined
    if (found === false) unheard = undefined
    return found
  }

  async function tellEarlier({ no, text }: SentForm, now?: string): Promise<void> {
    forget()
    if (text === now) utils.toast('已提交成功')
    else await phone.alert({ message: '已提交成功，但可能是修改前的内容，请核对' })
    onEarlier(no)
  }

  return {
    number,
    /** For a form with steps before its submission: whether the first of them may be taken. */
    async isFree(shown: object): Promise<boolean> {
      const text = JSON.stringify(shown)
      const found = unheard && (await busy(isEarlierThere(), msg))
      if (!unheard) return true
      if (found) await tellEarlier(unheard, text)
      // The same may go out again.
      else if (unheard.text === text) return true
      else utils.toast(unsure)
      return false
    },
    async submit({ shown, check, send }: Submission): Promise<string | false | undefined> {
      const text = JSON.stringify(shown)
      let no = ''
      let earlier: SentForm | undefined
      let isRefused = false

      async function run(): Promise<ResponseRecord<unknown> | undefined> {
        const found = await isEarlierThere()
        const isSame = unheard?.text === text
        if (found) {
          no = unheard!.no
          earlier = isSame ? undefined : unheard
          return { retCode: answered.yes }
        }
        if (found === undefined && !isSame) return { retCode: answered.none }

        const before = unheard
        const checked = before || !check ? { retCode: answered.yes } : await check()
        isRefused = checked?.retCode === answered.no
        if (checked?.retCode !== answered.yes) return checked && refused(checked)

        no = before?.no ?? (await number())
        if (!no) return { retCode: answered.no, retMsg: '未能获取申请单号，请稍后重试' }
        unheard = { no, text, time: Date.now() }
        const answer = await send(no)
        if (answer.retCode === answered.yes) return answer
        isRefused = answer.retCode === answered.no
        if (answer.isUnsent || answer.retCode === answered.signedOut || (isRefused && !before)) {
          unheard = before
          return answer
        }
        // Once this try is over, the same from before may still arrive.
        if (isOver(answer)) unheard.time = before?.time ?? 0
        const isThereNow = await isThere(no)
        if (isThereNow) return { retCode: answered.yes }
        if (isThereNow === undefined || mayArrive(unheard.time)) {
          isRefused = false
          return { retCode: answered.none }
        }
        unheard = undefined
        return isUnsure(answer) ? { ...answer, retMsg: failure } : answer
      }

      const answer = await sending(run, { msg, unsure })
      if (answer && earlier) await tellEarlier(earlier)
      // A server may have used up the number of what it refused.
      else if (answer || (isRefused && !unheard)) forget()
      else others?.post({ unheard })
      if (answer) return earlier ? undefined : no
      return isRefused ? answer : undefined
    },
  }
}
