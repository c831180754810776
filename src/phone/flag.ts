// Elements and widgets take a flag as an attribute too: bare it is on, and the text "false" is off.

export type Flag = boolean | '' | 'true' | 'false'

export const isOn = (flag: Flag | undefined): boolean => flag === '' || (!!flag && flag !== 'false')
