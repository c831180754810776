// How changes and refunds of tickets stand, and the steps that they went through.
import { RechType } from '@/shared/codes/flights'
import type { RechStep } from '@/shared/records/flight'
import { rechStates } from '@/shared/states/flights'
import { tones } from '@/shared/tones'

export const refundLook = (state: RechStep['rechState']) => rechStates[state]?.head

export const stepName = ({ rechType, rechState }: RechStep): string =>
  rechStates[rechState]?.step[rechType === RechType.change ? 'change' : 'refund'] ?? ''

/** Green also for what this release doesn't know. */
export const stepColour = ({ rechState }: RechStep): string => rechStates[rechState]?.stepColour ?? tones.done
