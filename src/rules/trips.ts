// What each state of a matter is, trips among them. The name and colour that its approver reads stand in the shared
// `getMatterStatus`.
import { ApplicationTab } from '../shared/codes/approvals'
import { MatterState } from '../shared/codes/trips'
import { looks, type Look } from './applications'

interface State {
  /** the tab of its applicant's matters; some stand under "all" only */
  tab?: ApplicationTab
  /** in the list of his trips, and at the head of a trip's page */
  look?: Look
}

/** A newer server may send others: who reads the table is ready to find nothing. */
export const matterStates: Record<MatterState, State> = {
  [MatterState.draft]: { tab: ApplicationTab.underWay },
  [MatterState.open]: { tab: ApplicationTab.underWay, look: looks.approval },
  [MatterState.cancelled]: {},
  [MatterState.sentBack]: { tab: ApplicationTab.sentBack, look: looks.refusal },
  [MatterState.passed]: { tab: ApplicationTab.done, look: looks.settled },
  [MatterState.voided]: { look: looks.refusal },
}

/** A trip can be taken back until somebody has decided. */
export const isOpenTrip = (state: MatterState | undefined, checkBy?: string): boolean =>
  state === MatterState.open && !checkBy
