// Sorts the user's frequent contacts, and selects the people of the phone's address book who can be imported as
// contacts.
import type { Contact } from '#domain/records/contact'
import { limits } from '#domain/rules/limits'
import { removeInvisible } from '#domain/typed-texts'
import { lists } from '@/shared/business/lists'
import { bareNumber, cut } from '@/shared/utils/checks'

/** Returns the letter under which a contact is listed, in upper case; "#" if the contact has none. */
export const letterOfContact = ({ firstLetter }: Pick<Contact, 'firstLetter'>) =>
  (firstLetter || '#').toUpperCase()

/**
 * Returns the contacts sorted by their first letter, which may be in upper or lower case. Contacts without a letter
 * come last.
 */
export function contactsByLetter<Row extends Pick<Contact, 'firstLetter'>>(rows: Row[]): Row[] {
  const hasLetter = (row: Row) => letterOfContact(row) !== '#'
  return [...lists.bubbleContact(rows.filter(hasLetter)), ...rows.filter((row) => !hasLetter(row))]
}

type Person = Pick<Contact, 'contactName' | 'contactMobile'>

interface SplitPeople {
  /** the people with a mobile number. Their numbers and names are in the form that the server accepts. */
  fit: Person[]
  /** the names of all other people, for a message that they can't be imported */
  others: string[]
}

/**
 * Splits the people of the phone's address book, before they are imported as contacts. If a person has no name, their
 * number takes its place.
 */
export function splitByMobile(people: readonly Person[]): SplitPeople {
  const contacts = people.map((person) => {
    const contactMobile = bareNumber(person.contactMobile)
    return {
      contactName: cut(removeInvisible(person.contactName).trim() || contactMobile, limits.personName.max),
      contactMobile,
    }
  })
  const isMobile = ({ contactMobile }: Person) => /^1\d{10}$/.test(contactMobile)
  return {
    fit: contacts.filter(isMobile),
    others: contacts.filter((person) => !isMobile(person)).map(({ contactName }) => contactName),
  }
}
