// The amount that a user may spend on meals: the monthly quota, its credits and payments, and applications to change
// the quota.
import { sum } from '#domain/amounts'
import { assign } from '#domain/assign'
import { ApplyType, Attitude } from '#domain/codes/approvals'
import { Subject } from '#domain/codes/messages'
import { Movement, QuotaState } from '#domain/codes/quotas'
import type { QuotaMovement, QuotaRequest } from '#domain/records/quota'
import { limits, maxMoney } from '#domain/rules/limits'
import { idempotent } from './numbers'
import { defineHandlers } from './operations'
import { ApiError, apiError, done, newestFirst, ok, orNotFound, paged } from './responses'
import type { Employee } from './tables'
import type { World } from './world'

export interface Quota {
  userId: string
  /** the amount that the user receives for meals each month */
  quota: number
  /** the amount that replaces `quota` up to the day `until`, such as "2024-05-31" */
  temporary?: { quota: number; until: string }
  /** the amounts that the user has received for meals so far */
  credits: { amount: number; time: string }[]
}

export type StoredQuotaRequest = Omit<QuotaRequest, 'applyUser'> & { userId: string }

/** Returns the credits and payments of a user, newest first. */
function movementsOf({ tables }: World, userId: string): QuotaMovement[] {
  const credits = tables.quotas.find((quota) => quota.userId === userId)?.credits ?? []
  const received = credits.map(({ amount, time }): QuotaMovement => ({
    orderSummary: '月度额度发放',
    detailAmount: amount,
    detailDir: Movement.received,
    detailTime: time,
  }))
  const spent = tables.meals
    .filter((meal) => meal.userId === userId)
    .map(({ merchantName, recordAmount, recordTime }): QuotaMovement => ({
      orderSummary: `餐饮消费-${merchantName}`,
      detailAmount: recordAmount,
      detailDir: Movement.spent,
      detailTime: recordTime,
    }))
  return newestFirst([...received, ...spent], ({ detailTime }) => detailTime)
}

/**
 * Returns a user's monthly meal quota (`quota`), and the amount that they can spend now (`balance`): all credits so
 * far, less all payments. Both are 0 for a user without a quota.
 */
export function quotaOf(world: World, userId: string) {
  const { quota = 0, temporary } = world.tables.quotas.find((row) => row.userId === userId) ?? {}
  return {
    quota: temporary && temporary.until >= world.clock.today() ? temporary.quota : quota,
    balance: sum(
      ...movementsOf(world, userId).map(({ detailDir, detailAmount }) =>
        detailDir === Movement.received ? detailAmount : -detailAmount,
      ),
    ),
  }
}

export const quotas = defineHandlers((world) => {
  const { tables, clock, org, numbers, flow } = world
  const find = (no: string) => tables.quotaRequests.find(({ applyNo }) => applyNo === no)

  flow.register({
    applyType: ApplyType.quota,
    subType: Subject.quota,
    label: '额度申请',
    row(no) {
      const request = find(no)
      return request && { applyBy: request.userId, applyStatus: request.state, payAmount: request.applyQuota }
    },
    checkDecision(no, body) {
      const { quotaEndDate } = find(no)!
      if (body.number('attitude') === Attitude.approve && quotaEndDate && quotaEndDate < clock.today())
        throw new ApiError('额度有效期已过，不能同意')
    },
    onDecided(no, { passed, last }) {
      const request = find(no)!
      if (!passed) request.state = QuotaState.rejected
      else if (last) {
        request.state = QuotaState.passed
        const { userId, applyQuota: quota, quotaEndDate: until } = request
        const stored = tables.quotas.find((row) => row.userId === userId)!
        assign(stored, until ? { temporary: { quota, until } } : { quota, temporary: undefined })
      }
    },
  })

  /** Returns the approvers that a user can choose: the user's director, and the director's own superior. */
  const approversOf = ({ userId, director }: Employee) => {
    const next = director && org.staff(director.userId)?.director
    return [director, next].flatMap((approver) =>
      approver && approver.userId !== userId
        ? [{ userId: approver.userId, userName: org.userName(approver.userId) }]
        : [],
    )
  }

  return {
    quotaApply: idempotent(({ user, body }) => {
      const applyQuota = body.amount('targetQuota', maxMoney.requested)
      const remark = body.text('remark', limits.quotaRemark)
      const quotaEndDate = body.text('quotaEndDate') && body.day('quotaEndDate')
      const approverId = body.text('approverId')
      if (!applyQuota) throw new ApiError('目标额度必须大于0')
      const isValid =
        remark &&
        (!quotaEndDate || quotaEndDate >= clock.today()) &&
        (!approverId || approversOf(user).some(({ userId }) => userId === approverId))
      if (!isValid) throw apiError('badRequest')
      const applyNo = body.text('applyNo')
      numbers.use(user, applyNo)
      tables.quotaRequests.push({
        applyNo,
        userId: user.userId,
        applyQuota,
        applyTime: clock.time(),
        quotaEndDate,
        remark,
        state: QuotaState.open,
      })
      const route = approverId ? [{ name: '部门经理审批', userId: approverId }] : undefined
      flow.start(applyNo, { route })
      return done()
    }),

    quotaApproval({ user, body }) {
      const no = body.text('applyNo')
      flow.requireReadable(user, no)
      const { userId, ...rest } = orNotFound(find(no))
      return ok({ ...rest, applyUser: org.person(userId) })
    },

    quotaApplyQuery: ({ user }) => ok(approversOf(user)),

    quotaQuery: ({ user, body }) => ok(paged(body, movementsOf(world, user.userId), 20)),
  }
})
