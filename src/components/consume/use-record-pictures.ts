import { computed } from 'vue'
import { shownPictures, usePictureUpload, type StoredPicture } from '@/composables/sending/use-picture-upload'
import { useShared } from '@/shared'
import type { RecordForm } from './record-form'

/**
 * Returns the pictures of receipts in the form of a consumption record, and functions that change them. The stored
 * record changes when the user saves the form.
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
    /** the pictures for the widget `picture-strip`, the newest first */
    reimFiles: computed(() => shownPictures(form.fileIds, utils).reverse()),
    /** Lets the user choose pictures, uploads them and adds them to the form. If that fails, a toast says why. */
    chooseImage: async () => add(await upload(form.fileIds.length)),
    /** Removes a picture from the form. */
    onDeleteBill({ fileId }: { fileId: string }): void {
      form.fileIds = form.fileIds.filter((picture) => picture.fileId !== fileId)
    },
    /**
     * Adds the picture of the invoice from which the record is made. `uploaded` is the `fileKey` of `InvoicePrefill`.
     * After a failure, no message is shown: see `retryInvoicePicture`.
     */
    addInvoicePicture(uploaded: string): Promise<boolean> {
      invoicePicture = uploaded
      return retryInvoicePicture()
    },
    /**
     * Tries again if `addInvoicePicture` has failed. Call it before you save the record. If it resolves to false, the
     * picture is still missing: tell the user.
     */
    retryInvoicePicture,
  }
}
