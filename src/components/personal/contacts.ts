// How contacts are sorted, and which people of the phone's address book can be added to them.
import { limits } from '@/rules/limits'
import { lists } from '@/shared/business/lists'
import type { Contact } from '@/shared/records/contact'
import { bareNumber, cut } from '@/shared/utils/checks'

/** Returns the letter under which a contact is listed, "#" if it has none. */
export const letterOfContact = ({ firstLetter }: Pick<Contact, 'firstLetter'>) =>
  (firstLetter || '#').toUpperCase()

/** Returns contacts sorted by their letters, those without a letter last. */
export function contactsByLetter<Row extends Pick<Contact, 'firstLetter'>>(rows: Row[]): Row[] {
  const hasLetter = (row: Row) => letterOfContact(row) !== '#'
  return [...lists.bubbleContact(rows.filter(hasLetter)), ...rows.filter((row) => !hasLetter(row))]
}

type Person = Pick<Contact, 'contactName' | 'contactMobile'>

/**
 * Splits people of the phone's address book. `fit` has those with a mobile number, with name and number as the server
 * accepts them; `others` has only the names of the rest, for a message.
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
