import { usePhone } from '@/phone'
import { useShared } from '@/shared'

interface Leaving {
  /** the question whether to save the changes, such as 是否要保存联系人信息? */
  message: string
  /** Returns whether to ask the question, by default always. */
  isChanged?: () => boolean
  /** saves the form and, if that succeeds, closes the page */
  save: () => unknown
}

/**
 * Returns the handler for the Back button of a form: pass it to the widget `page-frame` as `back`. If the form has
 * changed, the handler first asks the user whether to save the changes. 确定 saves them, and 取消 closes the page without
 * saving. The phone's Back button closes only the question.
 */
export function useConfirmLeave({ message, isChanged = () => true, save }: Leaving) {
  const phone = usePhone()
  const { utils } = useShared()

  return async (): Promise<void> => {
    const pressed = isChanged() ? await phone.confirm({ message }) : '取消'
    if (pressed === '确定') await save()
    else if (pressed === '取消') utils.pop()
  }
}
