// Boolean props of elements and widgets, which templates may also write as attributes.

/** `""` is an attribute without a value, which means true. */
export type Booleanish = boolean | '' | 'true' | 'false'

/** Converts the value of a boolean prop to a boolean. "false" and undefined become false, "" becomes true. */
export const isOn = (flag: Booleanish | undefined): boolean => flag === '' || (!!flag && flag !== 'false')
