import { usePhone } from '@/phone'
import { useShared, type Api, type ResponseRecord } from '@/shared'
import { answered } from '@/shared/codes/answers'
import type { SentForm } from '@/shared/records/shared'
import { ended } from './outcomes'
import { useBusy } from './use-busy'
import { useDelivery } from './use-delivery'
import { useSending } from './use-sending'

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
  /** Checks and questions before each try: only "200" lets it go on, and nothing means that its user thinks better. */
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
  const delivery = useDelivery(({ no }: Omit<SentForm, 'time'>) => isThere(no))

  const others = shared && phone.channel(shared)
  others?.listen(({ data }) => {
    delivery.unheard = data.unheard
    if (data.isServed) drawn = Promise.resolve('')
  })
  /** The next number is drawn when it is needed. */
  function forget(): void {
    delivery.unheard = undefined
    drawn = Promise.resolve('')
    others?.post({ isServed: true })
  }

  async function tellEarlier({ no, text }: SentForm, now: string): Promise<void> {
    forget()
    if (text === now) utils.toast('已提交成功')
    else await phone.alert({ message: '已提交成功，但可能是修改前的内容，请核对' })
    onEarlier(no)
  }

  return {
    number,
    /** Whether the same goes out again, since nobody has heard of it: what its user has answered isn't asked again. */
    isRepeated: () => !!delivery.unheard,
    /** For a form with steps before its submission: whether the first of them may be taken. */
    async isFree(shown: object): Promise<boolean> {
      const text = JSON.stringify(shown)
      const hasArrived = delivery.unheard && (await busy(delivery.hasArrived(), msg))
      const { unheard } = delivery
      if (!unheard) return true
      if (hasArrived) await tellEarlier(unheard, text)
      // The same may go out again.
      else if (unheard.text === text) return true
      else utils.toast(unsure)
      return false
    },
    async submit({ shown, check, send }: Submission): Promise<string | false | undefined> {
      const text = JSON.stringify(shown)

      async function run(): Promise<ResponseRecord<SentForm> | undefined> {
        const hasArrived = await delivery.hasArrived()
        const { unheard } = delivery
        if (hasArrived) return { retCode: answered.yes, data: unheard }
        if (unheard && unheard.text !== text) return { retCode: answered.none }

        const checked = check ? await check() : { retCode: answered.yes }
        if (checked?.retCode !== answered.yes) return checked && ended(checked)
        const no = unheard?.no ?? (await number())
        if (!no) return ended({ retCode: answered.none, retMsg: '未能获取申请单号，请稍后重试' })
        return delivery.deliver({ no, text }, () => send(no))
      }

      const answer = await sending(run, { msg, unsure })
      const sent = answer ? answer.data : undefined
      if (sent && sent.text !== text) {
        await tellEarlier(sent, text)
        return undefined
      }
      // A server may have used up the number of what it refused.
      const isRefused = answer === false && !delivery.unheard
      if (sent || isRefused) forget()
      else others?.post({ unheard: delivery.unheard })
      return isRefused ? false : sent?.no
    },
  }
}
