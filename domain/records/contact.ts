/** A frequent contact of the user (常用联系人). */
export interface Contact {
  contactId: string
  contactName: string
  contactMobile: string
  /** the letter under which lists show the name: "Z" for 张三, "B" for Bob, "#" for a name that begins with a digit */
  firstLetter: string
}
