/*
 * Checks how insurance policies become rows and amounts for an order, a refund and a change, and
 * how the shared services of the over-standard notice differ from the common ones. The same three
 * policies go through both variants, so their labels can be compared.
 */
import { expect, test } from 'vitest'
import type { InsuranceType, PolicyState } from '#domain/codes/insurance'
import { getInsuranceDetails } from '@/shared/business/insurance'
import { createNoticeShared } from '@/shared/notice'
import { createPhone } from './fake-phone'

const policies = (...rows: [type: InsuranceType, state: PolicyState, price: number][]) =>
  rows.map(([insuranceType, insState, settlementPrice]) => ({ insuranceType, insState, settlementPrice }))

/**
 * State 13 is the refunded one. The order counts states 11 and 13, 30 + 30 = 60; a change counts
 * 11 and 10, 30 + 20 = 50. In the details the refunded row comes before the active one, although
 * it is given later.
 */
const two = policies(['1', '11', 30], ['1', '13', 30], ['6', '10', 20])

test('rows and amounts of active, refunded and failed policies', () => {
  const earlier = { label: '机票', des: '', money: '￥900' }
  expect(getInsuranceDetails(two, [earlier])).toEqual({
    details: [
      earlier,
      { label: '航空意外险(已退保)', des: '￥30X1', money: '￥30' },
      { label: '航空意外险', des: '￥30X1', money: '￥30' },
    ],
    orderInsDetails: [
      { label: '航空意外险', type: '1' },
      { label: '航空延误险', type: '6' },
    ],
    orderCount: 60,
    refundInsDetails: [
      { label: '原航空意外险', des: '￥30X1', money: '￥30' },
      { label: '原航空意外险', des: '￥30X1', money: '￥30' },
    ],
    changeDetails: [
      { label: '航空意外险', des: '￥30X1', money: '￥30' },
      { label: '航空延误险', des: '￥20X1', money: '￥20' },
    ],
    changeCount: 50,
  })
})

test('amounts are exact to the cent', () => {
  // Adding 19.9 three times in binary fractions can miss 59.7 in the last digits, and toEqual
  // would notice.
  const bought = getInsuranceDetails(policies(['7', '11', 19.9], ['7', '11', 19.9], ['7', '11', 19.9]), [])
  expect(bought.changeDetails).toEqual([{ label: '航空组合险', des: '￥19.9X3', money: '￥59.7' }])
  expect([bought.changeCount, bought.orderCount]).toEqual([59.7, 59.7])
})

test('without policies all lists are empty and all amounts 0', () => {
  const empty = getInsuranceDetails([], [])
  // Object.values follows the order in which the result's keys were created, so the four lists
  // must be set before the two amounts.
  expect(Object.values(empty)).toEqual([[], [], [], [], 0, 0])
})

test('the page of the over-standard notice has its own rules', () => {
  const phone = createPhone({ debug: true })
  const { api, business, utils } = createNoticeShared(phone.open('components/common/over-stand-dialog1'))
  utils.log('x'.repeat(5000))
  expect(phone.lines).toHaveLength(1)
  // `map` also passes the index and the whole array, so these checks must ignore further arguments
  // and do without `this`. The limit of 50 characters is itself still allowed.
  expect(['长'.repeat(50), '长'.repeat(51), ''].map(business.checkLength)).toEqual([false, true, false])
  expect(['19900000000', '18900000000'].map(business.checkPhone)).toEqual([false, true])
  // Length alone isn't enough: 19 asterisks are refused, as are 18 digits.
  expect(['1'.repeat(19), '1'.repeat(18), '*'.repeat(19)].map(business.isBankCard)).toEqual([
    true,
    false,
    false,
  ])
  expect([business.getHotelStatus('3')?.name, business.getHotelStatus('4')?.name]).toEqual([
    '出票中…',
    '订单失败',
  ])
  expect(business.getReimItemType([{ name: '办公用品' }])).toBeUndefined()
  expect(business.getInsuranceDetails(two, []).refundInsDetails.map((row) => row.label)).toEqual([
    '原航空意外险(已退)',
    '原航空意外险(可退)',
  ])
  expect([api, business, utils].map((part) => Object.keys(part)).flat()).not.toContain('flightsInfoQuery')
})
