import { computed } from 'vue'
import { shownPictures, usePictureUpload, type StoredPicture } from '@/composables/sending/use-picture-upload'
import { useShared } from '@/shared'
import type { RecordForm } from './record-form'

/**
 * Returns functions that change the pictures of receipts in a record's form, and `reimFiles` for displaying them.
 * `chooseImage` lets the user add pictures, `onDeleteBill` removes one, and `addInvoicePicture` adds the picture of the
 * record's invoice. Before saving the record, call `retryInvoicePicture`: the invoice's picture may still be missing.
 *
 * Pictures are uploaded as soon as they are chosen, and belong to the record once it is saved.
 */
export function useRecordPictures(form: RecordForm) {
  const { utils } = useShared()
  const { upload, register } = usePictureUpload()
  /** what the upload of the invoice's picture returned; "" without a picture, and once it is attached */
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
    /** a ref with the form's pictures for display, newest first */
    reimFiles: computed(() => shownPictures(form.fileIds, utils).reverse()),
    /** Lets the user choose pictures, uploads them and adds them to the form. Returns whether any were added. */
    chooseImage: async () => add(await upload(form.fileIds.length)),
    onDeleteBill({ fileId }: { fileId: string }): void {
      form.fileIds = form.fileIds.filter((picture) => picture.fileId !== fileId)
    },
    /**
     * Adds the picture of the record's invoice to the form. `uploaded` is the text that its upload returned, "" without
     * a picture. Returns false if the picture couldn't be registered at the server; the user isn't told.
     */
    addInvoicePicture(uploaded: string): Promise<boolean> {
      invoicePicture = uploaded
      return retryInvoicePicture()
    },
    /**
     * Calls the server again if `addInvoicePicture` has failed, otherwise does nothing. Returns false if the picture is
     * still missing: the caller tells the user.
     */
    retryInvoicePicture,
  }
}
