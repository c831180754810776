// One road for every kind of application: submission, the approvers' tasks one after the other, a decision, its history.
// A kind tells how its rows look and what a decision does to them; the road itself keeps only who decided what and when.
import { limits } from '../../src/rules/limits'
import { assign } from '../../src/shared/assign'
import {
  Attitude,
  StepExecutor,
  StepResult,
  StepState,
  type ApplyType,
  type FlightTask,
} from '../../src/shared/codes/approvals'
import type { FlightOrderState, RechState } from '../../src/shared/codes/flights'
import type { HotelOrderState } from '../../src/shared/codes/hotels'
import type { LoanState } from '../../src/shared/codes/loans'
import { MessageKind, ReadState, type Subject } from '../../src/shared/codes/messages'
import type { QuotaState } from '../../src/shared/codes/quotas'
import type { ApprovalHistoryRecord } from '../../src/shared/records/shared'
import { isOpen, isSentBack } from '../../src/shared/states/applications'
import type { Clock } from '../clock'
import type { FieldsWith } from '../fields'
import type { Messages } from '../messages'
import type { Body } from '../operations'
import type { Org } from '../org'
import { ApiError, apiError } from '../responses'
import type { Employee, Tables } from '../tables'

/** An application as the workflow sees it: read from the kind's own row at every question, never copied. */
export interface Submitted {
  applyBy: string
  /** a code of its own kind; claims and matters have theirs in common with loans */
  applyStatus: LoanState | QuotaState | FlightOrderState | RechState | HotelOrderState
  /** who decided last */
  checkBy?: string
  /** the rejected application that this one submits anew */
  lastApply?: string
  /** the code of its type, as of a loan's use */
  applyUse?: string
  payAmount?: number
  totalAmount?: number
  /** what its loans take of a claim */
  repayAmount?: number
  summary?: string
  /** since when the time for a decision runs */
  createAt?: string
  /** its name in messages, where it differs from the kind's */
  label?: string
}

export interface Decision {
  passed: boolean
  /** no step follows */
  last: boolean
  by: Employee
  at: string
  desc: string
  /** what the approver sent */
  body?: Body<'workflowApproval'>
}

export interface WorkflowAdapter {
  applyType: ApplyType
  extAttr?: FlightTask
  /** of its messages; the client chooses the page by it */
  subType: Subject
  /** 借款申请 */
  label: string
  /** how long an approver has */
  windowMinutes?: number
  row(no: string): Submitted | undefined
  /** people beside applicant and approvers who may read it */
  readers?(no: string): string[]
  /** refuses a decision before anything happens */
  check?(no: string, body: Body<'workflowApproval'>): void
  decided(no: string, decision: Decision): void
  /** The application is void: its applicant took it back, or submitted it anew after a rejection. */
  voided?(no: string): void
}

export interface Step {
  name: string
  userId: string
  executor?: StepExecutor
}

export interface Task {
  taskId: string
  applyNo: string
  step: Step
  startTime: string
  endTime?: string
  passed?: boolean
  desc?: string
}

/** An application on its road. */
export interface ApprovalProcess {
  kind: WorkflowAdapter
  applyNo: string
  startTime: string
  route: Step[]
  tasks: Task[]
  /** everybody who has had a task of it, also one that ended with a withdrawal */
  holders: string[]
  /** the applications that submit it anew */
  successors: string[]
  cancelled?: string
  /** the one whose approval holds for it too */
  approvedWith?: ApprovalProcess
}

