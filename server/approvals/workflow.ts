// The approval workflow of all applications. It gives a task to one approver after the other, and keeps the history of
// their decisions. The applications themselves are in `world.tables`: each kind has a `WorkflowAdapter`, which reads an
// application and stores its new state.
import { assign } from '#domain/assign'
import {
  Attitude,
  StepExecutor,
  StepResult,
  StepState,
  type ApplyType,
  type FlightTask,
} from '#domain/codes/approvals'
import type { FlightOrderState, RechState } from '#domain/codes/flights'
import type { HotelOrderState } from '#domain/codes/hotels'
import type { LoanState } from '#domain/codes/loans'
import { MessageKind, ReadState, type Subject } from '#domain/codes/messages'
import type { QuotaState } from '#domain/codes/quotas'
import type { ApprovalHistoryRecord } from '#domain/records/shared'
import { canWithdraw, isRejected } from '#domain/rules/applications'
import { limits } from '#domain/rules/limits'
import type { Clock } from '../clock'
import type { FieldsWith } from '../fields'
import type { Messages } from '../messages'
import type { Body } from '../operations'
import type { Org } from '../org'
import { ApiError, apiError, orNotFound } from '../responses'
import type { Employee, Tables } from '../tables'

/** The fields of an application that the workflow reads: see `WorkflowAdapter.row`. */
export interface SubmittedApplication {
  applyBy: string
  /** `LoanState` also has the codes of claims and matters. */
  applyStatus: LoanState | QuotaState | FlightOrderState | RechState | HotelOrderState
  /** the user id of the latest approver who decided */
  checkBy?: string
  /** the number of the rejected application that this one resubmits */
  lastApply?: string
  /** the subtype of the application: a loan's `LoanUse`, a claim's `ClaimType` or a matter's `MatterType` */
  applyUse?: string
  payAmount?: number
  totalAmount?: number
  /** the amount by which a claim offsets loans */
  repayAmount?: number
  summary?: string
  /** when a flight or hotel order was placed: the start of the approver's time limit (`windowMinutes`) */
  createAt?: string
  /** the application's name in messages, such as 采购申请; by default the `label` of its `WorkflowAdapter` */
  label?: string
}

export interface Decision {
  passed: boolean
  /** whether this is the decision of the application's last approver */
  last: boolean
  by: Employee
  at: string
  desc: string
  /** the approver's request; undefined for sample data */
  body?: Body<'workflowApproval'>
}

/** Connects one kind of application with the workflow: see `Flow.register`. */
export interface WorkflowAdapter {
  applyType: ApplyType
  extAttr?: FlightTask
  /** the kind of application. Messages contain this code, so that a tap on a message opens the right page. */
  subType: Subject
  /** the name of this kind of application in messages: "借款申请" */
  label: string
  /** the time limit for a decision. The client shows the remaining time, but the server accepts later decisions. */
  windowMinutes?: number
  /** Returns an application, undefined if this adapter has none with this number. */
  row(no: string): SubmittedApplication | undefined
  /** Returns the ids of the users who may read the application besides its applicant and its approvers. */
  readers?(no: string): string[]
  /** Throws an error for the user if an approver's decision isn't allowed. Called before the decision is stored. */
  checkDecision?(no: string, body: Body<'workflowApproval'>): void
  /** Sets the application's new state after an approver's decision. */
  onDecided(no: string, decision: Decision): void
  /** Marks an application as void. Called when the applicant has withdrawn or resubmitted the application. */
  onVoided?(no: string): void
}

/** A step of an approval: its name, such as 部门经理审批, and its approver. */
export interface Step {
  name: string
  userId: string
  executor?: StepExecutor
}

/** An approver's task. It is open until it has an `endTime`. */
export interface Task {
  taskId: string
  applyNo: string
  step: Step
  startTime: string
  endTime?: string
  passed?: boolean
  desc?: string
}

