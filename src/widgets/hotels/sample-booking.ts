// Sample values for the static mock-ups of a hotel booking.
const guest = { guest: '示例住客', idCard: '000000000000000', phone: '13800000000' }

export const sampleBooking = {
  hotelName: '示例酒店',
  room: {
    cancelText: '18年09月01日 18:00前可免费取消',
    type: '高级大床房',
    guest: guest.guest,
    phone: guest.phone,
    notify: '订单确认后18:00前可免费取消。逾期取消或未入住，艺龙将扣除首晚房费。',
    money: '￥288',
    term: ['有线宽带', '无线网络', '含早餐', '免费取消'].map((text) => ({ text })),
  },
  roomTimes: [
    ...Array.from({ length: 10 }, (_, index) => `${index + 14}:00`),
    '00:00',
    ...Array.from({ length: 6 }, (_, index) => `凌晨0${index + 1}:00`),
  ],
  lastNotice: '订单确认后，请在所选时间之前入住，延后入住建议提前联系酒店，14点前到店可能需要等待',
  hotelGuest: [guest, guest],
}
