// The codes of page parameters. They are enums, so that the type checker reports a code that belongs to another page.

/**
 * Whether the page `order/fly-change` applies for a change or for a refund of tickets. Don't confuse these codes with
 * `RechType`, which the server uses.
 */
export enum RechForm {
  change = '2',
  refund = '3',
}

/** The kind of order or application that the user has submitted, for the result page `order/done`. */
export enum OrderSent {
  flight = '1',
  change = '2',
  refund = '3',
  stayPrepaid = '4',
  stayAtHotel = '5',
  /** an order for rooms that needs an approval first */
  stayToApprove = '6',
  guaranteedStay = '8',
  guaranteedToApprove = '9',
}

/**
 * The flight that the user chooses: the outward flight, the return flight, or another flight for a booked ticket. For a
 * one-way flight, the parameter is missing.
 */
export enum Leg {
  there = '0',
  back = '1',
  change = '2',
}

/** Whether the page `order/check-des` shows the approver's opinion on a hotel order or on a flight order. */
export enum OpinionOn {
  stay = '0',
  flight = '1',
}

/** The rules that the page `order/change-instruction` shows: those of a fare, or those for children's tickets. */
export enum RulesOf {
  fare = '0',
  children = '1',
}

/** The kind of application that the user has submitted, for the result page `expense/done`. */
export enum ApplicationSent {
  loan = '0',
  claim = '1',
  trip = '2',
}

/** The form that gets the chosen cost department. `claim` and `loan` are unused: all forms send `trip`. */
export enum DepartmentFor {
  trip = '0',
  claim = '1',
  loan = '2',
}

/**
 * The page that opens the city picker: the home page or the list of restaurants (`start`), or the form for a journey
 * (`trip`).
 */
export enum CityFor {
  start = '0',
  trip = '1',
}

/** Whether people are picked as passengers of a flight or as guests of a hotel. */
export enum PeopleFor {
  flight = '0',
  stay = '1',
}

/** Whether the list of contacts is opened to manage them, or to pick one for a hotel booking. */
export enum ContactsFor {
  managing = '0',
  choosing = '1',
}
/** `edit` opens the contact form for an existing contact. For a new contact, the parameter is missing. */
export enum ContactForm {
  edit = '0',
}

/** Whether the page `personal/add-company` adds an invoice title or shows an existing one. */
export enum TitleForm {
  add = '0',
  show = '1',
}

/** Whether the applicant or the approver opens the page of a quota application. */
export enum QuotaReader {
  applicant = '0',
  approver = '1',
}

/** Whether the approver still has to decide on a hotel order. */
export enum StayApproval {
  open = '1',
  decided = '2',
}

/** The text about an insurance product that `insurance/acci-info` shows. */
export enum ProductText {
  insured = '0',
  description = '1',
  liability = '2',
}
