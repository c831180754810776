// People: the signed-in user with the whole profile, and colleagues as lists and pickers show them.
import type { Flag } from '../codes/flags'
import type { IdentityType, Sex } from '../codes/people'
import type { PasswordProof } from '../codes/sign-in'

export interface Certificate {
  /** the record's own key, not the number on the document */
  certificateNo: string
  certificateType: IdentityType
  /** the number on the document */
  certificateId: string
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
  temAccountNo: string
  temCnapsNo: string
  temAccountOpenBank: string
  portraitKey: string
  jobTitle: string
  /** beside the main document, which is `documentType` and `idCard` */
  entUserCertificates: Certificate[]
  org?: { orgId: string; orgName: string }
  /** company and department in one text */
  orgMsg: string
}

/** What the user keeps himself of his profile. It is sent whole: what is empty is emptied. */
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

/** The same with what the company keeps, which goes back unchanged. */
export type ProfileUpdate = OwnProfile &
  Pick<
    Staff,
    'endCode' | 'orgId' | 'userId' | 'userName' | 'mobile' | 'jobNo' | 'roleCodes' | 'orgIds' | 'sysUserRoles'
  > & { deptId: string; adminLvlId: string }

/** Who has forgotten the old password proves by SMS who he is. */
export type NewPassword =
  | { action: typeof PasswordProof.smsCode; newPassword: string; msgCode: string; msgKey: string }
  | { action: typeof PasswordProof.oldPassword; newPassword: string; oldPassword: string }

/** A row of the staff lists. */
export interface StaffRow {
  userId: string
  userName: string
  orgMsg: string
  firstLetter: string
  deptName: string
  orgName: string
}
