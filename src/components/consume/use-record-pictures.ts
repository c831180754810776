import { computed } from 'vue'
import { shownPictures, usePictureUpload, type StoredPicture } from '@/composables/sending/use-picture-upload'
import { useShared } from '@/shared'
import type { RecordForm } from './record-form'

/**
 * Returns the pictures of receipts in the form of a consumption record, and functions that change them:
 * - `reimFiles` is a ref with the pictures as `picture-strip` shows them, the newest first.
 * - `chooseImage()` lets the user choose pictures, uploads them and adds them to the form. If that fails, a toast says
 *   why.
 * - `onDeleteBill(picture)` removes a picture from the form.
 * - `addInvoicePicture(uploaded)` adds the picture of the invoice from which the record is made. `uploaded` is the JSON
 *   text from `useUpload`, "" if there is no picture. If adding fails, no message is shown.
 * - `retryInvoicePicture()` tries again if `addInvoicePicture` has failed, and otherwise does nothing. Call it before
 *   you save the record. If it resolves to false, the picture is still missing: tell the user.
 *
 * These functions change only the form. The stored record changes when the user saves the form.
 */
export function useRecordPictures(form: RecordForm) {
  const { utils } = useShared()
  const { upload, register } = usePictureUpload()
  /** the invoice's picture that is still to be added to the form, as JSON from `useUpload`; "" if there is none */
  let invoicePicture = ''

  function add(pictures: StoredPicture[] | undefined): boolean {
    form.fileIds.push(...(pictures ?? []).map(({ fileId, fileKey }) => ({ fileId, resourcePath: fileKey })))
    return !!pictures
  }
  async function retryInvoicePicture(): Promise<boolean> {
    if (invoicePicture && add(await register(invoicePicture))) invoicePicture = ''
    return !invoicePicture
  }

  return {
    reimFiles: computed(() => shownPictures(form.fileIds, utils).reverse()),
    chooseImage: async () => add(await upload(form.fileIds.length)),
    onDeleteBill({ fileId }: { fileId: string }): void {
      form.fileIds = form.fileIds.filter((picture) => picture.fileId !== fileId)
    },
    addInvoicePicture(uploaded: string): Promise<boolean> {
      invoicePicture = uploaded
      return retryInvoicePicture()
    },
    retryInvoicePicture,
  }
}