/** The approval of one application, with its approvers and their tasks. */
export interface ApprovalProcess {
  adapter: WorkflowAdapter
  applyNo: string
  startTime: string
  route: Step[]
  tasks: Task[]
  /** the user ids of all approvers who have had a task so far */
  assignees: string[]
  /** the numbers of the applications that resubmit this one */
  resubmissions: string[]
  cancelledAt?: string
  /** only for loans that were requested with a business trip: the approval of the trip */
  approvedWith?: ApprovalProcess
}

export interface AssignedTask {
  approval: ApprovalProcess
  task: Task
}

export interface StartOptions {
  /**
   * the approvers, by default only the applicant's director. With [], no decision is needed, and the caller sets the
   * application's state.
   */
  route?: Step[]
  /** the time of the submission, for sample data */
  at?: string
}

/** The approval workflow. In all functions `no` is the number of an application. */
export interface Flow {
  /** Adds a kind of application to the workflow. Call this once for each kind, when the server starts. */
  register(adapter: WorkflowAdapter): void
  /**
   * Starts the approval of a stored application: the first approver gets a task and a message. If the application
   * resubmits a rejected one, the rejected one becomes void.
   */
  start(no: string, options?: StartOptions): void
  /**
   * Registers the stored loan `no`, which was approved together with the business trip `tripNo`. The loan needs no
   * approval of its own, and its history shows the approval of the trip.
   */
  startApproved(no: string, tripNo: string): void
  /**
   * Applies an approver's decision to an application, and sends a message to the next approver or to the applicant.
   * Returns true for an approval, false for a rejection. Throws an error for the user if the task is closed or belongs
   * to another approver, or if the adapter's `checkDecision` doesn't allow the decision.
   */
  decide(user: Employee, body: Body<'workflowApproval'>): boolean
  /** Decides the open task in the name of its approver, by default with an approval. For sample data. */
  decideOpenTask(no: string, decision: { passed?: boolean; desc?: string; at: string }): void
  /**
   * Withdraws the user's own application of the kind `subType`, which then is void. Throws an error for the user if the
   * application can't be withdrawn, for example because an approver has already decided on it.
   */
  withdraw(user: Employee, no: string, subType: Subject): void
  /**
   * Ends the approval of an application without any check: removes its open task, and adds 取消申请 to its history. The
   * caller sets the application's state. `at` is the time of the cancellation, for sample data.
   */
  cancel(no: string, at?: string): void
  /**
   * Throws unless the user can resubmit this application: it must be their own, of the kind `subType`, and rejected.
   */
  requireRejected(user: Employee, no: string, subType: Subject): void
  /**
   * Returns the number of the rejected application that a form resubmits, undefined for a new application. Throws an
   * error for the user if that application can't be resubmitted: see `requireRejected`.
   */
  resubmittedNo(user: Employee, form: FieldsWith<'origApplyNo'>, subType: Subject): string | undefined
  /**
   * Returns the ids of everybody who may read an application: its applicant, the approvers who have had a task,
   * `WorkflowAdapter.readers`, and everybody who may read an application that resubmits it. [] for an unknown number.
   */
  readersOf(no: string): string[]
  mayRead(user: Employee, no: string): boolean
  /** Throws `notFound` if the application is unknown or the user may not read it. */
  requireReadable(user: Employee, no: string): void
  /** Returns the steps of an approval, newest first and the submission last. [] if it hasn't started. */
  history(no: string): ApprovalHistoryRecord[]
  /** Returns an approver's open or closed tasks, each with the approval process that it belongs to. */
  tasks(userId: string, state: 'open' | 'closed'): AssignedTask[]
}

