// The texts, icons and colours for the state and the steps of a change or refund of tickets (`rech` in the API).
import { RechType } from '#domain/codes/flights'
import type { RechStep } from '#domain/records/flight'
import { rechStates } from '#domain/states/flights'
import { tones } from '@/shared/tones'

/** Returns the icon and the title at the top of a refund's page; undefined for a state unknown to this release. */
export const refundHeader = (state: RechStep['rechState']) => rechStates[state]?.head

/** Returns the name of a step in a ticket's history, such as 申请受理中; "" for a state unknown to this release. */
export const stepName = ({ rechType, rechState }: RechStep): string =>
  rechStates[rechState]?.step[rechType === RechType.change ? 'change' : 'refund'] ?? ''

/** Returns the colour of a step in a ticket's history; green for a state unknown to this release. */
export const stepColour = ({ rechState }: RechStep): string =>
  tones[rechStates[rechState]?.stepTone ?? 'done']
