// Titles and sample data of the restaurant pages. The panel and the tests open the pages with them.
import { dayFromNow as day } from '#domain/dates'
import type { PagesIn, Samples } from '@/between-pages/samples'

export default {
  'components/meal/main': { title: '餐厅', storage: { mealCity: { name: '北京市', code: '110100' } } },
  'components/meal/meal-city': { title: '餐厅城市', isUnreached: true, params: { type: 's' } },
  'components/meal/meal-map': {
    title: '餐厅地图',
    isUnreached: true,
    params: { area: '110100', lat: '39.92', lon: '116.46' },
  },
  'components/meal/order-detail': { title: '餐饮订单详情', params: { no: 'E20240101' } },
  'components/meal/pay': {
    title: '扫码支付',
    params: { from: 'pay' },
    storage: {
      merchantInfo: { merchantId: 'M001', shopName: '示例餐厅', zwbmkPosDiscount: 0.85, qrCode: 'PAY-M001' },
    },
  },
  'components/meal/pay-done': {
    title: '支付结果',
    storage: {
      payResult: {
        money: '8.50',
        orderNo: 'E20240101',
        orderTime: `${day(0)} 12:30:00`,
        orderStatus: '支付成功',
        orderType: '公务消费',
        orderAccept: '示例餐厅',
      },
    },
  },
} satisfies Samples<PagesIn<'meal'>>
