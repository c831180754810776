/** `Type` with some of its optional fields required, for records in which they are always set. */
export type WithRequired<Type, Field extends keyof Type> = Type & Required<Pick<Type, Field>>
