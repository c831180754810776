// Operations that count several kinds of records at once.
import { ApplicationTab } from '#domain/codes/approvals'
import { LoanState } from '#domain/codes/loans'
import { claimStates } from '#domain/states/claims'
import { freeLines } from './claims/consumption'
import { defineHandlers } from './operations'
import { apiError, ok } from './responses'

export const counts = defineHandlers((world) => {
  const { tables, flow } = world
  return {
    countPrs({ user }) {
      const own = ({ applyBy }: { applyBy: string }) => applyBy === user.userId
      return ok({
        reimPrsCount: tables.claims.filter(
          (claim) => own(claim) && claimStates[claim.reimStatus].tab === ApplicationTab.underWay,
        ).length,
        repayPrsCount: tables.loans.filter((loan) => own(loan) && loan.loanStatus === LoanState.toRepay)
          .length,
        assignmentCount: flow.tasks(user.userId, 'open').length,
      })
    },

    /**
     * Counts the open approval tasks and the unclaimed consumption records that are new since a time like
     * "20240501093000".
     */
    queryUnreadCount({ user, body }) {
      const digits = body.text('sinceDateTime')
      if (!/^\d{14}$/.test(digits)) throw apiError('badRequest')
      const since = digits.replace(/(....)(..)(..)(..)(..)(..)/, '$1-$2-$3 $4:$5:$6')
      const tasks = flow.tasks(user.userId, 'open').filter(({ task }) => task.startTime > since)
      const lines = freeLines(world, user).filter(({ createTime }) => createTime > since)
      return ok({ unReadCount: tasks.length + lines.length })
    },
  }
})
