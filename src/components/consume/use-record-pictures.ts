import { computed } from 'vue'
import { shownPictures, usePictureUpload, type StoredPicture } from '@/composables/sending/use-picture-upload'
import { useShared } from '@/shared'
import type { RecordForm } from './record-form'

/**
 * Returns the pictures of receipts in a record's form, and functions that change them:
 * - `reimFiles` is a ref with the pictures for display.
 * - `chooseImage()` lets the user add pictures, and `onDeleteBill(picture)` removes one.
 * - `addInvoicePicture(uploaded)` adds the picture of the invoice from which the record is made. `uploaded` is the JSON
 *   text from `useUpload`, "" without a picture.
 * - `retryInvoicePicture()` adds the invoice's picture if `addInvoicePicture` has failed. Call it before you save the
 *   record. If it resolves to false, tell the user that the picture is missing.
 *
 * Pictures are uploaded as soon as they are chosen, and belong to the record once it is saved.
 */
export function useRecordPictures(form: RecordForm) {
  const { utils } = useShared()
  const { upload, register } = usePictureUpload()
  /** the JSON text that `useUpload` has returned for the invoice's picture; "" once the form has that picture */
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
    /** the pictures of the form for display, the newest first */
    reimFiles: computed(() => shownPictures(form.fileIds, utils).reverse()),
    /** Lets the user choose pictures, uploads them and adds them to the form. Resolves to false if that fails. */
    chooseImage: async () => add(await upload(form.fileIds.length)),
    onDeleteBill({ fileId }: { fileId: string }): void {
      form.fileIds = form.fileIds.filter((picture) => picture.fileId !== fileId)
    },
    /**
     * Adds the picture of the record's invoice to the form. Resolves to false if the server couldn't register it, and
     * shows no message.
     */
    addInvoicePicture(uploaded: string): Promise<boolean> {
      invoicePicture = uploaded
      return retryInvoicePicture()
    },
    /**
     * Calls the server again if `addInvoicePicture` has failed, otherwise does nothing. Resolves to false if the
     * picture is still missing: the caller tells the user.
     */
    retryInvoicePicture,
  }
}
