import { usePhone } from '@/phone'
import { usePageParams, useShared, type DeptChoiceRecord } from '@/shared'
import { lookUp } from '@/shared/codes/code'
import { DepartmentFor } from '@/shared/codes/pages'

const channels = {
  [DepartmentFor.trip]: 'depttravel',
  [DepartmentFor.claim]: 'deptreim',
  [DepartmentFor.loan]: 'deptloan',
} as const

/** Tells the form that asked which department bears the cost, and closes the page. */
export function useDeptAnswer() {
  const phone = usePhone()
  const { utils } = useShared()
  const { from } = usePageParams('components/personal/deptSelect', 'components/personal/org-dept')
  const name = lookUp(channels, from)
  const form = name && phone.channel(name)

  return (result: DeptChoiceRecord['result']) => {
    if (form) form.post({ result })
    utils.pop()
  }
}
