// API operations for finding colleagues, departments and companies, and for checking bookings against the travel
// standard.
import type { Flag } from '../codes/flags'
import type { BookedKind } from '../codes/lines'
import type { StaffState } from '../codes/people'
import type { OrgNode } from '../records/org'
import type { Paged } from '../records/response'
import type { Staff, StaffRow } from '../records/staff'
import type { BookablePerson, TravelVerdict } from '../records/traveller'
import { operation } from './operation'

/**
 * A search for passengers or hotel guests among the employees. For each of them, the server checks whether the flight
 * or the room is within the travel standard.
 */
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
  /** returns an employee; without `userId`, the signed-in user */
  userGet: operation<
    { userId: string } | undefined,
    /** all fields for the signed-in user; for a colleague, only the id, the names, `dept` and `orgPost` */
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
    /** "true" if the company uses an external payment channel */
    'true' | 'false'
  >('/kvt-ent/ent/org/zw_state'),

  // The API also has the operations below. No page calls them.
  deptGet: operation<undefined>('/kvt-mst/mst/dept/get'),
  deptQuery: operation<undefined>('/kvt-mst/mst/dept/query'),
  orgAdd: operation<undefined>('/kvt-mst/mst/org/add'),
  orgCodeGet: operation<undefined>('/kvt-mst/mst/org/getorgcode'),
  orgQuery: operation<undefined>('/kvt-mst/mst/org/query'),
}
