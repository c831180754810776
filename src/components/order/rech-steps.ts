// The state of a change or refund of tickets, and its steps so far. `rech` is the server's word for both.
import { RechType } from '@/shared/codes/flights'
import type { RechStep } from '@/shared/records/flight'
import { rechStates } from '@/shared/states/flights'
import { tones } from '@/shared/tones'

/**
 * Returns the icon and the text at the top of a refund's page; `undefined` for states that this release doesn't know.
 */
export const refundHeader = (state: RechStep['rechState']) => rechStates[state]?.head

/** Returns the name of a step, such as 申请受理中; `""` for states that this release doesn't know. */
export const stepName = ({ rechType, rechState }: RechStep): string =>
  rechStates[rechState]?.step[rechType === RechType.change ? 'change' : 'refund'] ?? ''

/** Returns the colour of a step; green for states that this release doesn't know. */
export const stepColour = ({ rechState }: RechStep): string => rechStates[rechState]?.stepColour ?? tones.done
