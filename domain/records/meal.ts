// Restaurants, and payments to merchants by QR code.

export interface Restaurant {
  shopId: string
  shopName: string
  /** a code of the code table SHOP_TYPE */
  category: string
  /** average price of a meal for one person, 0 if unknown */
  averageCost: number
  /** the share of the bill that is paid: 0.85 for 15% off, 1 without a discount */
  discount: number
  logoFileId: string
  /** telephone number, "-" if there is none */
  serviceTel: string
  /** mobile number, "-" if there is none */
  serviceMobile: string
  addrDetail: string
  mapAddrDetail: string
  latitude?: number
  longitude?: number
}

export interface Merchant {
  merchantId: string
  shopName: string
  /** the share of the bill that is paid: 0.85 for 15% off, 1 without a discount */
  zwbmkPosDiscount: number
}

export interface MealOrder {
  orderNo: string
  merchantName: string
  /** the amount before the discount */
  billAmount: number
  /** the amount that was paid */
  recordAmount: number
  recordTime: string
  /** the shop's telephone numbers */
  links: string[]
}
