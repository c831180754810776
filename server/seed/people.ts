import { Scene, SceneSetting } from '#domain/codes/accounting'
import { CompanySetting } from '#domain/codes/company'
import { Flag } from '#domain/codes/flags'
import { IdentityType, Sex } from '#domain/codes/people'
import { twoDigits } from '#domain/dates'
import type { Certificate } from '#domain/records/staff'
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

const departments: [id: string, name: string, companyId: string, parentId?: string][] = [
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

/** `[6, 8, 'd-21']` means that u-1006, u-1007 and u-1008 are in the department d-21. u-1009 has no department. */
const workplaces: [from: number, to: number, deptId: string][] = [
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

/** `[4, [3]]` means that u-1004 is the director of u-1003. The director of everybody else is u-1002. */
const directors: [director: number, people: number[]][] = [
  [1, [6, 7, 8, 10, 11, 12, 13, 14]],
  [3, [2, 4, 5]],
  [4, [3]],
  [39, [40]],
  [40, [39, 41, 42]],
]

/** Job titles and levels: 1 stands for u-1001. Everybody else is 专员. */
const jobTitles: Record<number, [title: string, level?: [id: string, name: string]]> = {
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
const numerals = '零一二三四五六七八九'

/** Returns a number as one or two Chinese characters: 3 → 三, 12 → 十二, 25 → 二五. */
function numberName(number: number): string {
  const [tens, ones] = [Math.floor(number / 10), number % 10]
  if (!tens) return numerals.charAt(ones)
  if (!ones) return `${tens > 1 ? numerals[tens] : ''}十`
  return `${tens > 1 ? numerals[tens] : '十'}${numerals[ones]}`
}

const idOf = (n: number) => `u-${1000 + n}`
const nameOf = (n: number) => surnames[n - 1] + numberName(n + 2)

function person(n: number): Employee {
  const deptId = workplaces.find(([from, to]) => n >= from && n <= to)?.[2]
  const dept = departments.find(([id]) => id === deptId)
  const orgId = dept?.[2] ?? 'o-1'
  const orgName = companies.find((company) => company.orgId === orgId)!.orgName
  const director = directors.find(([, people]) => people.includes(n))?.[0] ?? 2
  const approves = directors.some(([head]) => head === n) || n === 2
  const digits = String(1000 + n)
  // u-1009 has only the required data: no job title, for example.
  const isEmpty = n === 9
  const [postName, level] = jobTitles[n] ?? ['专员', ['l-4', '专员']]
  const sex = n % 2 ? Sex.male : Sex.female
  const birthday = `${1975 + (n % 25)}-${twoDigits((n % 12) + 1)}-${twoDigits((n % 28) + 1)}`
  const idCard = `999999${birthday.replaceAll('-', '')}00${n % 2 ? '1' : '2'}0`
  const passport: Certificate = {
    certificateNo: `c-${digits}`,
    certificateType: IdentityType.passport,
    certificateId: `E0000${digits}`,
    isReserved: Flag.no,
  }

  return {
    userId: idOf(n),
    userName: nameOf(n),
    realName: nameOf(n),
    firstLetter: initials.charAt(n - 1),
    mobile: `1380000${digits}`,
    email: isEmpty ? '' : `u${digits}@example.com`,
    jobNo: `N${digits}`,
    orgId,
    orgIds: [orgId],
    orgMsg: n === 19 ? '' : [orgName, dept?.[1]].filter(Boolean).join('-'),
    endCode: 'ENT',
    dept: isEmpty ? undefined : { deptId: dept![0], deptName: dept![1] },
    orgPost: isEmpty ? undefined : { postName },
    orgAdminLvl: isEmpty ? undefined : { adminLvlId: level![0], adminLvlName: level![1] },
    director: { userId: idOf(director), realName: nameOf(director) },
    sysRoles: ['rl-1', ...(approves ? ['rl-2'] : []), ''],
    sysUserRoles: [{ roleCode: 'rl-1' }],
    roleCodes: ['rl-1'],
    documentType: isEmpty || n === 16 ? '' : IdentityType.card,
    idCard: isEmpty || n === 16 ? '' : idCard,
    sex: isEmpty || n === 18 ? '' : sex,
    birthday: isEmpty || n === 17 ? '' : birthday,
    temAccountNo: isEmpty ? '' : `6200000000000${digits}`,
    temCnapsNo: isEmpty ? '' : '900000000001',
    temAccountOpenBank: isEmpty ? '' : '示例银行北京分行营业部',
    portraitKey: '',
    jobTitle: isEmpty ? '' : postName,
    entUserCertificates: n === 1 || n === 11 ? [passport] : [],
  }
}

/** Adds two companies, their departments and 42 people. Call it first: most of the other sample data refers to them. */
export function seedPeople({ tables }: World): void {
  tables.companies.push(...companies)
  tables.departments.push(
    ...departments.map(([deptId, deptName, orgId, parentId]) => ({ deptId, deptName, orgId, parentId })),
  )
  tables.staff.push(...Array.from(surnames, (_, index) => person(index + 1)))
}