export interface Flow {
  register(kind: WorkflowAdapter): void
  /** Without a route the applicant's director decides; an empty route leaves nothing to decide. `at` is for the seed. */
  start(no: string, options?: { route?: Step[]; at?: string }): void
  /** Begins what came to be with the approval of another application: it has the steps and the approvers of that one. */
  startWith(no: string, approved: string): void
  /** What an approver answers: `applyNo`, `taskId` (may be empty), `attitude` 1 or 0, `attitudeDesc`. */
  decide(user: Employee, body: Body<'workflowApproval'>): boolean
  /** Decides the open step as its holder would; for the seed. */
  decideOpenTask(no: string, decision: { passed?: boolean; desc?: string; at: string }): void
  /** The applicant takes one of that kind back, which he may until somebody has decided. */
  withdraw(user: Employee, no: string, subType: Subject): void
  /** Ends an application's road without any check. */
  cancel(no: string, at?: string): void
  /** Refuses unless this is the person's own rejected application of that kind, to be submitted anew. */
  requireRejected(user: Employee, no: string, subType: Subject): void
  /** The rejected application that a form submits anew, refused as above; undefined for a first one. */
  resubmittedNo(user: Employee, form: FieldsWith<'origApplyNo'>, subType: Subject): string | undefined
  /** everybody who may read an application; nobody for an unknown number */
  readersOf(no: string): string[]
  mayRead(user: Employee, no: string): boolean
  /** Refuses who may not read it, in the words for an unknown number. */
  requireReadable(user: Employee, no: string): void
  /** Newest first, the submission last; empty before it. */
  history(no: string): ApprovalHistoryRecord[]
  /** a person's tasks, open or closed */
  tasks(userId: string, state: 'open' | 'closed'): { run: ApprovalProcess; task: Task }[]
}

