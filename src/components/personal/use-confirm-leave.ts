import { usePhone } from '@/phone'
import { useShared } from '@/shared'

interface Leaving {
  /** what is asked before typed texts are lost */
  message: string
  isChanged: () => boolean
  /** closes the page once the server has the form */
  save: () => unknown
}

/** The way back from a form that asks first whether to save it. */
export function useConfirmLeave({ message, isChanged, save }: Leaving) {
  const phone = usePhone()
  const { utils } = useShared()

  return async (): Promise<void> => {
    const pressed = isChanged() ? await phone.confirm({ message }) : '取消'
    if (pressed === '确定') await save()
    else if (pressed === '取消') utils.pop()
  }
}
