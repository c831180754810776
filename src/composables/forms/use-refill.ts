import { usePhone } from '@/phone'
import { useErrorToast } from '@/composables/data/use-error-toast'
import { applications, type ApplicationKind } from '@/composables/sending/applications'
import { ignoreWhileRunning } from '@/composables/sending/ignore-while-running'
import { isRefusal } from '@/composables/sending/outcomes'
import { useBusy } from '@/composables/sending/use-busy'
import { usePageParams, useShared, type ResponseRecord } from '@/shared'
import { Flag } from '@/shared/codes/flags'
import type { RecordOf } from '@/shared/tables'

type RejectedOf<Kind extends ApplicationKind> = RecordOf<(typeof applications)[Kind]['key']>

/**
 * Opens the form of a rejected application with what it held. `from` is the page on which the user asks for it. False
 * when the server refuses: the application isn't what that page shows any more.
 */
export function useRefill(kind: ApplicationKind) {
  const { key, form, rejected } = applications[kind]
  const { api, utils } = useShared()
  const busy = useBusy({ mayLeave: true })
  const showError = useErrorToast()
  return ignoreWhileRunning(async (no: string, from: 'list' | 'detail'): Promise<boolean> => {
    // While the phone is busy nobody opens another page, over which the form would then come.
    const answer = await busy<ResponseRecord<RejectedOf<ApplicationKind>>>(rejected(api, no))
    if (answer.data) await utils.openWith(key, answer.data, form, { edit: Flag.yes, type: from })
    else showError(answer)
    return !isRefusal(answer)
  })
}

/** Reads in a form what it is filled in from; nothing in a new one. The phone keeps what a list hands over. */
export function useRejected<Kind extends ApplicationKind>(kind: Kind) {
  const { key, file, form } = applications[kind as ApplicationKind]
  const { fileData } = usePhone().native
  const { utils } = useShared()
  const { edit, type } = usePageParams(form)
  return async (): Promise<RejectedOf<Kind> | undefined> => {
    if (edit !== Flag.yes) return undefined
    if (type !== 'list') return (await utils.read(key)) as RejectedOf<Kind> | undefined
    const { data } = await fileData.getFileData(file)
    return data ? (JSON.parse(data) as RejectedOf<Kind>) : undefined
  }
}
