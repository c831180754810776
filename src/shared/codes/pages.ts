// What pages are opened with. The same digit means one thing on this page and another on the next, so these are enums,
// unlike the server's codes: a page takes neither the code of another one nor a bare digit.

/** What `order/fly-change` applies for; its tickets' own pages go by `RechType`. */
export enum RechForm {
  change = '2',
  refund = '3',
}

/** What has gone out, as `order/done` confirms it. */
export enum OrderSent {
  flight = '1',
  change = '2',
  refund = '3',
  stayAhead = '4',
  stayAtHotel = '5',
  /** an approver has it first */
  stayToApprove = '6',
  guaranteedStay = '8',
  guaranteedToApprove = '9',
}

/** Which way a flight is for. Nothing tells it for a single one. */
export enum Leg {
  there = '0',
  back = '1',
  change = '2',
}

/** On what the approver's opinion is read. */
export enum OpinionOn {
  stay = '0',
  flight = '1',
}

/** Whose rules are read. */
export enum RulesOf {
  fare = '0',
  children = '1',
}

/** What `expense/done` confirms. */
export enum ApplicationSent {
  loan = '0',
  claim = '1',
  trip = '2',
}

/** Which form is told the department that bears its cost. */
export enum DepartmentFor {
  trip = '0',
  claim = '1',
  loan = '2',
}

/** Who is told the city that was picked. */
export enum CityFor {
  start = '0',
  trip = '1',
}

/** Whether passengers are chosen, or guests. */
export enum PeopleFor {
  flight = '0',
  stay = '1',
}

/** What contacts are opened for. */
export enum ContactsFor {
  reading = '0',
  choosing = '1',
}
/** A new contact has no code. */
export enum ContactForm {
  edit = '0',
}

export enum TitleForm {
  add = '0',
  show = '1',
}

/** Who reads an application for another quota. */
export enum QuotaReader {
  applicant = '0',
  approver = '1',
}

/** Whether an approver has the order of a room to decide. */
export enum StayApproval {
  open = '1',
  decided = '2',
}

/** The texts on an insurance product. */
export enum ProductText {
  insured = '0',
  description = '1',
  liability = '2',
}
