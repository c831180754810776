import { usePhone } from '@/phone'
import { Release } from '@/phone/release'
import { useShared, type Api } from '@/shared'
import { outcomeOf, type Outcome } from '@/shared/outcomes'
import type { Staff } from '@/shared/records/staff'
import type { Stored } from '@/shared/tables'

/** The data about the user that is stored, by storage key. If a value is missing, the stored value stays. */
type UserData = Partial<Stored>

const contact = ({ userName, mobile }: Staff) => ({ userName, phone: mobile })

const userDataOf = (staff: Staff): UserData => ({
  username: staff.userName,
  orgId: staff.orgId || undefined,
  userID: staff.userId,
  passenger: contact(staff),
  userInfo: { userId: staff.userId, userName: staff.userName },
  deptInfo: staff.dept?.deptId ? { id: staff.dept.deptId, name: staff.dept.deptName } : undefined,
})

interface Home {
  dataOf(staff: Staff): UserData
  /**
   * If this is set, the user is registered at the push service, under names with this prefix, such as D in DKVT. In
   * production the names have no prefix.
   */
  push?: string
}

const homes = {
  /** the page `components/main/business` */
  workbench: {
    dataOf: (staff) => ({
      userAllInfo: staff,
      ...userDataOf(staff),
      passenger: { ...contact(staff), postName: staff.orgPost?.postName },
    }),
    push: 'D',
  },
  /** the older home page `components/main/home` */
  grid: { dataOf: userDataOf, push: '' },
  /** the older start page `app`, whose tabs depend on the user's role */
  roles: { dataOf: ({ realName, orgId, userId }) => ({ username: realName, orgId, userID: userId }) },
} satisfies Record<string, Home>

/**
 * Returns the names under which the push service reaches a user: `tags` for the groups to which the user belongs, such
 * as a department, and `alias` for the user alone.
 */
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
 * Loads the user's data and the code tables into storage, where all other pages read them. If the browser's address
 * requested another page, that page opens after the first try to load them.
 *
 * Call it on the page that opens after the sign-in. `home` names this page: 'workbench', or 'grid' or 'roles' for the
 * older ones. It decides which data about the user is stored, and whether they are registered at the push service. If
 * loading fails, the data of the last start stays in storage. After an unknown outcome, loading is retried.
 */
export function useStartupData(home: keyof typeof homes): void {
  const { after, channel, native, navigator } = usePhone()
  const { api, business, utils } = useShared()
  const { dataOf, push }: Home = homes[home]
  const forms = channel('userStored')

  async function initUser(request: Api['request']) {
    const response = await request('userGet')
    const { data } = response
    if (!data) return outcomeOf(response)
    for (const [key, value] of Object.entries(dataOf(data))) void utils.write(key, value)
    if (push !== undefined) {
      const { tags, alias } = pushNames(data, utils.getRelease() === Release.production ? '' : push)
      native.tagalias.setTagAndAlias(tags, alias)
    }
    return 'data'
  }

  /**
   * Runs `init`, which loads the user or the code tables. After an unknown outcome, it retries silently, with a pause
   * that doubles each time. Without the data, forms would have no applicant until the client is started again.
   */
  async function load(
    init: (request: Api['request']) => Promise<Outcome>,
    request = api.request,
    pause = 2000,
  ) {
    const outcome = await init(request)
    // Tell open forms to read the storage again: the data that they wait for may be stored now.
    forms.post('')
    if (outcome === 'unknown') after(pause, () => void load(init, api.requestSilently, 2 * pause))
  }

  void Promise.all([load(business.codeAll), load(initUser)]).then(navigator.openRequestedPage)
}
