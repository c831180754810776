import { computed } from 'vue'
import { shownPictures, usePictureUpload, type StoredPicture } from '@/composables/sending/use-picture-upload'
import { useShared } from '@/shared'
import type { RecordForm } from './record-form'

/**
 * Adds pictures of receipts to a record's form, and removes them. Pictures are uploaded as soon as they are chosen, and
 * belong to the record once it is saved. Call `attachPending` before saving the record.
 */
export function useRecordPictures(form: RecordForm) {
  const { utils } = useShared()
  const { upload, register } = usePictureUpload()
  /** what the upload of the invoice's picture returned; "" once the picture is attached */
  let invoicePicture = ''

  function add(pictures: StoredPicture[] | undefined): boolean {
    form.fileIds.push(...(pictures ?? []).map(({ fileId, fileKey }) => ({ fileId, resourcePath: fileKey })))
    return !!pictures
  }
  async function attachPending(): Promise<boolean> {
    if (invoicePicture && add(await register(invoicePicture))) invoicePicture = ''
    return !invoicePicture
  }

  return {
    /** the pictures for display, newest first */
    reimFiles: computed(() => shownPictures(form.fileIds, utils).reverse()),
    /** Lets the user choose pictures, and uploads them. */
    chooseImage: async () => add(await upload(form.fileIds.length)),
    onDeleteBill({ fileId }: { fileId: string }): void {
      form.fileIds = form.fileIds.filter((picture) => picture.fileId !== fileId)
    },
    /** Attaches the picture of the record's invoice. `uploaded` is what its upload returned, "" without a picture. */
    addInvoicePicture(uploaded: string): Promise<boolean> {
      invoicePicture = uploaded
      return attachPending()
    },
    /** Tries again to attach the invoice's picture if that has failed. Returns whether all pictures are attached. */
    attachPending,
  }
}
