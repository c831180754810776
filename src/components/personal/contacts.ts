// The order in which contacts are listed, and who of an address book can be kept among them.
import { limits } from '@/rules/limits'
import { lists } from '@/shared/business/lists'
import type { Contact } from '@/shared/records/contact'
import { bareNumber, cut } from '@/shared/utils/checks'

/** Under which letter a contact stands; who has none comes after Z. */
export const letterOfContact = ({ firstLetter }: Pick<Contact, 'firstLetter'>) =>
  (firstLetter || '#').toUpperCase()

export function contactsByLetter<Row extends Pick<Contact, 'firstLetter'>>(rows: Row[]): Row[] {
  const hasLetter = (row: Row) => letterOfContact(row) !== '#'
  return [...lists.bubbleContact(rows.filter(hasLetter)), ...rows.filter((row) => !hasLetter(row))]
}

type Person = Pick<Contact, 'contactName' | 'contactMobile'>

/** Only mobile numbers are kept. Who has none doesn't stop the others, and is told by his name. */
export function splitByMobile(people: readonly Person[]): { fit: Person[]; others: string[] } {
  const known = people.map((person) => {
    const contactMobile = bareNumber(person.contactMobile)
    return {
      contactName: cut(person.contactName.trim() || contactMobile, limits.personName.max),
      contactMobile,
    }
  })
  const isMobile = ({ contactMobile }: Person) => /^1\d{10}$/.test(contactMobile)
  return {
    fit: known.filter(isMobile),
    others: known.filter((person) => !isMobile(person)).map(({ contactName }) => contactName),
  }
}
