import { reactive } from 'vue'
import { usePhone } from '@/phone'
import { assign } from '#domain/assign'

const unfiltered = { applyName: '', startDate: '', endDate: '', deptId: '', orgId: '' }

/**
 * Returns the sorting and the filter that the user has chosen on the page `approval-main`, as a reactive object. Add
 * its fields to each request for a list of tasks. Initially the newest tasks come first, and there is no filter.
 *
 * `reload` has to load the list after each change. "refresh" means that the user has tapped a tab, which clears the
 * filter but keeps the sorting.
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
