// Payments by a merchant's QR code, and the payment password.
import { sum } from '#domain/amounts'
import { PasswordProof, SmsPurpose } from '#domain/codes/sign-in'
import { maxMoney } from '#domain/rules/limits'
import { merchantOf } from './meals'
import { idempotent, retryWindow } from './numbers'
import { defineHandlers } from './operations'
import { quotaOf } from './quotas'
import { ApiError, done, ok } from './responses'

const maxTries = 5
/** how long a payment password is locked after `maxTries` wrong tries in a row, in milliseconds */
const lockTime = 10 * 60_000

/**
 * Returns the amount to pay for a bill, rounded to cents as the phone shows it. `discount` is the share that is paid:
 * 0.85 means 15% off.
 */
export const discountedAmount = (bill: number, discount: number) => Number((bill * discount).toFixed(2))

export const payments = defineHandlers((world) => {
  const { tables, clock, payPasswords, sms, numbers } = world
  const tries = new Map<string, { count: number; last: number }>()

  async function checkPassword(userId: string, password: string, errorText: string) {
    const now = clock.now().getTime()
    const { count, last } = tries.get(userId) ?? { count: 0, last: 0 }
    const isLocked = count >= maxTries && now - last < lockTime
    if (isLocked) throw new ApiError('支付密码错误次数过多，请稍后再试')
    // Each try is counted before its result is known, so that tries sent at the same time count too.
    tries.set(userId, { count: count >= maxTries ? 1 : count + 1, last: now })
    if (!(await payPasswords.matches(userId, password))) throw new ApiError(errorText)
    tries.delete(userId)
  }

  return {
    qrcodePay: idempotent(async ({ user, body }) => {
      const merchant = merchantOf(body.text('qrCode').trim())
      if (!merchant) throw new ApiError('无效的收款码')
      const bill = body.number('billAmount') ?? 0
      if (bill <= 0 || bill > maxMoney.spent || sum(bill) !== bill) throw new ApiError('请输入正确的金额')
      const amount = discountedAmount(bill, merchant.zwbmkPosDiscount)
      if (!amount) throw new ApiError('请输入正确的金额')
      if (Math.abs((body.number('payAmount') ?? 0) - amount) > 0.0101)
        throw new ApiError('实付金额已变动，请核对后再支付')
      await checkPassword(user.userId, body.text('payPassword'), '支付密码错误')
      if (amount > quotaOf(world, user.userId).balance) throw new ApiError('可用额度不足')

      const [orderNo, recordTime] = [numbers.nextId('E'), clock.time()]
      tables.meals.push({
        userId: user.userId,
        orderNo,
        merchantName: merchant.shopName,
        billAmount: bill,
        recordAmount: amount,
        recordTime,
        links: merchant.links,
      })
      return ok({ orderId: orderNo, confirmTime: recordTime })
    }, retryWindow),

    payChange: idempotent(async ({ user, body }) => {
      const password = body.text('newPassword')
      if ([...password].length !== 6) throw new ApiError('支付密码为6位')
      const isReset = body.code('action', PasswordProof) === PasswordProof.smsCode
      if (isReset) sms.check(SmsPurpose.payPassword, user.mobile, body)
      else await checkPassword(user.userId, body.text('oldPassword'), '原支付密码错误')
      await payPasswords.set(user.userId, password)
      if (isReset) tries.delete(user.userId)
      return done(isReset ? '设置成功' : '修改成功')
    }),
  }
})
