import { useShared, type ResponseRecord } from '@/shared'
import { useRefusal } from './use-refusal'

/**
 * Sends a form that goes out under a number of its own, and answers the number once the server has the form. The
 * number is drawn when the form opens. An answer can be lost on its way though the form has arrived: then `isThere`
 * finds out, so that nobody sends it twice or is told for ever that its number is used.
 */
export function useNumberedForm(isThere: (no: string) => Promise<boolean | undefined>) {
  const { api, utils } = useShared()
  const tellRefusal = useRefusal()
  const draw = async () => (await api.get('serialnoGet')) ?? ''
  let drawn = draw()
  let isUnsure = false

  return async (send: (no: string) => Promise<ResponseRecord<unknown>>): Promise<string | undefined> => {
    const no = (await drawn) || (await (drawn = draw()))
    if (!no) {
      utils.toast('未能获取申请单号，请稍后重试')
      return undefined
    }
    const answer = await send(no)
    const { retCode } = answer
    if (retCode === '200') return no
    if (retCode === '401') return undefined
    const isRefused = retCode === '400'
    isUnsure ||= !isRefused
    const found = isUnsure ? await isThere(no) : undefined
    if (found) return no
    if (isRefused && found === false) {
      // Something else has used the number up. After a lost answer it stays: the form may still be on its way.
      drawn = draw()
      isUnsure = false
    }
    tellRefusal(answer)
    return undefined
  }
}
