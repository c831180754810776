import { usePhone } from '@/phone'
import { Release } from '@/phone/release'
import { useShared, type Api } from '@/shared'
import { outcomeOf, type Outcome } from '@/shared/outcomes'
import type { Staff } from '@/shared/records/staff'
import type { Stored } from '@/shared/tables'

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
}

const homes = {
  workbench: {
    keeps: (staff) => ({
      userAllInfo: staff,
      ...keptOf(staff),
      passenger: { ...contact(staff), postName: staff.orgPost?.postName },
    }),
    push: 'D',
  },
  /** the older grid of tiles */
  grid: { keeps: keptOf, push: '' },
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
 * The page that a user lands on loads into storage who he is, and the names of codes. Both side by side: what fails
 * leaves what the last start has stored.
 */
export function useStartupData(place: keyof typeof homes): void {
  const { after, channel, native, navigator } = usePhone()
  const { api, business, utils } = useShared()
  const { keeps, push }: Home = homes[place]
  const forms = channel('userStored')

  async function initUser(ask: Api['request']) {
    const answer = await ask('userGet')
    const { data } = answer
    if (!data) return outcomeOf(answer)
    for (const [key, value] of Object.entries(keeps(data))) void utils.write(key, value)
    if (push !== undefined) {
      const { tags, alias } = pushNames(data, utils.getRelease() === Release.production ? '' : push)
      native.tagalias.setTagAndAlias(tags, alias)
    }
    return 'data'
  }

  /**
   * Without a clear answer it asks again, ever more seldom and without a word: forms would lack their applicant for the
   * whole day.
   */
  async function load(init: (ask: Api['request']) => Promise<Outcome>, ask = api.request, pause = 2000) {
    const outcome = await init(ask)
    // Some of it may have come.
    forms.post('')
    if (outcome === 'unknown') after(pause, () => void load(init, api.requestSilently, 2 * pause))
  }

  void Promise.all([load(business.codeAll), load(initUser)]).then(navigator.openRequestedPage)
}
