// The texts of the result page `done`, for each kind of order, change or refund that was submitted.
import { OrderSent } from '@/between-pages/codes'
import type { OrderKind } from '@/between-pages/order-kinds'

interface Result {
  label: string
  /** a sentence about who pays for the order: 本次订单费用将由公司支付 */
  labeltxt?: string
  /** a sentence about who pays the guarantee and the room: 本次订单担保金由公司支付，房间费用请自行支付 */
  hoteltxt?: string
  /** the kind of orders that the link 我的订单 opens */
  kind: OrderKind
}

const guaranteed: Result = {
  label: '您的酒店订单(到店付有担保)已经提交，系统正在处理',
  hoteltxt: '本次订单担保金由公司支付，房间费用请自行支付',
  kind: 'hotel',
}

export const results: Record<OrderSent, Result> = {
  [OrderSent.flight]: { label: '您的机票订单已经提交，系统正在处理', kind: 'flight' },
  [OrderSent.change]: { label: '改签申请，系统正在处理', kind: 'flight' },
  [OrderSent.refund]: { label: '退票申请，系统正在处理', kind: 'flight' },
  [OrderSent.stayPrepaid]: {
    label: '您的酒店订单(预付)已经提交，系统正在处理',
    labeltxt: '本次订单费用将由公司支付',
    kind: 'hotel',
  },
  [OrderSent.stayAtHotel]: {
    label: '您的酒店订单(到店付)已经提交，系统正在处理',
    labeltxt: '本次订单费用将由个人离店时至酒店前台支付',
    kind: 'hotel',
  },
  [OrderSent.stayToApprove]: { label: '您的酒店订单已经提交，系统正在处理', kind: 'hotel' },
  [OrderSent.guaranteedStay]: guaranteed,
  [OrderSent.guaranteedToApprove]: guaranteed,
}
