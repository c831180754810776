// The user's frequent contacts.

export interface Contact {
  contactId: string
  contactName: string
  contactMobile: string
  /** "#" if the name has none */
  firstLetter: string
}
