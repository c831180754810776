/** The role of a state's colour. `src/shared/tones.ts` has the colours themselves. */
export type StateTone =
  'active' | 'changed' | 'danger' | 'done' | 'faint' | 'money' | 'over' | 'quiet' | 'stay'

/** The name of a state, and the role of the colour in which it is shown. */
export interface Status {
  readonly name: string
  readonly tone: StateTone
}
