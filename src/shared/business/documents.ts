// The identity documents of a person for whom flights and rooms are booked.
import type { IdentityType } from '../codes/people'
import type { BookablePerson } from '../records/traveller'

interface IdentityDocument {
  type: IdentityType | ''
  number: string
}

/**
 * Returns a person's identity documents, the main document first; `[]` if there are none. `type` or `number` is "" if
 * the server hasn't sent it.
 *
 * The main document comes from the fields `documentType` and `idCard`, the others from `entUserCertificateList`. This
 * list may repeat the main document: documents in the list that have the main document's type are left out.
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
  // If the server doesn't send the main document's type, take the type of the document in the list that has the same
  // number.
  const type = documentType || listed.find(({ number }) => number === idCard)?.type || ''
  return [{ type, number: idCard }, ...listed.filter((document) => document.type !== type)]
}
