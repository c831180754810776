// The identity documents of a person for whom flights and rooms are booked.
import type { IdentityType } from '../codes/people'
import type { BookablePerson } from '../records/traveller'

interface IdentityDocument {
  type: IdentityType | ''
  /** "" if the server doesn't send the number */
  number: string
}

/**
 * Returns the type and number of each of a person's identity documents, the main one first; `[]` if there are none.
 * `documentType` and `idCard` are the type and number of the main document. `entUserCertificateList` has the others in
 * no order, and may repeat the main one. In this list `certificateId` is the document's number, and `certificateNo`
 * only the key of its record.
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
