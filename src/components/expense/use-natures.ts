import { usePhone } from '@/phone'
import { loadErrorOf, useErrorToast } from '@/composables/data/use-error-toast'
import { useCodePicker } from '@/composables/forms/use-code-picker'
import { useBusy } from '@/composables/sending/use-busy'
import { useShared, type ResponseRecord } from '@/shared'
import { CompanySetting } from '@/shared/codes/company'
import type { DataOf } from '@/shared/operations'

type Nature = DataOf<'travelNatureQuery'>['items'][number]

const advice = '当前企业没有添加报销性质，请联系系统管理员先进行添加报销性质，流程才可正常提交'

/** Lets the user choose among the natures that his company offers at this moment. Undefined when nothing was chosen. */
export function useNatures() {
  const phone = usePhone()
  const { api } = useShared()
  const busy = useBusy({ mayLeave: true })
  const pick = useCodePicker()
  const showError = useErrorToast()

  async function ask(): Promise<ResponseRecord<{ items: Nature[] }>> {
    // Whatever is set, the list decides.
    await api.request('configQuery', { code: [CompanySetting.natures] })
    return api.request('travelNatureQuery')
  }

  return async (chosen: string): Promise<Nature | undefined> => {
    const answer = await busy(ask())
    if (loadErrorOf(answer)) {
      showError(answer)
      return undefined
    }
    const natures = answer.data?.items ?? []
    if (!natures.length) {
      await phone.native.dialog.confirmDialog('提示', advice, '确定')
      return undefined
    }
    const entries = natures.map(({ natureId: code, natureName: name }) => ({ code, name }))
    const picked = await pick(entries, chosen, '报销性质')
    return natures.find(({ natureId }) => natureId === picked)
  }
}
