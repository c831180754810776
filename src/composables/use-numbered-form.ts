import { useShared, type Api, type ResponseRecord } from '@/shared'
import { useRefusal } from './use-refusal'

/**
 * Sends a form that goes out under a number of its own, and answers the number once the server has the form. The
 * number is drawn when the form opens, and serves once. An answer can be lost on its way though the form has arrived:
 * then `isThere` finds out, so that nobody sends it twice or is told for ever that its number is used. `send` answers
 * nothing when the user has thought better of it.
 */
export function useNumberedForm(
  isThere: (no: string) => Promise<boolean | undefined>,
  from: (api: Api) => Promise<string | undefined> = (api) => api.get('serialnoGet'),
) {
  const { api, utils } = useShared()
  const tellRefusal = useRefusal()
  const draw = async () => (await from(api)) ?? ''
  let drawn = draw()
  let isUnsure = false

  function spent(no: string): string {
    drawn = Promise.resolve('')
    isUnsure = false
    return no
  }

  return async (
    send: (no: string) => Promise<ResponseRecord<unknown> | undefined>,
  ): Promise<string | undefined> => {
    const no = (await drawn) || (await (drawn = draw()))
    if (!no) {
      utils.toast('未能获取申请单号，请稍后重试')
      return undefined
    }
    const answer = await send(no)
    if (!answer) return undefined
    const { retCode } = answer
    if (retCode === '200') return spent(no)
    if (retCode === '401') return undefined
    const isRefused = retCode === '400'
    isUnsure ||= !isRefused
    const found = isUnsure ? await isThere(no) : undefined
    if (found) return spent(no)
    if (isRefused && found === false) {
      // Something else has used the number up. After a lost answer it stays: the form may still be on its way.
      drawn = draw()
      isUnsure = false
    }
    tellRefusal(answer)
    return undefined
  }
}
