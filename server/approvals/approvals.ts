// Lists and counts an approver's tasks, applies their decisions, and returns the history of an approval.
import { StepResult } from '#domain/codes/approvals'
import type { ApprovalTask } from '#domain/records/approval'
import { parseMoment } from '../clock'
import { defineHandlers, type Body } from '../operations'
import { done, inPeriod, newestFirst, ok, paged } from '../responses'
import type { Employee } from '../tables'
import type { AssignedTask } from './workflow'

export const approvals = defineHandlers(({ flow, org, clock }) => {
  const toRow = ({ approval, task }: AssignedTask) => {
    const { adapter, applyNo } = approval
    const { applyBy, applyStatus, applyUse, payAmount, totalAmount, repayAmount, summary, createAt } =
      adapter.row(applyNo)!
    return {
      applyNo,
      applyType: adapter.applyType,
      extAttr: adapter.extAttr,
      taskId: task.taskId,
      applyUser: org.person(applyBy),
      applyTime: approval.startTime,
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

  function listTasks(user: Employee, state: 'open' | 'closed', body: Body<'approvalQuery'>) {
    const time = (row: Pick<ApprovalTask, 'applyTime' | 'endTime'>) =>
      state === 'open' ? row.applyTime : row.endTime!
    const [name, orgId] = [body.text('applyName').trim(), body.text('orgId')]
    const isWithin = org.departmentFilter(body.text('deptId'))
    const tasks = flow.tasks(user.userId, state).map(toRow)
    const rows = newestFirst(
      tasks.filter((row) => {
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
    approvalQuery: ({ user, body }) => ok(listTasks(user, 'open', body)),
    approvalDone: ({ user, body }) => ok(listTasks(user, 'closed', body)),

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
      const remainingTimes = tasks
        .map(({ approval: { adapter, applyNo } }) => {
          const start = adapter.windowMinutes && parseMoment(adapter.row(applyNo)!.createAt ?? '')
          return start ? start.getTime() + adapter.windowMinutes! * 60_000 - clock.now().getTime() : 0
        })
        .filter((time) => time > 0)
      return ok({
        totalCount: tasks.length,
        timeCount: remainingTimes.length ? Math.min(...remainingTimes) : 0,
      })
    },

    workflowApproval: ({ user, body }) => decide(user, body),
    // `matterApproval` has fewer fields than `workflowApproval`. Missing fields are read as empty.
    matterApproval: ({ user, body }) => decide(user, body as Body<'workflowApproval'>),
  }
})