export function createFlow(clock: Clock, tables: Tables, org: Org, messages: Messages): Flow {
  const kinds: WorkflowAdapter[] = []
  const runs = new Map<string, ApprovalProcess>()

  const kindOf = (no: string) => runs.get(no)?.kind ?? kinds.find((kind) => kind.row(no))
  const find = (no: string) => kindOf(no)?.row(no)
  /** Somebody's own application, if it is of that kind. */
  function ownOf(user: Employee, no: string, subType: Subject) {
    const row = find(no)
    return row?.applyBy === user.userId && kindOf(no)!.subType === subType ? row : undefined
  }
  const openTask = (run?: ApprovalProcess) => run?.tasks.find((task) => !task.endTime)
  const labelOf = ({ kind, applyNo }: ApprovalProcess) => kind.row(applyNo)?.label ?? kind.label
  const subjectOf = ({ kind, applyNo }: ApprovalProcess) => ({ subType: kind.subType, bizNo: applyNo })

  const assignee = (userId: string) => ({
    assigneeName: org.userName(userId),
    assigneeAdminLvlName: org.staff(userId)?.orgAdminLvl?.adminLvlName,
  })

  function openNext(run: ApprovalProcess, at: string) {
    const step = run.route[run.tasks.length]
    if (!step) return
    const applicant = org.userName(run.kind.row(run.applyNo)!.applyBy)
    run.tasks.push({
      taskId: `K${run.applyNo}-${run.tasks.length + 1}`,
      applyNo: run.applyNo,
      step,
      startTime: at,
    })
    run.holders.push(step.userId)
    messages.post(
      step.userId,
      MessageKind.task,
      `${applicant}提交了${labelOf(run)}，请审批`,
      subjectOf(run),
      at,
    )
  }

  /** Nobody is asked for a decision on it any more. */
  function markAsRead(no: string) {
    for (const message of tables.messages)
      if (message.bizType === MessageKind.task && message.pushMsgExtAttr?.bizNo === no)
        message.msgReadStatus = ReadState.read
  }

  function close(run: ApprovalProcess, task: Task, decision: Omit<Decision, 'last'>) {
    const { passed, desc, at } = decision
    const last = run.tasks.length === run.route.length
    run.kind.decided(run.applyNo, { ...decision, last })
    assign(task, { passed, desc, endTime: at })
    markAsRead(run.applyNo)
    if (passed && !last) return openNext(run, at)
    const { applyBy } = run.kind.row(run.applyNo)!
    const outcome = passed ? '已通过审批' : `被驳回${desc && `：${desc}`}`
    messages.post(applyBy, MessageKind.progress, `您的${labelOf(run)}${outcome}`, subjectOf(run), at)
  }

  function cancel(no: string, at = clock.time()) {
    const run = runs.get(no)
    if (!run) return
    const open = openTask(run)
    run.tasks = run.tasks.filter((task) => task !== open)
    run.cancelled = at
    markAsRead(no)
  }

  /** The applicant, who had a task of it, the kind's own readers, and who may read the one that submits it anew. */
  function readersOf(no: string): string[] {
    const row = find(no)
    if (!row) return []
    return [
      row.applyBy,
      ...(runs.get(no)?.holders ?? []),
      ...(kindOf(no)!.readers?.(no) ?? []),
      ...(runs.get(no)?.successors ?? []).flatMap(readersOf),
    ]
  }
  const mayRead = (user: Employee, no: string) => readersOf(no).includes(user.userId)

  function requireReadable(user: Employee, no: string) {
    if (!mayRead(user, no)) throw apiError('notFound')
  }

  function requireRejected(user: Employee, no: string, subType: Subject) {
    const row = ownOf(user, no, subType)
    if (!row || !isSentBack(row.applyStatus as LoanState)) throw apiError('wrongState')
  }

  return {
    register: (kind) => void kinds.push(kind),

    start(no, { route, at = clock.time() } = {}) {
      const kind = kindOf(no)!
      const director = org.staff(kind.row(no)!.applyBy)?.director
      const usual: Step[] = director
        ? [{ name: '部门经理审批', userId: director.userId, executor: StepExecutor.superior }]
        : []
      const run: ApprovalProcess = {
        kind,
        applyNo: no,
        startTime: at,
        route: route ?? usual,
        tasks: [],
        holders: [],
        successors: [],
      }
      runs.set(no, run)
      const { lastApply } = kind.row(no)!
      if (lastApply) {
        runs.get(lastApply)!.successors.push(no)
        kind.voided?.(lastApply)
      }
      openNext(run, at)
    },

    startWith(no, approved) {
      const approvedWith = runs.get(approved)!
      const { startTime, holders } = approvedWith
      const own = { kind: kindOf(no)!, applyNo: no, route: [], tasks: [], successors: [] }
      runs.set(no, { ...own, startTime, holders: [...holders], approvedWith })
    },

    decide(user, body) {
      const no = body.text('applyNo')
      const taskId = body.text('taskId')
      const run = runs.get(no)
      const task = openTask(run)
      if (!run || task?.step.userId !== user.userId || (taskId && taskId !== task.taskId))
        throw new ApiError('该审批任务不存在或已处理')
      const attitude = body.number('attitude')
      const desc = body.text('attitudeDesc', limits.opinion)
      if (attitude !== Attitude.reject && attitude !== Attitude.approve) throw apiError('badRequest')
      run.kind.check?.(no, body)
      close(run, task, { passed: attitude === Attitude.approve, by: user, at: clock.time(), desc, body })
      return attitude === Attitude.approve
    },

    decideOpenTask(no, { passed = true, desc = passed ? '同意' : '', at }) {
      const run = runs.get(no)!
      const task = openTask(run)!
      close(run, task, { passed, by: org.staff(task.step.userId)!, at, desc })
    },

    cancel,
    withdraw(user, no, subType) {
      const row = ownOf(user, no, subType)
      if (!row) throw apiError('notFound')
      if (row.checkBy) throw apiError('alreadyDecided')
      if (!isOpen(row.applyStatus as LoanState)) throw apiError('wrongState')
      cancel(no)
      kindOf(no)!.voided?.(no)
    },
    requireRejected,
    resubmittedNo(user, form, subType) {
      const earlier = form.text('origApplyNo')
      if (!earlier) return undefined
      requireRejected(user, earlier, subType)
      return earlier
    },

    readersOf,
    mayRead,
    requireReadable,

    history(no) {
      const run = runs.get(no)
      if (!run) return []
      const applicant = assignee(run.kind.row(no)!.applyBy)
      const simple = (name: string, time: string, approveRet: StepResult): ApprovalHistoryRecord => ({
        name,
        ...applicant,
        approveRet,
        approveDesc: '',
        startTime: time,
        endTime: time,
        deleteReason: StepState.finished,
      })
      const decisions = (run.approvedWith ?? run).tasks.map(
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
        simple('申请', run.startTime, StepResult.submitted),
        ...decisions,
        ...(run.cancelled ? [simple('取消申请', run.cancelled, StepResult.none)] : []),
      ].reverse()
    },

    tasks: (userId, state) =>
      [...runs.values()].flatMap((run) =>
        run.tasks
          .filter((task) => task.step.userId === userId && Boolean(task.endTime) === (state === 'closed'))
          .map((task) => ({ run, task })),
      ),
  }
}

/** What a decision leaves on the application itself. */
export const decisionFields = ({ by, at, desc }: Decision) => ({
  checkBy: by.userId,
  checkTime: at,
  checkDesc: desc,
})
