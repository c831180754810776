// The texts, icons and colours for the state and the steps of a change or refund of tickets. `rech` is the server's
// word for both.
import { RechType } from '@/shared/codes/flights'
import type { RechStep } from '@/shared/records/flight'
import { rechStates } from '@/shared/states/flights'
import { tones } from '@/shared/tones'

/**
 * Returns the icon (`sign`) and the text (`name`) at the top of a refund's page. `undefined` for a state that this
 * release doesn't know.
 */
export const refundHeader = (state: RechStep['rechState']) => rechStates[state]?.head

/** Returns the name of a step in a ticket's history: 申请受理中. `""` for a state that this release doesn't know. */
export const stepName = ({ rechType, rechState }: RechStep): string =>
  rechStates[rechState]?.step[rechType === RechType.change ? 'change' : 'refund'] ?? ''

/** Returns the colour of a step in a ticket's history; green for a state that this release doesn't know. */
export const stepColour = ({ rechState }: RechStep): string => rechStates[rechState]?.stepColour ?? tones.done
