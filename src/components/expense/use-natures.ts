import { useBusy } from '@/composables/use-busy'
import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import type { ClaimAnswers } from '@/shared/records/claim'

type Nature = ClaimAnswers['travelNatureQuery']['items'][number]

const advice = '当前企业没有添加报销性质，请联系系统管理员先进行添加报销性质，流程才可正常提交'

/** Lets the user choose among the natures that his company gives to claims. Undefined when nothing was chosen. */
export function useNatures() {
  const phone = usePhone()
  const { api } = useShared()
  const busy = useBusy()

  async function ask(): Promise<Nature[] | undefined> {
    const settings = await api.get('configQuery', { code: ['ORG_TRAVEL_NATURE_OPEN'] })
    return settings && (await api.get('travelNatureQuery'))?.items
  }
  let asked = ask()

  return async (chosen: string): Promise<Nature | undefined> => {
    const natures = (await busy(asked)) ?? (await busy((asked = ask())))
    if (!natures) return undefined
    if (!natures.length) {
      await phone.native.dialog.confirmDialog('提示', advice, '确定')
      return undefined
    }
    const index = natures.findIndex(({ natureId }) => natureId === chosen)
    const { data } = await phone.pick({
      items: natures.map(({ natureName }) => natureName),
      index: Math.max(0, index),
    })
    return data === undefined ? undefined : natures[data]
  }
}
