// API operations for finding restaurants and paying there, and for flight insurance.
import type { InsuranceType } from '../codes/insurance'
import type { ShopSorting } from '../codes/meals'
import type { OrderTab } from '../codes/orders'
import type { OrderCounts } from '../records/flight'
import type { InsurancePolicy, InsuranceProduct, InsuranceText } from '../records/insurance'
import type { MealOrder, Merchant, Restaurant } from '../records/meal'
import type { Paged } from '../records/response'
import { operation } from './operation'

export const services = {
  /** Returns restaurants. Without `page`, it returns all of them at once, for a map. */
  mealQuery: operation<
    {
      areaCode: string
      page?: number
      limit?: number
      keyword?: string
      /** a code of the code table SHOP_TYPE */
      category?: string
      /** the largest distance in metres, "" for any distance */
      meter?: number | ''
      orderBy?: ShopSorting | ''
      latitude?: number
      longitude?: number
    },
    Paged<Restaurant>
  >('/kvt-merchant/merchant/shop_manage/query'),
  /** returns the merchant for a QR code; the request is the text of the code, not JSON */
  payQrcodeQuery: operation<string, Merchant>(
    '/kvt-merchant/merchant/collect_code_manage/collect_code/query',
  ),
  qrcodePay: operation<
    { qrCode: string; billAmount: number; payAmount: number; payPassword: string },
    { orderId: string; confirmTime: string }
  >('/kvt-pay/pay/qrcode'),
  mealOrderQuery: operation<
    { page: number; limit: number; status: OrderTab | '' },
    Paged<Pick<MealOrder, 'orderNo' | 'merchantName' | 'recordAmount' | 'recordTime'>>
  >('/kvt-tem/tem/record/repast/my'),
  mealDetail: operation<{ orderNo: string }, MealOrder>('/kvt-tem/tem/record/repast/get'),

  insuranceTypeList: operation<undefined, InsuranceProduct[]>('/kvt-flight/flight/insurance/type/list'),
  insuranceTypeDetail: operation<
    { id: InsuranceType },
    Record<'insInfo' | 'insDesc' | 'insuranceResbility', InsuranceText[]>
  >('/kvt-flight/flight/insurance/type/detail'),
  flyInsuranceQuery: operation<{ productType: InsuranceType }, never[]>('/kvt-flight/flight/insurance/query'),
  flyInsQuery: operation<{ page: number; limit: number; state: OrderTab | '' }, Paged<InsurancePolicy>>(
    '/kvt-flight/flight/insurance/order/query',
  ),
  flyInsCount: operation<undefined, OrderCounts>('/kvt-flight/flight/insurance/order/count'),
  flyInsOrderDetail: operation<{ detailId: string }, InsurancePolicy>(
    '/kvt-flight/flight/insurance/order/get',
  ),
  flyInsRefund: operation<{ detailId: string }>('/kvt-flight/flight/insurance/order/refund'),
}
