import { useShared } from '@/shared'

/**
 * The number under which an application goes out. It is drawn when the form opens, and again at the submission if
 * that failed; without one nothing can be sent, and the user is told so.
 */
export function useApplicationNumber(): () => Promise<string> {
  const { api, utils } = useShared()

  async function draw(): Promise<string> {
    const { retCode, data } = await api.ask('serialnoGet')
    return (retCode === '200' && data) || ''
  }
  let drawn = draw()
  return async () => {
    const number = (await drawn) || (await (drawn = draw()))
    if (!number) utils.toast('未能获取申请单号，请稍后重试')
    return number
  }
}
