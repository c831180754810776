/** A frequent contact of the user (常用联系人). */
export interface Contact {
  contactId: string
  contactName: string
  contactMobile: string
  /** the first letter of the name in pinyin, "#" if the name isn't Chinese */
  firstLetter: string
}
