// The actions that the tickets of an order still allow, after changes and refunds.
import { expect, test } from 'vitest'
import type { FlightOrderState, RechState } from '#domain/codes/flights'
import type { FlightPassenger } from '#domain/records/flight'
import { availableActions, rechOf, ticketState } from '../../src/components/order/tickets'

const changed = (state: RechState) => ({ ticketChanges: [{ orderChangeId: 'C1', changeState: state }] })
const refunded = (state: RechState) => ({ ticketRefunds: [{ orderRefundId: 'R1', refundState: state }] })
const tickets = (...all: object[]) => all as FlightPassenger[]

const both = { change: true, refund: true }
const none = { change: false, refund: false }

test.for<[string, FlightOrderState, FlightPassenger[], object]>([
  ['untouched', '22', tickets({}, {}), both],
  ['all with a pending refund', '23', tickets(refunded('21'), refunded('20')), none],
  ['one refunded, one changed', '23', tickets(refunded('22'), changed('22')), both],
  ['all changed', '23', tickets(changed('20'), changed('22')), { change: false, refund: true }],
  [
    'a change and a failed refund',
    '23',
    tickets({ ...refunded('23'), ...changed('22') }, changed('22')),
    { change: false, refund: true },
  ],
  ['all changes failed or rejected', '23', tickets(changed('23'), changed('24')), both],
  ['never sent', '19', tickets({}), none],
  ['still to be sent', '18', tickets({}), none],
  ['awaiting approval', '20', tickets({}), none],
  ['cancelled', '24', tickets({}), none],
])('the tickets of an order: %s', ([, status, passengerInfos, actions]) => {
  expect(availableActions({ status, passengerInfos })).toEqual(actions)
})

test('the state of a ticket is that of its refund, else that of its change', () => {
  const [ticket] = tickets({ ...changed('22'), ...refunded('22') })
  expect(ticketState(ticket!).statetxt).toBe('退款成功')
  expect(rechOf(ticket!)).toEqual({ type: '2', no: 'R1' })
  expect(ticketState(changed('21') as never)).toEqual({})
  expect(rechOf(tickets({})[0]!)).toBeUndefined()
})

test.for<[string, RechState, RechState, object, string | undefined]>([
  ['after a failed refund a change is shown', '23', '22', { type: '1', no: 'C1' }, '改签成功'],
  ['after a rejected refund a pending change is shown', '24', '21', { type: '1', no: 'C1' }, undefined],
  ['after a failed refund a rejected change is not shown', '23', '24', { type: '2', no: 'R1' }, undefined],
  ['a pending refund is shown, not the change', '21', '22', { type: '2', no: 'R1' }, undefined],
])('%s', ([, refund, change, rech, mark]) => {
  const [ticket] = tickets({ ...refunded(refund), ...changed(change) })
  expect(rechOf(ticket!)).toEqual(rech)
  expect(ticketState(ticket!).statetxt).toBe(mark)
})
