// The identity documents of a person who can be booked.
import type { IdentityType } from '../codes/people'
import type { BookablePerson } from '../records/traveller'

interface IdentityDocument {
  type: IdentityType | ''
  /** "" where the server doesn't tell it */
  number: string
}

/**
 * The main document first, which stands in the person's own record, then the others. The server lists them in no
 * order, with the main one among them or not. `certificateId` is the number on a document, `certificateNo` only the
 * key of its record.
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
  // Where its type isn't told, its number tells it apart.
  const type = documentType || listed.find(({ number }) => number === idCard)?.type || ''
  return [{ type, number: idCard }, ...listed.filter((document) => document.type !== type)]
}
