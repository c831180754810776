// People who can be booked, and whether a booking is within their travel standard.
import type { IdentityType, Sex } from '../codes/people'
import type { StandardCabin, StandardState, Verdict } from '../codes/travellers'

/** Whether a flight or a hotel night is within a person's travel standard. */
export interface TravelVerdict {
  overProf: Verdict
  /** for a booking that exceeds the standard: true if it is allowed with a reason, false if it isn't allowed */
  needReason: boolean
  overProfMsg: string
}

/** A colleague in the pickers of passengers, hotel guests and companions. */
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
  /** the identity documents. The main one, `documentType` and `idCard`, may be missing from this list. */
  entUserCertificateList?: {
    certificateType: IdentityType | ''
    /** the key of this record, not the number on the document */
    certificateNo: string
    /** the number on the document, such as a passport number */
    certificateId?: string
  }[]
}

/** The travel standard of an employee: the costs that the company pays. */
export interface TravelStandard {
  bgtType: StandardState
  /** the highest price of a hotel night in each group of cities; `[]` if the company pays for no hotels */
  bgtCostStdList: { areaGroup: string; price: number }[]
  fltType: StandardState
  /** the cabin classes that the company pays for; `[]` if it pays for no flights */
  fltStdList: { planeSpace: StandardCabin }[]
  travelType: StandardState
  /** the travel allowance for one day */
  travelAllowanceAmount: number
  quotaType: StandardState
  /** the meal quota for one month */
  quota: number
  /** the amount that the employee can spend on meals now */
  balance: number
}
