// Builds requests as the client's booking forms do, from the data that the server returns.
import type { TestServer } from './test-server'

const people = (server: TestServer, userIds: string[]) =>
  userIds.map((id) => {
    const { userName, mobile, idCard } = server.world.org.staff(id)!
    return {
      userId: id,
      name: userName,
      phone: mobile,
      mobile,
      identityNo: idCard,
      identityType: '11',
      type: 0,
    }
  })

/**
 * Returns an order for a flight from 北京 to 上海. By default the user books the day's third flight, in its cheapest cabin.
 */
export async function flightRequest(
  server: TestServer,
  userId: string,
  { passengers = [userId], date = '2024-05-23', flight = 2, cabin = 0, insurance = [] as string[] } = {},
) {
  const { flightItems } = await server.requestData(userId, 'flightsInfoQuery', {
    dptCity: 'PEK',
    arrCity: 'SHA',
    date,
  })
  const { dpt, arr, flightNum } = flightItems[flight]!
  const cabins = await server.requestData(userId, 'flightCabinSearch', { dpt, arr, date, flightNum })
  const seat = cabins.flightCabins[cabin]!
  const travellers = people(server, passengers)
  return {
    orderNo: await server.requestData(userId, 'serialnoGet'),
    ext: cabins.ext,
    cabinExt: seat.cabinExt,
    accountingCode: ['PJ01', ''],
    acntDeptId: 'd-21',
    overProfDesc: '',
    pnrInfo: {
      segments: [{ flightNo: flightNum, depTime: cabins.dptTime, arrTime: cabins.arrTime }],
      passengers: travellers,
      insurances: insurance.flatMap((insuranceType) =>
        travellers.map(({ identityNo }) => ({ insuranceType: Number(insuranceType), identityNo })),
      ),
      parPrice: seat.parPrice,
      settlePrice: seat.settlePrice,
      airportTax: cabins.arf,
      fuelTax: cabins.tof,
    },
  }
}

/**
 * Returns a ticket for the application to change it, or without `ext` to refund it, with the fees that the server
 * names. `ext` is the new flight and cabin, such as "PEK.CAN.2024-05-29.XA1601.Y".
 */
export async function ticketWithFees(
  server: TestServer,
  userId: string,
  orderNo: string,
  ticketNo: string,
  ext = '',
) {
  const [dpt, arr, dptDate, flightNum, cabin] = ext.split('.')
  const fees = async (operType: '1' | '2', newFlightInfo: object) => {
    const { data } = await server.requestData(userId, 'flyRechCount', {
      orderId: orderNo,
      operType,
      ticketNum: ticketNo,
      newFlightInfo,
    })
    return data
  }
  if (!ext) {
    const { returnFee, returnAmount } = await fees('2', {})
    return { ticketNo, refundFee: returnFee, refundPrice: returnAmount }
  }
  const { changeFee, payAmount } = await fees('1', { dpt, arr, dptDate, flightNum, cabin })
  return { ticketNo, changeFee, changePayPrice: payAmount }
}

/** Returns an order for rooms in the hotel that has a rate plan with each kind of rule. */
export async function hotelRequest(
  server: TestServer,
  userId: string,
  {
    guests = [userId],
    plan = 'P0001',
    rooms = 1,
    arrivalDate = '2024-05-21',
    departureDate = '2024-05-23',
  } = {},
) {
  const stay = { arrivalDate, departureDate }
  const [hotel] = await server.requestData(userId, 'hotelDetail', { ...stay, hotelIds: '10101001' })
  const { hotelId } = hotel!
  const offer = hotel!.rooms
    .flatMap(({ ratePlans }) => ratePlans)
    .find(({ ratePlanId }) => ratePlanId === plan)!
  return {
    affiliateConfirmationId: await server.requestData(userId, 'hotelOrderGet'),
    hotelId,
    ...stay,
    roomTypeId: offer.roomTypeId,
    ratePlanId: plan,
    numberOfRooms: rooms,
    latestArrivalTime: `${arrivalDate} 18:00`,
    totalPrice: offer.totalRate * rooms,
    customers: people(server, guests),
    contact: { name: '差旅服务台', mobile: '13800009999', gender: 'Unknown' },
    hotelRuleInfo: JSON.stringify({ dTitle: '标准价' }),
    accountingCode: ['PJ01'],
    acntDeptId: 'd-21',
    overProfDesc: '',
  }
}
