// Boolean props whose value may be a text: `disabled="false"` in a template passes the text "false".

/** The value of a boolean prop. `disabled` without a value passes "", which means true. */
export type Booleanish = boolean | '' | 'true' | 'false'

/** Converts the value of a boolean prop to a boolean. "false" and undefined become false, "" becomes true. */
export const isOn = (flag: Booleanish | undefined): boolean => flag === '' || (!!flag && flag !== 'false')