/** Creates the approval workflow, `world.flow`. */
export function createFlow(clock: Clock, tables: Tables, org: Org, messages: Messages): Flow {
  const adapters: WorkflowAdapter[] = []
  const approvals = new Map<string, ApprovalProcess>()

  const adapterOf = (no: string) => approvals.get(no)?.adapter ?? adapters.find((adapter) => adapter.row(no))
  const find = (no: string) => adapterOf(no)?.row(no)
  function findOwn(user: Employee, no: string, subType: Subject) {
    const row = find(no)
    return row?.applyBy === user.userId && adapterOf(no)!.subType === subType ? row : undefined
  }
  const openTask = (approval?: ApprovalProcess) => approval?.tasks.find((task) => !task.endTime)
  const labelOf = ({ adapter, applyNo }: ApprovalProcess) => adapter.row(applyNo)?.label ?? adapter.label
  const subjectOf = ({ adapter, applyNo }: ApprovalProcess) => ({ subType: adapter.subType, bizNo: applyNo })

  const assignee = (userId: string) => ({
    assigneeName: org.userName(userId),
    assigneeAdminLvlName: org.staff(userId)?.orgAdminLvl?.adminLvlName,
  })

  /** Opens the task of the next step, if there is one, and sends its approver a message. */
  function openNext(approval: ApprovalProcess, at: string) {
    const step = approval.route[approval.tasks.length]
    if (!step) return
    const applicant = org.userName(approval.adapter.row(approval.applyNo)!.applyBy)
    approval.tasks.push({
      taskId: `K${approval.applyNo}-${approval.tasks.length + 1}`,
      applyNo: approval.applyNo,
      step,
      startTime: at,
    })
    approval.assignees.push(step.userId)
    messages.post(
      step.userId,
      MessageKind.task,
      `${applicant}提交了${labelOf(approval)}，请审批`,
      subjectOf(approval),
      at,
    )
  }

  function markTaskMessagesAsRead(no: string) {
    for (const message of tables.messages)
      if (message.bizType === MessageKind.task && message.pushMsgExtAttr?.bizNo === no)
        message.msgReadStatus = ReadState.read
  }

  /** Stores a decision. Then opens the next task, or sends the applicant a message with the result. */
  function close(approval: ApprovalProcess, task: Task, decision: Omit<Decision, 'last'>) {
    const { passed, desc, at } = decision
    const last = approval.tasks.length === approval.route.length
    approval.adapter.onDecided(approval.applyNo, { ...decision, last })
    assign(task, { passed, desc, endTime: at })
    markTaskMessagesAsRead(approval.applyNo)
    if (passed && !last) return openNext(approval, at)
    const { applyBy } = approval.adapter.row(approval.applyNo)!
    const outcome = passed ? '已通过审批' : `被驳回${desc && `：${desc}`}`
    messages.post(
      applyBy,
      MessageKind.progress,
      `您的${labelOf(approval)}${outcome}`,
      subjectOf(approval),
      at,
    )
  }

  function cancel(no: string, at = clock.time()) {
    const approval = approvals.get(no)
    if (!approval) return
    const open = openTask(approval)
    approval.tasks = approval.tasks.filter((task) => task !== open)
    approval.cancelledAt = at
    markTaskMessagesAsRead(no)
  }

  function readersOf(no: string): string[] {
    const row = find(no)
    if (!row) return []
    return [
      row.applyBy,
      ...(approvals.get(no)?.assignees ?? []),
      ...(adapterOf(no)!.readers?.(no) ?? []),
      ...(approvals.get(no)?.resubmissions ?? []).flatMap(readersOf),
    ]
  }
  const mayRead = (user: Employee, no: string) => readersOf(no).includes(user.userId)

  function requireReadable(user: Employee, no: string) {
    if (!mayRead(user, no)) throw apiError('notFound')
  }

  function requireRejected(user: Employee, no: string, subType: Subject) {
    const { applyStatus } = orNotFound(findOwn(user, no, subType))
    if (!isRejected(applyStatus as LoanState)) throw new ApiError('该申请已重新提交，请在“我的申请”中查看')
  }

  return {
    register: (adapter) => void adapters.push(adapter),

    start(no, { route, at = clock.time() } = {}) {
      const adapter = adapterOf(no)!
      const director = org.staff(adapter.row(no)!.applyBy)?.director
      const defaultRoute: Step[] = director
        ? [{ name: '部门经理审批', userId: director.userId, executor: StepExecutor.superior }]
        : []
      const approval: ApprovalProcess = {
        adapter,
        applyNo: no,
        startTime: at,
        route: route ?? defaultRoute,
        tasks: [],
        assignees: [],
        resubmissions: [],
      }
      approvals.set(no, approval)
      const { lastApply } = adapter.row(no)!
      if (lastApply) {
        approvals.get(lastApply)!.resubmissions.push(no)
        adapter.onVoided?.(lastApply)
      }
      openNext(approval, at)
    },

    startApproved(no, tripNo) {
      const approvedWith = approvals.get(tripNo)!
      const { startTime, assignees } = approvedWith
      approvals.set(no, {
        adapter: adapterOf(no)!,
        applyNo: no,
        startTime,
        route: [],
        tasks: [],
        assignees: [...assignees],
        resubmissions: [],
        approvedWith,
      })
    },

    decide(user, body) {
      const no = body.text('applyNo')
      const taskId = body.text('taskId')
      const approval = approvals.get(no)
      const task = openTask(approval)
      if (!approval || task?.step.userId !== user.userId || (taskId && taskId !== task.taskId))
        throw apiError('noTask')
      const attitude = body.number('attitude')
      const desc = body.text('attitudeDesc', limits.opinion)
      if (attitude !== Attitude.reject && attitude !== Attitude.approve) throw apiError('badRequest')
      approval.adapter.checkDecision?.(no, body)
      close(approval, task, { passed: attitude === Attitude.approve, by: user, at: clock.time(), desc, body })
      return attitude === Attitude.approve
    },

    decideOpenTask(no, { passed = true, desc = passed ? '同意' : '', at }) {
      const approval = approvals.get(no)!
      const task = openTask(approval)!
      close(approval, task, { passed, by: org.staff(task.step.userId)!, at, desc })
    },

    cancel,
    withdraw(user, no, subType) {
      const row = findOwn(user, no, subType)
      if (!row) throw apiError('notFound')
      if (row.checkBy) throw apiError('alreadyDecided')
      if (!canWithdraw(row.applyStatus as LoanState)) throw apiError('wrongState')
      cancel(no)
      adapterOf(no)!.onVoided?.(no)
    },
    requireRejected,
    resubmittedNo(user, form, subType) {
      const rejectedNo = form.text('origApplyNo')
      if (!rejectedNo) return undefined
      requireRejected(user, rejectedNo, subType)
      return rejectedNo
    },

    readersOf,
    mayRead,
    requireReadable,

    history(no) {
      const approval = approvals.get(no)
      if (!approval) return []
      const applicant = assignee(approval.adapter.row(no)!.applyBy)
      const stepOfApplicant = (
        name: string,
        time: string,
        approveRet: StepResult,
      ): ApprovalHistoryRecord => ({
        name,
        ...applicant,
        approveRet,
        approveDesc: '',
        startTime: time,
        endTime: time,
        deleteReason: StepState.finished,
      })
      const decisions = (approval.approvedWith ?? approval).tasks.map(
        ({ step, startTime, endTime, passed, desc }): ApprovalHistoryRecord => ({
          name: step.name,
          ...assignee(step.userId),
          approveRet: endTime ? (passed ? StepResult.passed : StepResult.rejected) : StepResult.none,
          approveDesc: desc ?? '',
          startTime,
          endTime: endTime ?? '',
          deleteReason: endTime ? StepState.finished : StepState.waiting,
          nodeExecutorId: step.executor,
        }),
      )
      return [
        stepOfApplicant('申请', approval.startTime, StepResult.submitted),
        ...decisions,
        ...(approval.cancelledAt ? [stepOfApplicant('取消申请', approval.cancelledAt, StepResult.none)] : []),
      ].reverse()
    },

    tasks: (userId, state) =>
      [...approvals.values()].flatMap((approval) =>
        approval.tasks
          .filter((task) => task.step.userId === userId && Boolean(task.endTime) === (state === 'closed'))
          .map((task): AssignedTask => ({ approval, task })),
      ),
  }
}

/**
 * Returns the fields in which an application stores its latest decision. In `WorkflowAdapter.onDecided`, call
 * `assign(application, decisionFields(decision))`.
 */
export const decisionFields = ({ by, at, desc }: Decision) => ({
  checkBy: by.userId,
  checkTime: at,
  checkDesc: desc,
})
