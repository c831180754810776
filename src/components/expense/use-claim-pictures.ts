import { usePageResult } from '@/composables/forms/use-page-result'
import { usePictureUpload } from '@/composables/sending/use-picture-upload'
import { useShared } from '@/shared'
import type { ChosenPicture } from '@/shared/records/invoice'
import type { ClaimDraft } from './claim-form'

/**
 * Returns functions that change the receipts of the claim itself, not those of its records: `chooseImage` lets the user
 * add pictures, and `onDeleteBill` removes one. Stored pictures that the user picks on the page `bill-main` are added
 * too; the form opens that page. A toast says whether the added pictures were new.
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
    /** Lets the user choose new pictures, uploads them, and adds them to the claim. */
    chooseImage: async () => add(await upload(draft.pictures.length)),
    /** Removes a picture from the claim. It stays among the user's pictures. */
    onDeleteBill({ fileId }: ChosenPicture): void {
      draft.pictures = draft.pictures.filter((picture) => picture.fileId !== fileId)
    },
  }
}
