import { usePageResult } from '@/composables/forms/use-page-result'
import { usePictureUpload } from '@/composables/sending/use-picture-upload'
import { useShared } from '@/shared'
import type { ChosenPicture } from '@/shared/records/invoice'
import type { ClaimDraft } from './claim-form'

/**
 * Returns functions that change the pictures of receipts that belong to the claim itself, not to one of its records.
 * `chooseImage()` lets the user upload new pictures, and adds them to the claim. `onDeleteBill(picture)` removes a
 * picture from the claim only: it stays among the user's stored pictures.
 *
 * The composable also adds the stored pictures that the user picks on the page `bill-main`, which the form's menu
 * opens. No picture is added twice: a toast says if the claim already has it.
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
    chooseImage: async () => add(await upload(draft.pictures.length)),
    onDeleteBill({ fileId }: ChosenPicture): void {
      draft.pictures = draft.pictures.filter((picture) => picture.fileId !== fileId)
    },
  }
}
