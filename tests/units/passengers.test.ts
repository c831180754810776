// The document with which a passenger is booked.
import { expect, test } from 'vitest'
import type { BookablePerson } from '#domain/records/traveller'
import { chosenDocument, passengerOf } from '@/components/personal/passengers'
import { documentsOf } from '@/shared/business/documents'

const card = { certificateType: '11', certificateNo: '', certificateId: 'ID-1' }
const passport = { certificateType: '12', certificateNo: 'C-7', certificateId: 'E-2' }
const unnumbered = { certificateType: '12', certificateNo: 'C-7' } as typeof passport
const bare = { certificateType: '11', certificateNo: 'C-8' } as typeof card

test.for([
  { name: 'the main document first', list: [card, passport], documents: ['11 ID-1', '12 E-2'] },
  { name: 'the main document last', list: [passport, card], documents: ['11 ID-1', '12 E-2'] },
  { name: 'only the other documents', list: [passport], documents: ['11 ID-1', '12 E-2'] },
  {
    name: 'an old number of the main document',
    list: [passport, card],
    main: ['12', 'E-9'],
    documents: ['12 E-9', '11 ID-1'],
  },
  { name: 'documents without numbers', list: [unnumbered, card], documents: ['11 ID-1', '11 ID-1'] },
  { name: 'a guest without any number', list: [unnumbered, bare], main: ['', ''], documents: ['12 ', '11 '] },
])('a server that lists $name', ({ list, main = ['11', 'ID-1'], documents }) => {
  const [documentType, idCard] = main
  const person = { documentType, idCard, entUserCertificateList: list } as BookablePerson
  const chosen = ([0, 1] as const).map((document) => passengerOf(person, document))
  expect(chosen.map(({ identityType, identityNo }) => `${identityType} ${identityNo}`)).toEqual(documents)

  // After the list was loaded again, it still marks the chosen document.
  expect(chosenDocument(person, chosen[0]!)).toBe(0)
  expect(chosenDocument(person, chosen[1]!)).toBe(documents[0] === documents[1] ? 0 : 1)
  expect(documentsOf(person)).toHaveLength(2)
})
