// The identity documents of a person for whom flights and rooms are booked.
import type { IdentityType } from '#domain/codes/people'
import type { BookablePerson } from '#domain/records/traveller'

interface IdentityDocument {
  type: IdentityType | ''
  number: string
}

/**
 * Returns a person's identity documents, the main document first; `[]` if there are none. A missing `type` or `number`
 * is "".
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
  // `idCard` is the number of the main document. `listed` may contain this document too.
  const type = documentType || listed.find(({ number }) => number === idCard)?.type || ''
  return [{ type, number: idCard }, ...listed.filter((document) => document.type !== type)]
}
