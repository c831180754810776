import { usePhone } from '@/phone'
import { useShared } from '@/shared'

interface Leaving {
  /** asks whether to save the changes */
  message: string
  isChanged: () => boolean
  /** saves the form and, if that succeeds, closes the page */
  save: () => unknown
}

/**
 * Returns the handler for a form's Back button. If the form has changed, it asks the user whether to save it: 确定 saves,
 * 取消 closes the page without saving, and Back closes only the question.
 */
export function useConfirmLeave({ message, isChanged, save }: Leaving) {
  const phone = usePhone()
  const { utils } = useShared()

  return async (): Promise<void> => {
    const pressed = isChanged() ? await phone.confirm({ message }) : '取消'
    if (pressed === '确定') await save()
    else if (pressed === '取消') utils.pop()
  }
}
