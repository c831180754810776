// What My information keeps of a user: where it comes from, what is wrong with it, and how complete it is.
import { checks, texts } from '@/shared/business/validators'
import { readCode } from '@/shared/codes/code'
import { IdentityType, Sex } from '@/shared/codes/people'
import type { ProfileUpdate, Staff } from '@/shared/records/staff'

const documentKinds: Record<IdentityType, { name: string; longest: number }> = {
  [IdentityType.card]: { name: '身份证', longest: 18 },
  [IdentityType.passport]: { name: '护照', longest: 20 },
  [IdentityType.hongKongMacau]: { name: '港澳居民往来大陆通行证', longest: 12 },
  [IdentityType.taiwan]: { name: '台胞证', longest: 18 },
}
/** The main identity documents, with the most characters that their numbers have. */
export const documents = Object.values(IdentityType).map((code) => ({ code, ...documentKinds[code] }))
export const documentKind = (type: string) => documents.find(({ code }) => code === type)

export const sexes: Record<Sex, string> = { [Sex.male]: '男', [Sex.female]: '女' }

/** What some servers hold for a bank that was never chosen. */
const unchosen = '请选择'

export function profileOf(staff: Partial<Staff>): ProfileUpdate {
  const { dept, orgAdminLvl } = staff
  const bank = staff.temAccountOpenBank || ''
  const sysUserRoles = staff.sysUserRoles ?? []
  const roles = [...(staff.roleCodes ?? []), ...sysUserRoles.map(({ roleCode }) => String(roleCode))]
  return {
    endCode: staff.endCode || '',
    orgId: staff.orgId || '',
    userId: staff.userId || '',
    userName: staff.userName || '',
    mobile: staff.mobile || '',
    jobNo: staff.jobNo || '',
    deptId: (dept?.deptName && dept.deptId) || '',
    roleCodes: [...new Set(roles)],
    adminLvlId: (orgAdminLvl?.adminLvlName && orgAdminLvl.adminLvlId) || '',
    email: staff.email || '',
    temAccountNo: staff.temAccountNo || '',
    temCnapsNo: staff.temCnapsNo || '',
    temAccountOpenBank: bank === unchosen ? '' : bank,
    documentType: documentKind(staff.documentType ?? '')?.code ?? '',
    idCard: staff.idCard || '',
    sex: readCode(Sex, staff.sex ?? '') ?? '',
    birthday: staff.birthday || '',
    orgIds: staff.orgIds || [],
    sysUserRoles,
  }
}

/** The first thing that is wrong with what was typed; `loadedCard` is the card number as the server has told it. */
export function validateProfile(
  { documentType, idCard, temAccountNo, email }: ProfileUpdate,
  loadedCard: string | undefined,
) {
  const fits =
    documentType === IdentityType.card
      ? checks.isIDCard(idCard)
      : idCard.length <= (documentKind(documentType)?.longest ?? 20)
  if (!fits) return '请输入正确的证件号！'
  if (!checks.isBankCard(temAccountNo)) return '请输入正确的银行卡号！'
  // The stars stand for digits that only the server knows; beside a changed digit they stand for nothing.
  if (temAccountNo.includes('*') && temAccountNo !== loadedCard) return '请输入完整的银行卡号！'
  if (!checks.isEmail(email) || email.length > 30) return '请输入正确的邮箱！'
  return undefined
}

/** An identity card tells birthday and sex itself, whatever was known before. */
export function withBirth<Profile extends ProfileUpdate>(profile: Profile): Profile {
  const { documentType, idCard } = profile
  if (documentType !== IdentityType.card) return profile
  return {
    ...profile,
    birthday: texts.getBirthday(idCard),
    sex: Number(idCard[16]) % 2 ? Sex.male : Sex.female,
  }
}

const wanted = ['temAccountNo', 'temAccountOpenBank', 'idCard', 'documentType', 'email'] as const

/** In percent; half of it for being there at all. */
export const completenessOf = (stored: Partial<Pick<ProfileUpdate, (typeof wanted)[number]>>) =>
  50 + 10 * wanted.filter((field) => stored[field]).length
