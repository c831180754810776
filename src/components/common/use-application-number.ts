import { useShared } from '@/shared'

/** The number under which an application goes out: drawn when the form opens, and again if that failed. */
export function useApplicationNumber() {
  const { api, utils } = useShared()
  let number = ''

  async function draw(): Promise<string> {
    const { retCode, data } = await api.ask('serialnoGet')
    if (retCode === '200' && data) number = data
    return number
  }
  return {
    draw,
    /** The number for a submission; without one nothing can be sent, and the user is told so. */
    async take(): Promise<string> {
      const taken = number || (await draw())
      if (!taken) utils.toast('未能获取申请单号，请稍后重试')
      return taken
    },
  }
}
