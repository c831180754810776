import { usePhone } from '@/phone'
import { Flag } from '#domain/codes/flags'
import type { ResponseRecord } from '#domain/records/response'
import type { RecordOf } from '@/between-pages'
import { useErrorToast } from '@/composables/data/use-error-toast'
import { ignoreWhileRunning } from '@/composables/screen/ignore-while-running'
import { useBusy } from '@/composables/screen/use-busy'
import { applications, type ApplicationKind } from '@/composables/sending/applications'
import { isRefusal } from '@/composables/sending/outcomes'
import { usePageParams, useShared } from '@/shared'

type RejectedOf<Kind extends ApplicationKind> = RecordOf<(typeof applications)[Kind]['storageKey']>

/**
 * Returns a function for the button with which the user resubmits a rejected application: `await refill(no, from)`. It
 * loads the application with the number `no`, and opens its form with the data. `from` says whether the button is in a
 * "list", or on the application's own page ("detail").
 *
 * If the application can't be loaded, a toast shows why. After a refusal `reload` runs, because the calling page is out
 * of date.
 */
export function useRefill(kind: ApplicationKind, reload: () => unknown) {
  const { storageKey, form, requestRejected } = applications[kind]
  const { api, utils } = useShared()
  const busy = useBusy({ mayLeave: true })
  const showError = useErrorToast()
  return ignoreWhileRunning(async (no: string, from: 'list' | 'detail'): Promise<void> => {
    // `busy` blocks taps while the application loads. If the user opened another page, the form would appear on top of
    // that page.
    const response = await busy<ResponseRecord<RejectedOf<ApplicationKind>>>(requestRejected(api, no))
    if (response.data) await utils.openWith(storageKey, response.data, form, { edit: Flag.yes, type: from })
    else showError(response)
    if (isRefusal(response)) void reload()
  })
}

/**
 * Returns a function for an application's form. The function reads the rejected application that the user is
 * resubmitting, which `useRefill` has stored on the phone. It resolves to undefined if the form was opened for a new
 * application. If the rejected application isn't stored any more, the form closes: see `utils.receive`.
 */
export function useRejectedApplication<Kind extends ApplicationKind>(kind: Kind) {
  const { storageKey, fileDataKind, form } = applications[kind as ApplicationKind]
  const { fileData } = usePhone().native
  const { utils } = useShared()
  const { edit, type } = usePageParams(form)
  return async (): Promise<RejectedOf<Kind> | undefined> => {
    if (edit !== Flag.yes) return undefined
    const rejected = (await utils.receive(storageKey)) as RejectedOf<Kind> | undefined
    if (!rejected || type !== 'list') return rejected
    // If the user tapped a button in a list, the phone's native code provides the application, as JSON.
    const { data } = await fileData.getFileData(fileDataKind)
    return data ? (JSON.parse(data) as RejectedOf<Kind>) : rejected
  }
}
