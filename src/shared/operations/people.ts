// What the server does when people, departments, companies and cities are chosen.
import type { Flag } from '../codes/flags'
import type { BookedKind } from '../codes/lines'
import type { StaffState } from '../codes/people'
import type { OrgNode } from '../records/org'
import type { Paged } from '../records/response'
import type { Staff, StaffRow } from '../records/staff'
import type { BookablePerson, TravelVerdict } from '../records/traveller'
import { operation } from './operation'

/** Asks for people with the travel standard's verdict on what they are to be booked for. */
interface BookableQuery {
  userName: string
  page: number
  reimItem: BookedKind
  planeSpace: string
  cityCode: string
  price: string | number
  deptId: string
  userStatus?: StaffState
}

export const people = {
  /** nothing for the signed-in user himself */
  userGet: operation<
    { userId: string } | undefined,
    /** one's own record whole; of a colleague only names, department and post */
    Staff
  >('/kvt-ent/ent/staff/get'),
  userQuery: operation<{ realName: string; orgId: string; deptId: string }, Paged<StaffRow>>(
    '/kvt-ent/ent/staff/query',
  ),
  userQueryAll: operation<{ userName: string; deptId?: string; userStatus?: StaffState }, StaffRow[]>(
    '/kvt-ent/ent/staff/queryall',
  ),
  queryAllByApp: operation<BookableQuery, BookablePerson[]>('/kvt-ent/ent/staff/queryAllByApp'),
  queryFrequentContacts: operation<BookableQuery, BookablePerson[]>(
    '/kvt-ent/ent/staff/queryFrequentContacts',
  ),
  costCheck: operation<
    { reimItem: BookedKind; price: number; planeSpace: string; userIds: string[] },
    TravelVerdict & { successList: string[] }
  >('/kvt-tem/bgt/coststd/check', { show: 'check' }),

  entOrgQuery: operation<{ treeRsp: Flag }, { orgId: string; orgName: string }[]>('/kvt-ent/ent/org/query'),
  entOrgQueryByTree: operation<undefined, OrgNode>('/kvt-ent/ent/org/query_current'),
  entDeptQuery: operation<{ orgId: string; deptId?: string }, { deptId: string; deptName: string }[]>(
    '/kvt-ent/ent/dept/query',
  ),
  zwOrgPath: operation<
    undefined,
    /** "true" where an outside payment channel serves the company */
    'true' | 'false'
  >('/kvt-ent/ent/org/zw_state'),

  // No page calls these.
  deptGet: operation<undefined>('/kvt-mst/mst/dept/get'),
  deptQuery: operation<undefined>('/kvt-mst/mst/dept/query'),
  orgAdd: operation<undefined>('/kvt-mst/mst/org/add'),
  orgCodeGet: operation<undefined>('/kvt-mst/mst/org/getorgcode'),
  orgQuery: operation<undefined>('/kvt-mst/mst/org/query'),
}
