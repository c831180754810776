// What can still be done with the tickets of an order, by what became of them.
import { expect, test } from 'vitest'
import { possible, rechOf, ticketState } from '../../src/components/order/tickets'
import type { FlightOrderState, RechState } from '../../src/shared/codes/flights'
import type { FlightPassenger } from '../../src/shared/records/flight'

const changed = (state: RechState) => ({ ticketChanges: [{ orderChangeId: 'C1', changeState: state }] })
const refunded = (state: RechState) => ({ ticketRefunds: [{ orderRefundId: 'R1', refundState: state }] })
const tickets = (...all: object[]) => all as FlightPassenger[]

const both = { change: true, refund: true }
const none = { change: false, refund: false }

test.for<[string, FlightOrderState, FlightPassenger[], object]>([
  ['untouched', '22', tickets({}, {}), both],
  ['all under refund', '23', tickets(refunded('21'), refunded('20')), none],
  ['one refunded, one changed', '23', tickets(refunded('22'), changed('22')), both],
  ['all changed', '23', tickets(changed('20'), changed('22')), { change: false, refund: true }],
  [
    'a failed refund hides the change before it',
    '23',
    tickets({ ...refunded('23'), ...changed('22') }, changed('22')),
    both,
  ],
  ['awaiting approval', '20', tickets({}), none],
  ['cancelled', '24', tickets({}), none],
])('%s', ([, status, passengerInfos, can]) => {
  expect(possible({ status, passengerInfos })).toEqual(can)
})

test('a refund tells more of a ticket than a change', () => {
  const [ticket] = tickets({ ...changed('22'), ...refunded('22') })
  expect(ticketState(ticket!).statetxt).toBe('退款成功')
  expect(rechOf(ticket!)).toEqual({ type: '2', no: 'R1' })
  expect(ticketState(changed('21') as never)).toEqual({})
  expect(rechOf(tickets({})[0]!)).toBeUndefined()
})
