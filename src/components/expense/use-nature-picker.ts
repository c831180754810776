import { usePhone } from '@/phone'
import { CompanySetting } from '#domain/codes/company'
import type { DataOf } from '#domain/operations'
import type { ResponseRecord } from '#domain/records/response'
import { loadErrorOf, useErrorToast } from '@/composables/data/use-error-toast'
import { useCodePicker } from '@/composables/forms/use-code-picker'
import { useBusy } from '@/composables/screen/use-busy'
import { useShared } from '@/shared'

type Nature = DataOf<'travelNatureQuery'>['items'][number]

const advice = '当前企业没有添加报销性质，请联系系统管理员先进行添加报销性质，流程才可正常提交'

/**
 * Returns a function with which the user picks the nature of a claim (报销性质) from the company's list:
 * `pickNature(chosen)`. `chosen` is the id of the present nature, "" for none. The function resolves to undefined if
 * the user cancels, or has read why there is no list.
 */
export function useNaturePicker() {
  const phone = usePhone()
  const { api } = useShared()
  const busy = useBusy({ mayLeave: true })
  const pick = useCodePicker()
  const showError = useErrorToast()

  async function load(): Promise<ResponseRecord<{ items: Nature[] }>> {
    // The client doesn't use this response, but a company's server may rely on the request.
    await api.request('configQuery', { code: [CompanySetting.natures] })
    return api.request('travelNatureQuery')
  }

  return async (chosen: string): Promise<Nature | undefined> => {
    const response = await busy(load())
    if (loadErrorOf(response)) {
      showError(response)
      return undefined
    }
    const natures = response.data?.items ?? []
    if (!natures.length) {
      await phone.native.dialog.confirmDialog('提示', advice, '确定')
      return undefined
    }
    const entries = natures.map(({ natureId: code, natureName: name }) => ({ code, name }))
    const picked = await pick(entries, chosen, '报销性质')
    return natures.find(({ natureId }) => natureId === picked)
  }
}
