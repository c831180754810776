// The user's frequent contacts.
import type { Paged } from './response'

export interface Contact {
  contactId: string
  contactName: string
  contactMobile: string
  /** "#" for a name without one */
  firstLetter: string
}

export interface ContactAnswers {
  defaulContact: { contactName: string; contactMobile: string }
  personQuery: Paged<Contact>
}
