// Which document a passenger is booked with.
import { expect, test } from 'vitest'
import { chosenDocument, passengerOf } from '@/components/personal/passengers'
import { documentsOf } from '@/shared/business/documents'
import type { BookablePerson } from '@/shared/records/traveller'

const card = { certificateType: '11', certificateNo: '', certificateId: 'ID-1' }
const passport = { certificateType: '12', certificateNo: 'C-7', certificateId: 'E-2' }
const unnumbered = { certificateType: '12', certificateNo: 'C-7' } as typeof passport
const bare = { certificateType: '11', certificateNo: 'C-8' } as typeof card

test.for([
  { told: 'the main one first', list: [card, passport], documents: ['11 ID-1', '12 E-2'] },
  { told: 'the main one last', list: [passport, card], documents: ['11 ID-1', '12 E-2'] },
  { told: 'only the others', list: [passport], documents: ['11 ID-1', '12 E-2'] },
  {
    told: 'a main one of before',
    list: [passport, card],
    main: ['12', 'E-9'],
    documents: ['12 E-9', '11 ID-1'],
  },
  { told: 'types alone', list: [unnumbered, card], documents: ['11 ID-1', '11 ID-1'] },
  { told: 'no number of a guest', list: [unnumbered, bare], main: ['', ''], documents: ['12 ', '11 '] },
])('a server that lists $told', ({ list, main = ['11', 'ID-1'], documents }) => {
  const [documentType, idCard] = main
  const person = { documentType, idCard, entUserCertificateList: list } as BookablePerson
  const chosen = ([0, 1] as const).map((document) => passengerOf(person, document))
  expect(chosen.map(({ identityType, identityNo }) => `${identityType} ${identityNo}`)).toEqual(documents)

  // The list marks what was chosen, when it comes again.
  expect(chosenDocument(person, chosen[0]!)).toBe(0)
  expect(chosenDocument(person, chosen[1]!)).toBe(documents[0] === documents[1] ? 0 : 1)
  expect(documentsOf(person)).toHaveLength(2)
})
