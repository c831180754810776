// Sorts the user's frequent contacts, and selects the people of the phone's address book who can be imported as
// contacts.
import { limits } from '@/rules/limits'
import { lists } from '@/shared/business/lists'
import type { Contact } from '@/shared/records/contact'
import { bareNumber, cut } from '@/shared/utils/checks'

/** Returns the letter under which a contact is listed, in upper case; "#" if the contact has none. */
export const letterOfContact = ({ firstLetter }: Pick<Contact, 'firstLetter'>) =>
  (firstLetter || '#').toUpperCase()

/**
 * Returns a new list of the contacts, sorted by their first letter. Upper and lower case count as the same letter, and
 * contacts without a letter come last. Contacts with the same letter are in no particular order.
 */
export function contactsByLetter<Row extends Pick<Contact, 'firstLetter'>>(rows: Row[]): Row[] {
  const hasLetter = (row: Row) => letterOfContact(row) !== '#'
  return [...lists.bubbleContact(rows.filter(hasLetter)), ...rows.filter((row) => !hasLetter(row))]
}

type Person = Pick<Contact, 'contactName' | 'contactMobile'>

/**
 * Splits the people of the phone's address book, before they are imported as contacts:
 * - `fit`: the people with a mobile number, which has 11 digits and begins with 1. Spaces, dashes and +86 are removed
 *   from the numbers, and long names are cut off, so that the server accepts them.
 * - `others`: only the names of all other people, for a message that they can't be imported.
 *
 * If a person has no name, their number takes its place in both lists.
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
