import { usePhone } from '@/phone'
import { useShared, type Api, type ResponseRecord } from '@/shared'
import { answered } from '@/shared/codes/answers'
import { isUnsure, useSending } from './use-sending'

interface Numbered {
  /** Whether the server has a form under this number; undefined when nobody can tell. */
  isThere: (no: string) => Promise<boolean | undefined>
  /** draws the number of a form */
  draw?: (api: Api) => Promise<string | undefined>
  /** the form before has drawn it, and it may have served */
  isHandedOn?: boolean
  msg?: string
  /** what the user is told when nobody can tell whether his form has arrived */
  unsure?: string
}

/** What the server has: the form as it was shown, or an earlier one of which nobody had heard. */
export interface Arrived {
  no: string
  isEarlier: boolean
}

/**
 * Sends a form that goes out under a number of its own, and answers once the server has it. The number is drawn when
 * the form opens, and serves once. An answer can be lost on its way though the form has arrived: then `isThere` finds
 * out, so that nobody sends it twice or is told for ever that its number is used. Who has corrected the form meanwhile
 * is told that the earlier one stands. False when the form hasn't arrived, nothing when its user has thought better of
 * it.
 */
export function useNumberedForm(numbered: Numbered) {
  const { isThere, draw = (api) => api.get('serialnoGet'), isHandedOn, msg, unsure } = numbered
  const phone = usePhone()
  const { api } = useShared()
  const sending = useSending()
  let drawn = draw(api)
  const number = async () => (await drawn) || (await (drawn = draw(api))) || ''
  /** the forms that went out under this number without a clear answer */
  let unheard = new Set<string>()

  function drawAnew(no: Promise<string | undefined>): void {
    drawn = no
    unheard = new Set()
  }

  /** The number has served; the next one is drawn when it is needed. */
  const forget = () => drawAnew(Promise.resolve(''))

  /** With two of them on their way nobody knows which one has arrived. */
  const isOnly = (text: string) => unheard.size === 1 && unheard.has(text)

  const submit = async <Form extends object>(
    form: Form,
    send: (no: string, form: Form) => Promise<ResponseRecord<unknown> | undefined>,
  ): Promise<Arrived | false | undefined> => {
    const text = JSON.stringify(form)
    let no = ''
    let isEarlier = false

    async function run(): Promise<ResponseRecord<unknown> | undefined> {
      no = await number()
      if (!no) return { retCode: answered.no, retMsg: '未能获取申请单号，请稍后重试' }
      const answer = await send(no, form)
      if (!answer) return undefined
      if (isUnsure(answer)) unheard.add(text)
      if (answer.retCode !== answered.no || !(unheard.size || isHandedOn)) return answer
      // An earlier one may have used the number up; else something else has.
      const found = await isThere(no)
      if (found === false) drawAnew(draw(api))
      // What was sent before may be what is refused now: nobody can tell.
      if (found === undefined && unheard.size) return { retCode: answered.none }
      if (!found) return answer
      isEarlier = !isOnly(text)
      return { retCode: answered.yes }
    }

    const isDone = async () => {
      const found = await isThere(no)
      isEarlier = !!found && !isOnly(text)
      return found
    }
    const answer = await sending(run, { msg, unsure, isDone })
    if (!answer) return answer
    forget()
    if (isEarlier) await phone.alert({ message: '已提交成功，但可能是修改前的内容，请核对' })
    return { no, isEarlier }
  }
  return { submit, number, forget }
}
