// Keeps a typed text within its length, and says so when something is cut off.
import { useShared } from '@/shared'

export function useTextLimit(): (text: string, limit: number) => string {
  const { utils, business } = useShared()
  return (text, limit) => {
    if (!business.checkLen(text, limit)) return text
    utils.toast(`只能输入${limit}个字`)
    // Half of a character that takes two units would make the record unreadable.
    return text.slice(0, limit).replace(/[\uD800-\uDBFF]$/, '')
  }
}
