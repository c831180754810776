// The lists and counts of what waits for somebody's decision, and the decision itself.
import { StepResult } from '../../src/shared/codes/approvals'
import type { ApprovalTask } from '../../src/shared/records/approval'
import { parseMoment } from '../clock'
import { defineHandlers, type Body } from '../operations'
import { done, inPeriod, newestFirst, ok, paged } from '../responses'
import type { Employee } from '../tables'
import type { ApprovalProcess, Task } from './workflow'

export const approvals = defineHandlers(({ flow, org, clock }) => {
  const row = ({ run, task }: { run: ApprovalProcess; task: Task }) => {
    const { kind, applyNo } = run
    const { applyBy, applyStatus, applyUse, payAmount, totalAmount, repayAmount, summary, createAt } =
      kind.row(applyNo)!
    return {
      applyNo,
      applyType: kind.applyType,
      extAttr: kind.extAttr,
      taskId: task.taskId,
      applyUser: org.person(applyBy),
      applyTime: run.startTime,
      applyStatus,
      applyUse,
      payAmount,
      totalAmount,
      repayAmount,
      summary,
      createAt,
      endTime: task.endTime,
    }
  }

  /** The person's tasks as the lists' filters ask for them, by the time that the list goes by. */
  function list(user: Employee, state: 'open' | 'closed', body: Body<'approvalQuery'>) {
    const time = (row: Pick<ApprovalTask, 'applyTime' | 'endTime'>) =>
      state === 'open' ? row.applyTime : row.endTime!
    const [name, orgId] = [body.text('applyName').trim(), body.text('orgId')]
    const isWithin = org.within(body.text('deptId'))
    const all = flow.tasks(user.userId, state).map(row)
    const rows = newestFirst(
      all.filter((row) => {
        const applicant = org.staff(row.applyUser.userId)
        return (
          row.applyUser.realName.includes(name) &&
          inPeriod(body, time(row)) &&
          isWithin(applicant) &&
          (!orgId || applicant?.orgId === orgId)
        )
      }),
      time,
    )
    return paged(body, body.text('orderBy') === 'asc' ? rows.reverse() : rows)
  }

  const decide = (user: Employee, body: Body<'workflowApproval'>) =>
    done(flow.decide(user, body) ? '审批成功' : '审批已驳回')

  return {
    approvalQuery: ({ user, body }) => ok(list(user, 'open', body)),
    approvalDone: ({ user, body }) => ok(list(user, 'closed', body)),

    approvalHistory({ user, body }) {
      flow.requireReadable(user, body.text('applyNo'))
      return ok(flow.history(body.text('applyNo')))
    },

    approvalTrack({ user, body }) {
      flow.requireReadable(user, body.text('applyNo'))
      const [submitted, leader, finance] = flow.history(body.text('applyNo')).reverse()
      const state = (node?: { approveRet?: StepResult }) =>
        node?.approveRet === StepResult.rejected
          ? StepResult.rejected
          : node?.approveRet
            ? StepResult.passed
            : StepResult.none
      return ok([
        { taskName: '员工申请', state: state(submitted) },
        { taskName: '领导审批', state: state(leader) },
        { taskName: '财务审批', state: state(finance) },
        { taskName: '财务支付', state: StepResult.none },
      ])
    },

    managerAssignCount({ user }) {
      const tasks = flow.tasks(user.userId, 'open')
      const left = tasks
        .map(({ run: { kind, applyNo } }) => {
          const since = parseMoment(kind.row(applyNo)!.createAt ?? '')
          if (!since || !kind.windowMinutes) return 0
          return since.getTime() + kind.windowMinutes * 60_000 - clock.now().getTime()
        })
        .filter((time) => time > 0)
      return ok({ totalCount: tasks.length, timeCount: left.length ? Math.min(...left) : 0 })
    },

    workflowApproval: ({ user, body }) => decide(user, body),
    // It sends less: what is missing is empty.
    matterApproval: ({ user, body }) => decide(user, body as Body<'workflowApproval'>),
  }
})
