import { usePhone } from '@/phone'
import { useShared, type ResponseRecord } from '@/shared'
import { answered } from '@/shared/codes/answers'
import { isAnswered } from '@/shared/outcomes'
import type { SentForm } from '@/shared/records/shared'
import type { SentKind } from '@/shared/tables/sending'
import { ended } from './outcomes'
import { sentKinds } from './sent-kinds'
import { useBusy } from './use-busy'
import { isLongAgo, useDelivery } from './use-delivery'
import { useSending } from './use-sending'
import { useSentNote } from './use-sent-note'

interface Numbered {
  /** the order that it belongs to */
  of?: string
  /** the number that another page has drawn */
  handedOn?: () => Promise<string | undefined>
  msg?: string
  /** what comes after a form of this page that has arrived earlier, in place of the page that shows it */
  onEarlier?: (no: string) => unknown
}

interface Submission {
  /** The form as its user sees it. To the server the same again is one form. */
  shown: object
  /** Checks and questions before each try. It goes on unless one is refused or unheard, or its user thinks better of it. */
  check?: () => Promise<ResponseRecord<unknown> | undefined>
  send: (no: string) => Promise<ResponseRecord<unknown>>
  /** runs when the server has refused it */
  refused?: () => unknown
}

/**
 * Sends a form that goes out under a number of its own, and answers that number once the server has the form. The
 * number is drawn when the form opens, and serves once. A form whose answer was lost may have arrived, or may still
 * arrive: the next try finds out before anything else happens, and until that is clear no other of its kind goes out,
 * from whichever page; after some time its user decides about that. Nothing when it hasn't arrived, or when an earlier
 * one stands.
 */
export function useNumberedForm(kind: SentKind, { of, handedOn, msg, onEarlier }: Numbered = {}) {
  const { title, isThere, unsure, done, page, draw = (api) => api.get('serialnoGet') } = sentKinds[kind]
  const phone = usePhone()
  const { api, utils } = useShared()
  const sending = useSending()
  const busy = useBusy()
  const note = useSentNote(kind)
  const delivery = useDelivery(async (sent: Omit<SentForm, 'time'>) => isThere?.(api, sent), note)
  let drawn = handedOn ? handedOn() : draw(api)

  /** what is on its way, as this page has last seen it, and whether it has arrived; nothing when nobody can tell */
  let unheard: SentForm | undefined
  let hasArrived: boolean | undefined
  /** the last one that went out from here */
  let own = ''

  const mayStand = () => !!unheard && hasArrived === undefined
  const number = async () => unheard?.no || (await drawn) || (await (drawn = draw(api))) || ''

  /** Before the form goes out that has this text. */
  async function look(text: string): Promise<void> {
    ;({ sent: unheard, hasArrived } = await delivery.look())
    if (!unheard || hasArrived !== undefined || unheard.text === text || !isLongAgo(unheard)) return
    // Without a line nothing goes out, and with one somebody may be able to tell.
    const next = await draw(api)
    if (!next || !(await utils.isMeant(`之前的${title}结果未知，是否继续提交？`))) return
    await forget(unheard)
    drawn = Promise.resolve(next)
    await look(text)
  }
  /** Home doesn't tell it again. */
  const noteTold = async () => unheard && note.write({ ...unheard, isTold: true })
  /** The next number is drawn when it is needed. */
  async function forget(sent: SentForm): Promise<void> {
    unheard = undefined
    drawn = Promise.resolve('')
    await delivery.forget(sent)
  }

  async function tellEarlier(sent: SentForm, now: string): Promise<void> {
    await forget(sent)
    if (sent.text === now) utils.toast('已提交成功')
    else if (sent.no === own) await phone.alert({ message: '已提交成功，但可能是修改前的内容，请核对' })
    else await phone.alert({ message: `之前的${title}已提交成功，本次内容尚未提交` })
    // Another page's form leaves this one as it is.
    if (onEarlier && (sent.no === own || sent.text === now)) onEarlier(sent.no)
    else if (page) utils.follow(page(sent))
  }

  return {
    /** For a page that goes on with the form: the number serves there. */
    async handOn(): Promise<string> {
      const no = await number()
      drawn = Promise.resolve('')
      return no
    },
    number,
    /**
     * For a form with steps before its submission: whether the first of them may be taken. The two below it tell what this
     * has found, so that it always comes first; then `mayStand` before the checks, and `isRepeated` before the questions.
     */
    async isFree(shown: object): Promise<boolean> {
      const text = JSON.stringify(shown)
      if (await delivery.unheard()) await busy(look(text), msg)
      else unheard = undefined
      if (!unheard) return true
      if (hasArrived) await tellEarlier(unheard, text)
      // The same may go out again.
      else if (unheard.text === text) return true
      else {
        utils.toast(unsure)
        await noteTold()
      }
      return false
    },
    /** Whether the same may stand already: then no check holds it back. */
    mayStand,
    /** Whether the same goes out again, since nobody has heard of it: what its user has answered isn't asked again. */
    isRepeated: () => !!unheard,
    async submit({ shown, check, send, refused }: Submission): Promise<string | undefined> {
      const text = JSON.stringify(shown)

      async function run(): Promise<ResponseRecord<SentForm> | undefined> {
        await look(text)
        if (hasArrived) return { retCode: answered.yes, data: unheard }
        if (unheard && unheard.text !== text) return { retCode: answered.none }

        const checked = check && !mayStand() ? await check() : { retCode: answered.yes }
        if (!checked || !isAnswered(checked)) return checked && { ...ended(checked), mayStand: !!unheard }
        const no = await number()
        if (!no) return ended({ retCode: answered.none, retMsg: '未能获取申请单号，请稍后重试' })
        own = no
        return delivery.deliver({ no, text, of }, () => send(no))
      }

      async function lookAgain(): Promise<unknown> {
        unheard = await delivery.unheard()
        if (unheard) return noteTold()
        // A server may have used up the number of what it refused.
        drawn = Promise.resolve('')
        return refused?.()
      }
      const sent = (await sending(run, { msg, unsure, next: done, lookAgain }))?.data
      if (!sent) return undefined
      if (sent.text === text) await forget(sent)
      else await tellEarlier(sent, text)
      return sent.text === text ? sent.no : undefined
    },
  }
}
