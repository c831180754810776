// Two companies, their departments and 42 people.
import { Scene, SceneSetting } from '../../src/shared/codes/accounting'
import { CompanySetting } from '../../src/shared/codes/company'
import { Flag } from '../../src/shared/codes/flags'
import { IdentityType, Sex } from '../../src/shared/codes/people'
import type { Certificate } from '../../src/shared/records/staff'
import { twoDigits } from '../../src/shared/utils/dates'
import type { Company, Employee } from '../tables'
import type { World } from '../world'

const everywhere = {
  [SceneSetting.values]: [Scene.trips, Scene.orders, Scene.records],
  [SceneSetting.department]: Object.values(Scene),
}
const nowhere = { [SceneSetting.values]: [], [SceneSetting.department]: [] }
const settings = { [CompanySetting.loanTerm]: '30', [CompanySetting.natures]: Flag.yes }

const companies: Company[] = [
  { orgId: 'o-1', orgName: '示例科技有限公司', settings, scenes: everywhere, allowance: 100 },
  { orgId: 'o-2', orgName: '示例商贸有限公司', settings, scenes: nowhere, allowance: 100 },
]

/** department, its name, its company, the department above it */
const departments: [string, string, string, string?][] = [
  ['d-1', '总经办', 'o-1'],
  ['d-2', '技术中心', 'o-1'],
  ['d-21', '产品部', 'o-1', 'd-2'],
  ['d-22', '研发部', 'o-1', 'd-2'],
  ['d-221', '前端组', 'o-1', 'd-22'],
  ['d-222', '后端组', 'o-1', 'd-22'],
  ['d-3', '市场中心', 'o-1'],
  ['d-31', '华东组', 'o-1', 'd-3'],
  ['d-32', '华北组', 'o-1', 'd-3'],
  ['d-4', '财务部', 'o-1'],
  ['d-5', '行政部', 'o-1'],
  ['d-61', '采购部', 'o-2'],
  ['d-62', '仓储部', 'o-2'],
]

/** Who works where, by the last two digits of the id. 1009 has no department. */
const places: [from: number, to: number, deptId: string][] = [
  [1, 1, 'd-21'],
  [2, 2, 'd-2'],
  [3, 3, 'd-1'],
  [4, 4, 'd-4'],
  [5, 5, 'd-5'],
  [6, 8, 'd-21'],
  [10, 19, 'd-221'],
  [20, 31, 'd-222'],
  [32, 34, 'd-31'],
  [35, 36, 'd-4'],
  [37, 38, 'd-5'],
  [39, 40, 'd-61'],
  [41, 42, 'd-62'],
]

/** Who decides on whose applications. */
const directors: [director: number, people: number[]][] = [
  [1, [6, 7, 8, 10, 11, 12, 13, 14]],
  [3, [2, 4, 5]],
  [4, [3]],
  [39, [40]],
  [40, [39, 41, 42]],
]

const posts: Record<number, [post: string, level?: [id: string, name: string]]> = {
  1: ['产品主管', ['l-3', '主管']],
  2: ['技术总监', ['l-2', '总监']],
  3: ['总经理', ['l-1', '总经理']],
  4: ['财务总监', ['l-2', '总监']],
  5: ['行政主管', ['l-3', '主管']],
  39: ['采购主管', ['l-3', '主管']],
  40: ['采购总监', ['l-2', '总监']],
}

const surnames = '张李王赵钱孙周吴郑冯陈褚卫蒋沈韩杨朱秦尤许何吕施孔曹严华金魏陶姜戚谢邹喻柏水窦章云苏'
const initials = 'ZLWZQSZWZfCCWJSHYZQYXHLSKCYHJWTJQXZYBSDZYS'
const digits = '零一二三四五六七八九'

/** 3 → 三, 12 → 十二, 25 → 二五 */
function numberName(number: number): string {
  const [tens, ones] = [Math.floor(number / 10), number % 10]
  if (!tens) return digits.charAt(ones)
  if (!ones) return `${tens > 1 ? digits[tens] : ''}十`
  return `${tens > 1 ? digits[tens] : '十'}${digits[ones]}`
}

const idOf = (n: number) => `u-${1000 + n}`
const nameOf = (n: number) => surnames[n - 1] + numberName(n + 2)

function person(n: number): Employee {
  const deptId = places.find(([from, to]) => n >= from && n <= to)?.[2]
  const dept = departments.find(([id]) => id === deptId)
  const orgId = dept?.[2] ?? 'o-1'
  const orgName = companies.find((company) => company.orgId === orgId)!.orgName
  const director = directors.find(([, people]) => people.includes(n))?.[0] ?? 2
  const approves = directors.some(([head]) => head === n) || n === 2
  const four = String(1000 + n)
  const empty = n === 9
  const [postName, level] = posts[n] ?? ['专员', ['l-4', '专员']]
  const sex = n % 2 ? Sex.male : Sex.female
  const birthday = `${1975 + (n % 25)}-${twoDigits((n % 12) + 1)}-${twoDigits((n % 28) + 1)}`
  const idCard = `999999${birthday.replaceAll('-', '')}00${n % 2 ? '1' : '2'}0`
  const passport: Certificate = {
    certificateNo: `c-${four}`,
    certificateType: IdentityType.passport,
    certificateId: `E0000${four}`,
    isReserved: Flag.no,
  }

  return {
    userId: idOf(n),
    userName: nameOf(n),
    realName: nameOf(n),
    firstLetter: initials.charAt(n - 1),
    mobile: `1380000${four}`,
    email: empty ? '' : `u${four}@example.com`,
    jobNo: `N${four}`,
    orgId,
    orgIds: [orgId],
    orgMsg: n === 19 ? '' : [orgName, dept?.[1]].filter(Boolean).join('-'),
    endCode: 'ENT',
    dept: empty ? undefined : { deptId: dept![0], deptName: dept![1] },
    orgPost: empty ? undefined : { postName },
    orgAdminLvl: empty ? undefined : { adminLvlId: level![0], adminLvlName: level![1] },
    director: { userId: idOf(director), realName: nameOf(director) },
    sysRoles: ['rl-1', ...(approves ? ['rl-2'] : []), ''],
    sysUserRoles: [{ roleCode: 'rl-1' }],
    roleCodes: ['rl-1'],
    documentType: empty || n === 16 ? '' : IdentityType.card,
    idCard: empty || n === 16 ? '' : idCard,
    sex: empty || n === 18 ? '' : sex,
    birthday: empty || n === 17 ? '' : birthday,
    temAccountNo: empty ? '' : `6200000000000${four}`,
    temCnapsNo: empty ? '' : '900000000001',
    temAccountOpenBank: empty ? '' : '示例银行北京分行营业部',
    portraitKey: '',
    jobTitle: empty ? '' : postName,
    entUserCertificates: n === 1 || n === 11 ? [passport] : [],
  }
}

export function seedPeople({ tables }: World): void {
  tables.companies.push(...companies)
  tables.departments.push(
    ...departments.map(([deptId, deptName, orgId, parentId]) => ({ deptId, deptName, orgId, parentId })),
  )
  tables.staff.push(...Array.from(surnames, (_, index) => person(index + 1)))
}
