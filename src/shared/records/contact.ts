// The user's frequent contacts.

export interface Contact {
  contactId: string
  contactName: string
  contactMobile: string
  /** "#" for a name without one */
  firstLetter: string
}
