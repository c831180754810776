import { usePhone } from '@/phone'
import { lookUp } from '#domain/codes/code'
import { DepartmentFor } from '@/between-pages/codes'
import type { DeptChoiceRecord } from '@/between-pages/people'
import { usePageParams, useShared } from '@/shared'

const channels = {
  [DepartmentFor.trip]: 'depttravel',
  [DepartmentFor.claim]: 'deptreim',
  [DepartmentFor.loan]: 'deptloan',
} as const

/**
 * Returns a function that sends the chosen department to the form that has opened this page, and closes the page. The
 * page parameter `from` says which form it is. If `from` is unknown, the function only closes the page.
 */
export function useSendDepartment() {
  const phone = usePhone()
  const { utils } = useShared()
  const { from } = usePageParams('components/personal/deptSelect', 'components/personal/org-dept')
  const channel = lookUp(channels, from)
  const form = channel && phone.channel(channel)

  return (result: DeptChoiceRecord['result']) => {
    if (form) form.post({ result })
    utils.pop()
  }
}
