// People who may be booked, with the verdict of the travel standard on what they are booked for.

export interface TravelVerdict {
  /** 1 over the standard */
  overProf: 0 | 1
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
  documentType: string
  /** "1" male, "2" female */
  sex: string
  orgName: string
  deptName: string
  orgMsg: string
  firstLetter: string
  /** in no order, the main document among them or not: `documentsOf` tells them apart */
  entUserCertificateList: { certificateType: string; certificateNo: string; certificateId: string }[]
}

/** What the company pays for; a list is empty where nothing is. */
export interface TravelStandard {
  /** "1" when the lists below hold */
  bgtType: '0' | '1'
  bgtCostStdList: { areaGroup: string; price: number }[]
  fltType: '0' | '1'
  /** "1" economy, "2" business, "3" first */
  fltStdList: { planeSpace: '1' | '2' | '3' }[]
  travelType: '1'
  travelAllowanceAmount: number
  quotaType: '1'
  quota: number
  balance: number
}

export interface TravellerAnswers {
  queryFrequentContacts: BookablePerson[]
  queryAllByApp: BookablePerson[]
  costCheck: TravelVerdict & { successList: string[] }
  costMy: TravelStandard
}
