// Restaurants, merchants who are paid by their code, and what was paid.

export interface Restaurant {
  shopId: string
  shopName: string
  /** a code of SHOP_TYPE */
  category: string
  /** 0 when unknown */
  averageCost: number
  /** the share of the bill to pay, 1 without a discount */
  discount: number
  logoFileId: string
  /** "-" when there is none */
  serviceTel: string
  serviceMobile: string
  addrDetail: string
  mapAddrDetail: string
  latitude?: number
  longitude?: number
}

export interface Merchant {
  merchantId: string
  shopName: string
  /** the share of the bill to pay, 1 without a discount */
  zwbmkPosDiscount: number
}

/** The merchant whose code was scanned. */
export type ScannedMerchant = Merchant & { qrCode: string }

export interface PaymentResult {
  /** "8.50" */
  money: string
  orderNo: string
  orderTime: string
  orderStatus: string
  orderType: string
  /** the shop */
  orderAccept: string
}

export interface MealOrder {
  orderNo: string
  merchantName: string
  /** before the discount */
  billAmount: number
  /** what was paid */
  recordAmount: number
  recordTime: string
  /** telephone numbers */
  links: string[]
}
