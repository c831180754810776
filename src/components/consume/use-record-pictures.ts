import { computed } from 'vue'
import { shownPictures, usePictureUpload, type StoredPicture } from '@/composables/sending/use-picture-upload'
import { useShared } from '@/shared'
import type { RecordForm } from './record-form'

/** The receipts of a record. They are stored as soon as they are chosen, and belong to it once it is saved. */
export function useRecordPictures(form: RecordForm) {
  const { utils } = useShared()
  const { upload, register } = usePictureUpload()
  /** what the upload of the invoice's picture has answered, until the record has it */
  let invoicePicture = ''

  function add(pictures: StoredPicture[] | undefined): boolean {
    form.fileIds.push(...(pictures ?? []).map(({ fileId, fileKey }) => ({ fileId, resourcePath: fileKey })))
    return !!pictures
  }
  /** Answers whether the record has all of its pictures. */
  async function settle(): Promise<boolean> {
    if (invoicePicture && add(await register(invoicePicture))) invoicePicture = ''
    return !invoicePicture
  }

  return {
    /** the newest first */
    reimFiles: computed(() => shownPictures(form.fileIds, utils).reverse()),
    chooseImage: async () => add(await upload(form.fileIds.length)),
    onDeleteBill({ fileId }: { fileId: string }): void {
      form.fileIds = form.fileIds.filter((picture) => picture.fileId !== fileId)
    },
    addOfInvoice(uploaded: string): Promise<boolean> {
      invoicePicture = uploaded
      return settle()
    },
    /** Tries once more what has failed before. */
    settle,
  }
}
