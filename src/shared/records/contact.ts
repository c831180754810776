/** A frequent contact of the user (常用联系人). */
export interface Contact {
  contactId: string
  contactName: string
  contactMobile: string
  /** initial of the name's pinyin, "#" if it has none */
  firstLetter: string
}
