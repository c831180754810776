import { reactive } from 'vue'
import { usePhone } from '@/phone'
import { assign } from '@/shared/assign'

const unfiltered = { applyName: '', startDate: '', endDate: '', deptId: '', orgId: '' }

/**
 * Returns the sorting and the filter that the user has chosen in `approval-main`, for one of its two lists. `reload`
 * runs after each change: the list has to load again with the new query. With 'refresh', the filter was cleared.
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
