// How contacts are sorted, and which people of the phone's address book can be added to them.
import { limits } from '@/rules/limits'
import { lists } from '@/shared/business/lists'
import type { Contact } from '@/shared/records/contact'
import { bareNumber, cut } from '@/shared/utils/checks'

/** Returns the letter under which a contact is listed, "#" if it has none. */
export const letterOfContact = ({ firstLetter }: Pick<Contact, 'firstLetter'>) =>
  (firstLetter || '#').toUpperCase()

/**
 * Returns the contacts as one list, sorted by their first letter, regardless of its case. Contacts without a letter
 * come last.
 */
export function contactsByLetter<Row extends Pick<Contact, 'firstLetter'>>(rows: Row[]): Row[] {
  const hasLetter = (row: Row) => letterOfContact(row) !== '#'
  return [...lists.bubbleContact(rows.filter(hasLetter)), ...rows.filter((row) => !hasLetter(row))]
}

type Person = Pick<Contact, 'contactName' | 'contactMobile'>

/**
 * Splits the people of the phone's address book before they are imported as contacts. `fit` has the people with a
 * mobile number, as the server accepts them: a number without spaces or +86, and a name that isn't too long. If a name
 * is missing, the number takes its place. `others` has the names of all other people, for a message.
 */
export function splitByMobile(people: readonly Person[]): { fit: Person[]; others: string[] } {
  const contacts = people.map((person) => {
    const contactMobile = bareNumber(person.contactMobile)
    return {
      contactName: cut(person.contactName.trim() || contactMobile, limits.personName.max),
      contactMobile,
    }
  })
  const isMobile = ({ contactMobile }: Person) => /^1\d{10}$/.test(contactMobile)
  return {
    fit: contacts.filter(isMobile),
    others: contacts.filter((person) => !isMobile(person)).map(({ contactName }) => contactName),
  }
}
