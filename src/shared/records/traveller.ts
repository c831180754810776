// People who may be booked, with the verdict of the travel standard on what they are booked for.
import type { IdentityType, Sex } from '../codes/people'
import type { StandardCabin, StandardState, Verdict } from '../codes/travellers'

export interface TravelVerdict {
  overProf: Verdict
  /** over the standard, but allowed with a reason */
  needReason: boolean
  overProfMsg: string
}

/** A colleague as the pickers of passengers, guests and companions show him. */
export interface BookablePerson extends TravelVerdict {
  userId: string
  userName: string
  idCard: string
  mobile: string
  birthday: string
  documentType: IdentityType | ''
  sex: Sex | ''
  orgName: string
  deptName: string
  orgMsg: string
  firstLetter: string
  /** in no order, the main document among them or not: `documentsOf` tells them apart */
  entUserCertificateList?: {
    certificateType: IdentityType | ''
    certificateNo: string
    certificateId?: string
  }[]
}

/** What the company pays for; a list is empty where nothing is. */
export interface TravelStandard {
  bgtType: StandardState
  bgtCostStdList: { areaGroup: string; price: number }[]
  fltType: StandardState
  fltStdList: { planeSpace: StandardCabin }[]
  travelType: StandardState
  travelAllowanceAmount: number
  quotaType: StandardState
  quota: number
  balance: number
}
