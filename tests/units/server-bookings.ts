// Orders as the client's booking forms build them from the server's own answers.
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

/** A seat from 北京 to 上海 for 张三 and others: the third flight of the day in its cheapest cabin. */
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
  const found = await server.requestData(userId, 'flightCabinSearch', { dpt, arr, date, flightNum })
  const seat = found.flightCabins[cabin]!
  const named = people(server, passengers)
  return {
    orderNo: await server.requestData(userId, 'serialnoGet'),
    ext: found.ext,
    cabinExt: seat.cabinExt,
    accountingCode: ['PJ01', ''],
    acntDeptId: 'd-21',
    overProfDesc: '',
    pnrInfo: {
      segments: [{ flightNo: flightNum, depTime: found.dptTime }],
      passengers: named,
      insurances: insurance.flatMap((insuranceType) =>
        named.map(({ identityNo }) => ({ insuranceType: Number(insuranceType), identityNo })),
      ),
      parPrice: seat.parPrice,
      settlePrice: seat.settlePrice,
      airportTax: found.arf,
      fuelTax: found.tof,
    },
  }
}

/** A ticket that is changed or given back, at what the server tells of it. */
export async function appliedTicket(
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

/** Rooms in the hotel that has a plan for every kind of rule. */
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
