import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import type { Staff } from '@/shared/records/staff'
import type { Stored } from '@/shared/tables'
import type { HomeRequests } from '@/shared/tables/home'

/** What is missing leaves an earlier value as it was. */
type Kept = Partial<Stored>

const contact = ({ userName, mobile }: Staff) => ({ userName, phone: mobile })

const keptOf = (staff: Staff): Kept => ({
  username: staff.userName,
  orgId: staff.orgId || undefined,
  userID: staff.userId,
  passenger: contact(staff),
  userInfo: { userId: staff.userId, userName: staff.userName },
  deptInfo: staff.dept?.deptId ? { id: staff.dept.deptId, name: staff.dept.deptName } : undefined,
})

interface Home {
  keeps(staff: Staff): Kept
  /** what the push service's names begin with outside production; without it the user isn't named there */
  push?: string
  /** which cost centres are asked for; without it neither they nor the accounting units are loaded */
  costCentres?: HomeRequests['costQuery'] | 'all'
}

const homes = {
  workbench: {
    keeps: (staff) => ({
      userAllInfo: staff,
      ...keptOf(staff),
      passenger: { ...contact(staff), postName: staff.orgPost?.postName },
    }),
    push: 'D',
    costCentres: 'all',
  },
  /** the older grid of tiles */
  grid: { keeps: keptOf, push: '', costCentres: { costCenterState: '1', page: 1, limit: 10 } },
  /** the older tabs by role */
  roles: { keeps: ({ realName, orgId, userId }) => ({ username: realName, orgId, userID: userId }) },
} satisfies Record<string, Home>

/** How the push service knows a user: by the groups that he belongs to, and by his own name. */
function pushNames(staff: Staff, prefix: string): { tags: string[]; alias: string } {
  const name = (kind: string, id: string | undefined) => (id ? [prefix + kind + id.replaceAll('-', '')] : [])
  return {
    tags: [
      `${prefix}KVT`,
      ...name('ADL_', staff.orgAdminLvl?.adminLvlId),
      ...name('DEPT_', staff.dept?.deptId),
      ...name('ORG_', staff.org?.orgId),
      ...(staff.sysRoles ?? []).flatMap((role) => name('RL_', role)),
    ],
    alias: name('', staff.userId).join(''),
  }
}

/**
 * The page that a user lands on loads who he is, and what every form wants to know of him and his company, into
 * storage. Everything side by side: what fails leaves what the last start has stored.
 */
export function useSignedIn(place: keyof typeof homes): void {
  const { after, native, navigator } = usePhone()
  const { api, business, utils } = useShared()
  const { keeps, push, costCentres }: Home = homes[place]

  async function initUser() {
    const { retCode, data } = await api.ask('userGet')
    if (retCode !== '200' || !data) return retCode
    for (const [key, value] of Object.entries(keeps(data))) void utils.write(key, value)
    if (push !== undefined) {
      const { tags, alias } = pushNames(data, utils.getRelease() === '0' ? '' : push)
      native.tagalias.setTagAndAlias(tags, alias)
    }
    return retCode
  }

  async function accountQuery() {
    const { retCode, data } = await api.ask('accountQuery')
    if (retCode !== '200') return retCode
    const units = data?.totalCount ? data.items : []
    const list = units
      .filter(({ accountingUnitState }) => accountingUnitState === '1')
      .map(({ accountingUnitId, accountingUnitName }) => ({ id: accountingUnitId, name: accountingUnitName }))
    void utils.write('accountList', list)
    return retCode
  }

  async function deptQuery() {
    const { retCode, data } = await api.ask('costQuery', costCentres === 'all' ? undefined : costCentres)
    if (retCode !== '200' || !data) return retCode
    const list = data.items.map(({ costCenterId, costCenterName }) => ({
      id: costCenterId,
      name: costCenterName,
    }))
    void utils.write('deptList', list)
    return retCode
  }

  /** Without an answer it asks again, ever more seldom: forms would lack their applicant for the whole day. */
  async function load(ask: () => Promise<string>, pause = 2000): Promise<void> {
    if (!(await ask())) after(pause, () => void load(ask, 2 * pause))
  }

  const wanted = [business.codeAll, initUser]
  if (costCentres !== undefined) wanted.push(accountQuery, deptQuery)
  void Promise.all(wanted.map((ask) => load(ask))).then(navigator.goOn)
}
