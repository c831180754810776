// The signed-in user's profile, and colleagues in lists.
import type { Flag } from '../codes/flags'
import type { IdentityType, Sex } from '../codes/people'
import type { PasswordProof } from '../codes/sign-in'

export interface Certificate {
  /** the key of this record, not the number on the document */
  certificateNo: string
  certificateType: IdentityType
  /** the number on the document, such as a passport number */
  certificateId: string
  /** whether the user has marked this document for use in bookings */
  isReserved: Flag
}

export interface Staff {
  userId: string
  userName: string
  realName: string
  firstLetter: string
  mobile: string
  email: string
  jobNo: string
  orgId: string
  orgIds: string[]
  endCode: string
  dept?: { deptId: string; deptName: string }
  orgPost?: { postName: string }
  orgAdminLvl?: { adminLvlId: string; adminLvlName: string }
  director?: { userId: string; realName: string }
  sysRoles?: string[]
  sysUserRoles: { roleCode: string }[]
  roleCodes: string[]
  documentType: IdentityType | ''
  idCard: string
  sex: Sex | ''
  birthday: string
  /** bank card number; the server may replace some digits by stars: 6200****1001 */
  temAccountNo: string
  /** number of the bank branch */
  temCnapsNo: string
  temAccountOpenBank: string
  portraitKey: string
  jobTitle: string
  /** further identity documents; the main one is `documentType` and `idCard` */
  entUserCertificates: Certificate[]
  org?: { orgId: string; orgName: string }
  /** names of the company and the department in one text */
  orgMsg: string
}

/** The profile fields that users can edit. Always send all fields, even unchanged ones: "" clears a field. */
export type OwnProfile = Pick<
  Staff,
  | 'email'
  | 'temAccountNo'
  | 'temCnapsNo'
  | 'temAccountOpenBank'
  | 'documentType'
  | 'idCard'
  | 'sex'
  | 'birthday'
>

/** The request that saves a profile. It also contains fields that only the company can edit: see `profileOf`. */
export type ProfileUpdate = OwnProfile &
  Pick<
    Staff,
    'endCode' | 'orgId' | 'userId' | 'userName' | 'mobile' | 'jobNo' | 'roleCodes' | 'orgIds' | 'sysUserRoles'
  > & { deptId: string; adminLvlId: string }

/** The request for a new password. The user proves who they are by an SMS code or by the old password. */
export type NewPassword =
  | { action: typeof PasswordProof.smsCode; newPassword: string; msgCode: string; msgKey: string }
  | { action: typeof PasswordProof.oldPassword; newPassword: string; oldPassword: string }

export interface StaffRow {
  userId: string
  userName: string
  orgMsg: string
  firstLetter: string
  deptName: string
  orgName: string
}
