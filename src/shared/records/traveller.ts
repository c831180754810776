// People who can be booked, and whether a booking is within their travel standard.
import type { IdentityType, Sex } from '../codes/people'
import type { StandardCabin, StandardState, Verdict } from '../codes/travellers'

/** Whether a flight or a hotel night is within a person's travel standard. */
export interface TravelVerdict {
  overProf: Verdict
  /** if the booking exceeds the standard: true allows it with a reason, false forbids it */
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
  /** identity documents, sometimes without the main one; `documentsOf` in `business/documents` returns all documents */
  entUserCertificateList?: {
    certificateType: IdentityType | ''
    /** the key of this record, not the number on the document */
    certificateNo: string
    /** the number on the document */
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
