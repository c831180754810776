import { usePhone } from '@/phone'
import { Release } from '@/phone/release'
import type { Staff } from '#domain/records/staff'
import type { Stored } from '@/between-pages'
import { longestPause } from '@/composables/data/use-secondary-data'
import { useShared, type Api } from '@/shared'
import { outcomeOf, type Outcome } from '@/shared/outcomes'

/** The user's data to store, by storage key. An undefined value doesn't overwrite the stored one. */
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
   * the prefix of the user's push tags and alias: with "D", the tag DEPT_7 becomes DDEPT_7. Production uses no prefix.
   * Undefined if this page doesn't register the user at the push service.
   */
  pushPrefix?: string
}

const homes = {
  workbench: {
    dataOf: (staff) => ({
      userAllInfo: staff,
      ...userDataOf(staff),
      passenger: { ...contact(staff), postName: staff.orgPost?.postName },
    }),
    pushPrefix: 'D',
  },
  grid: { dataOf: userDataOf, pushPrefix: '' },
  roles: { dataOf: ({ realName, orgId, userId }) => ({ username: realName, orgId, userID: userId }) },
} satisfies Record<string, Home>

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
 * Loads the user's data and the company's code tables, and stores them for all other pages. Call `useStartupData` in
 * the setup of the page that opens after the sign-in. `home` names this page: "workbench" is
 * `components/main/business`, "grid" the older `components/main/home`, and "roles" the older start page `app`. Other
 * pages can wait for the data with `useWhenStored`.
 *
 * After an unknown outcome, loading is retried. If the server refuses, the data of the last start stays in storage.
 *
 * The browser's address can name a page to open: `/?page=…`. If the phone hasn't stored the data yet, that page opens
 * after the first try to load it.
 */
export function useStartupData(home: keyof typeof homes): void {
  const { after, channel, native, navigator } = usePhone()
  const { api, business, utils } = useShared()
  const { dataOf, pushPrefix }: Home = homes[home]
  const openPages = channel('userStored')

  async function initUser(request: Api['request']) {
    const response = await request('userGet')
    const { data } = response
    if (!data) return outcomeOf(response)
    for (const [key, value] of Object.entries(dataOf(data))) void utils.write(key, value)
    if (pushPrefix !== undefined) {
      const { tags, alias } = pushNames(data, utils.getRelease() === Release.production ? '' : pushPrefix)
      native.tagalias.setTagAndAlias(tags, alias)
    }
    return 'data'
  }

  async function load(
    init: (request: Api['request']) => Promise<Outcome>,
    request = api.request,
    pause = 2000,
  ) {
    const outcome = await init(request)
    // Tell the open pages to read the stored data: it may have changed.
    openPages.post('')
    if (outcome === 'unknown')
      after(pause, () => void load(init, api.requestSilently, Math.min(pause * 2, longestPause)))
  }

  void Promise.all([load(business.codeAll), load(initUser)]).then(navigator.openRequestedPage)
}
