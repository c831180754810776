// The user's frequent contacts.

export interface Contact {
  contactId: string
  contactName: string
  contactMobile: string
  /** initial of the name's pinyin, "#" if it has none */
  firstLetter: string
}
