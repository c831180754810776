import { reactive } from 'vue'
import { usePhone } from '@/phone'
import { assign } from '@/shared/assign'

const unfiltered = { applyName: '', startDate: '', endDate: '', deptId: '', orgId: '' }

/**
 * Returns the reactive query for one of the two lists in `approval-main`: the order and the filter that the user has
 * chosen there. Send it with each request of the list. `reload` runs after each change: 'sort' and 'filter' are choices
 * of the user, and 'refresh' is a tap on a tab, which clears the filter.
 */
export function useApprovalQuery(reload: (change: 'sort' | 'filter' | 'refresh') => void) {
  const phone = usePhone()
  const query = reactive({ ...unfiltered, orderBy: 'desc' })

  phone.channel('approvalSortNotice').listen(({ data }) => {
    query.orderBy = data.result ? 'desc' : 'asc'
    reload('sort')
  })
  phone.channel('approvalFilterNotice').listen(({ data }) => {
    const { query: applyName, start: startDate, end: endDate, deptId, orgId } = data
    assign(query, { applyName, startDate, endDate, deptId, orgId })
    reload('filter')
  })
  phone.channel('refreshApprovaListNotice').listen(() => {
    assign(query, unfiltered)
    reload('refresh')
  })
  return query
}
