import { usePageResult } from '@/composables/forms/use-page-result'
import { usePictureUpload } from '@/composables/sending/use-picture-upload'
import { useShared } from '@/shared'
import type { ChosenPicture } from '@/shared/records/invoice'
import type { ClaimDraft } from './claim-form'

/** The receipts of a claim itself, beside those of its records: stored ones, and new ones that are stored at once. */
export function useClaimPictures(draft: ClaimDraft) {
  const { utils } = useShared()
  const { upload } = usePictureUpload()
  const isHeld = ({ fileId }: ChosenPicture) => draft.pictures.some((held) => held.fileId === fileId)

  function add(pictures: ChosenPicture[] | undefined) {
    if (!pictures?.length) return
    utils.toast(pictures.some(isHeld) ? '发票已添加' : '添加成功')
    draft.pictures = [...draft.pictures, ...pictures.filter((picture) => !isHeld(picture))]
  }
  usePageResult('billpost', 'components/bill/bill-main', add)

  return {
    chooseImage: async () => add(await upload(draft.pictures.length)),
    onDeleteBill({ fileId }: ChosenPicture): void {
      draft.pictures = draft.pictures.filter((picture) => picture.fileId !== fileId)
    },
  }
}
