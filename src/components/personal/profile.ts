// Functions for the profile that the user edits on the page `my-info`.
import { readCode } from '#domain/codes/code'
import { IdentityType, Sex } from '#domain/codes/people'
import type { ProfileUpdate, Staff } from '#domain/records/staff'
import { checks, texts } from '@/shared/business/validators'

const documentKinds: Record<IdentityType, { name: string; maxLength: number }> = {
  [IdentityType.card]: { name: '身份证', maxLength: 18 },
  [IdentityType.passport]: { name: '护照', maxLength: 20 },
  [IdentityType.hongKongMacau]: { name: '港澳居民往来大陆通行证', maxLength: 12 },
  [IdentityType.taiwan]: { name: '台胞证', maxLength: 18 },
}
/** The types of the main identity document: code, name, and the maximum length of the document's number. */
export const documentTypes = Object.values(IdentityType).map((code) => ({ code, ...documentKinds[code] }))
/** Returns the entry of `documentTypes` with this code, undefined if the code is unknown. */
export const documentKind = (type: string) => documentTypes.find(({ code }) => code === type)

export const sexes: Record<Sex, string> = { [Sex.male]: '男', [Sex.female]: '女' }

/** Some servers send this text instead of a bank's name if the user hasn't chosen a bank. */
const noBank = '请选择'

/**
 * Converts the user's staff record to the profile that the page `my-info` edits and `userUpdate` saves. Missing values
 * and unknown codes become "" or `[]`.
 */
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
    temAccountOpenBank: bank === noBank ? '' : bank,
    documentType: documentKind(staff.documentType ?? '')?.code ?? '',
    idCard: staff.idCard || '',
    sex: readCode(Sex, staff.sex ?? '') ?? '',
    birthday: staff.birthday || '',
    orgIds: staff.orgIds || [],
    sysUserRoles,
  }
}

/**
 * Returns the first validation error of a profile. Clean the document's number (`idCard`) with `documentNumber` first,
 * and the bank card's number (`temAccountNo`) with `accountNumber`.
 *
 * `loadedCard` is the bank card's number as the server has sent it, with stars in place of some digits. No other number
 * can contain stars.
 */
export function validateProfile(
  { documentType, idCard, temAccountNo, email }: ProfileUpdate,
  loadedCard: string | undefined,
) {
  const fits =
    documentType === IdentityType.card
      ? checks.isIDCard(idCard)
      : idCard.length <= (documentKind(documentType)?.maxLength ?? 20)
  if (!fits) return '请输入正确的证件号！'
  if (!checks.isBankCard(temAccountNo)) return '请输入正确的银行卡号！'
  if (temAccountNo.includes('*') && temAccountNo !== loadedCard) return '请输入完整的银行卡号！'
  if (!checks.isEmail(email)) return '请输入正确的邮箱！'
  if (email.length > 30) return '邮箱不能超过30个字符！'
  return undefined
}

/**
 * Returns a copy of the profile with the birthday (yyyy-MM-dd) and the sex from the number of the identity card. If the
 * main document isn't an identity card, returns the profile unchanged. Call `validateProfile` first: an invalid number
 * gives a wrong birthday.
 */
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

/** Returns how complete a profile is, from 50 to 100 per cent. */
export const completenessOf = (stored: Partial<Pick<ProfileUpdate, (typeof wanted)[number]>>) =>
  50 + 10 * wanted.filter((field) => stored[field]).length
