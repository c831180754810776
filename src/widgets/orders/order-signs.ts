// The picture of an order's state: on its card in a list, and on the coloured ground at the head of its own page.
import type { FlightOrderStatus } from '@/shared/records/flight'
import type { HotelOrderStatus } from '@/shared/records/hotel'
import type { PolicyState } from '@/shared/records/insurance'

interface Signs {
  card: string
  page: string
}

const sign = (card: string, page: string): Signs => ({
  card: `assets:${card}.png`,
  page: `assets:${page}.png`,
})
const waiting = sign('status_sp', 'status_sp_b')
const underWay = sign('status_cpz', 'status_cpz_b')
const confirmed = sign('status_check', 'status_check_b')
const failed = sign('status_bh', 'd_icon_sb')

export const flightSigns: Partial<Record<FlightOrderStatus, Signs>> = {
  '18': waiting,
  '19': failed,
  '20': waiting,
  '21': underWay,
  '22': confirmed,
  '23': sign('status_change', 'status_change_b'),
  '24': failed,
  '25': failed,
  '26': failed,
  '27': sign('status_end', 'status_end_b'),
  '28': failed,
}

export const hotelSigns: Partial<Record<HotelOrderStatus, Signs>> = {
  '1': waiting,
  '2': failed,
  '3': underWay,
  '4': failed,
  '5': confirmed,
  '6': sign('s_icon_rz', 'd_icon_rz'),
  '7': sign('s_icon_ld', 'd_icon_ld'),
  '8': failed,
  '9': sign('status_check', 'd_icon_sb'),
  '10': failed,
}

/** Insurance policies are only listed. */
export const policySigns: Partial<Record<PolicyState, string>> = {
  '0': waiting.card,
  '01': waiting.card,
  '101': waiting.card,
  '10': failed.card,
  '11': confirmed.card,
  '12': 'assets:status_end.png',
  '13': 'assets:status_ytb.png',
  '14': failed.card,
  '15': 'assets:status_sp_h.png',
}
