// Elements and widgets take a flag as an attribute too: bare it is on, and the text "false" is off.

export type Flag = boolean | string

export const isOn = (flag: unknown): boolean => flag === '' || (Boolean(flag) && flag !== 'false')
