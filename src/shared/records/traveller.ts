// People who can be booked, and whether a booking is within their travel standard.
import type { IdentityType, Sex } from '../codes/people'
import type { StandardCabin, StandardState, Verdict } from '../codes/travellers'

/** Whether a flight or a hotel night is within a person's travel standard. */
export interface TravelVerdict {
  overProf: Verdict
  /** Only for a booking over the standard: true if it is allowed with a reason, false if it isn't allowed at all. */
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
  /**
   * The person's identity documents, in any order. The main one may be missing here: `documentsOf` returns all of them,
   * the main one first. `certificateId` is the number on the document, `certificateNo` only the key of the record.
   */
  entUserCertificateList?: {
    certificateType: IdentityType | ''
    certificateNo: string
    certificateId?: string
  }[]
}

/**
 * The costs that the company pays for an employee: hotel nights (`bgt…`), flights (`flt…`), a daily travel allowance
 * (`travel…`) and meals (`quota`, of which `balance` is left). An empty list means that the company pays for no hotel
 * nights, or for no flights.
 */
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
