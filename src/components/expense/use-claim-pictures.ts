import type { ChosenPicture } from '@/between-pages/invoices'
import { usePageResult } from '@/composables/forms/use-page-result'
import { usePictureUpload } from '@/composables/sending/use-picture-upload'
import { useShared } from '@/shared'
import type { ClaimDraft } from './claim-form'

/**
 * Returns functions that change the pictures of receipts that belong to the claim itself, not to one of its records.
 * Also adds the stored pictures that the user picks on the page `bill-main`.
 */
export function useClaimPictures(draft: ClaimDraft) {
  const { utils } = useShared()
  const { upload } = usePictureUpload()
  const isAdded = ({ fileId }: ChosenPicture) => draft.pictures.some((picture) => picture.fileId === fileId)

  function add(pictures: ChosenPicture[] | undefined) {
    if (!pictures?.length) return
    utils.toast(pictures.some(isAdded) ? '发票已添加' : '添加成功')
    draft.pictures = [...draft.pictures, ...pictures.filter((picture) => !isAdded(picture))]
  }
  usePageResult('billpost', 'components/bill/bill-main', add)

  return {
    /** Lets the user choose pictures, uploads them and adds them to the claim. If that fails, a toast says why. */
    chooseImage: async () => add(await upload(draft.pictures.length)),
    /** Removes a picture from the claim. The picture stays among the user's stored pictures. */
    onDeleteBill({ fileId }: ChosenPicture): void {
      draft.pictures = draft.pictures.filter((picture) => picture.fileId !== fileId)
    },
  }
}
