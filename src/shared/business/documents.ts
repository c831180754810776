// The identity documents of a person for whom flights and rooms are booked.
import type { IdentityType } from '../codes/people'
import type { BookablePerson } from '../records/traveller'

interface IdentityDocument {
  type: IdentityType | ''
  /** "" if the server doesn't send the number */
  number: string
}

/**
 * Returns a person's identity documents, the main one first. `[]` if there are none. Each has a `type` and a `number`,
 * which are "" if unknown.
 *
 * The main document has the type `documentType` and the number `idCard`. `entUserCertificateList` has the others. If it
 * repeats the main one, the result still has it only once.
 */
export function documentsOf({
  documentType,
  idCard,
  entUserCertificateList,
}: Pick<BookablePerson, 'documentType' | 'idCard' | 'entUserCertificateList'>): IdentityDocument[] {
  const listed = (entUserCertificateList ?? []).map(({ certificateType, certificateId }) => ({
    type: certificateType,
    number: certificateId ?? '',
  }))
  if (!idCard) return listed
  // If the server doesn't send the main document's type, the document with the same number in the list has it.
  const type = documentType || listed.find(({ number }) => number === idCard)?.type || ''
  return [{ type, number: idCard }, ...listed.filter((document) => document.type !== type)]
}
