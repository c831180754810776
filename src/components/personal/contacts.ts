// The order in which contacts are listed.
import { lists } from '@/shared/business/lists'
import type { Contact } from '@/shared/records/contact'

/** Under which letter a contact stands; who has none comes after Z. */
export const letterOfContact = ({ firstLetter }: Pick<Contact, 'firstLetter'>) =>
  (firstLetter || '#').toUpperCase()

export function byLetter<Row extends Pick<Contact, 'firstLetter'>>(rows: Row[]): Row[] {
  const hasLetter = (row: Row) => letterOfContact(row) !== '#'
  return [...lists.bubbleContact(rows.filter(hasLetter)), ...rows.filter((row) => !hasLetter(row))]
}
