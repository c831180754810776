// Elements and widgets take a flag as an attribute too: bare it is on, and the text "false" is off.

export type Booleanish = boolean | '' | 'true' | 'false'

export const isOn = (flag: Booleanish | undefined): boolean => flag === '' || (!!flag && flag !== 'false')
