type Part<Record> = Partial<Record> | false | '' | undefined

/**
 * Copies the fields of all `parts` into `record`, and returns `record`. Unlike with `Object.assign`, a wrong name or
 * value is a type error. Skips parts that are false, "" or undefined.
 */
export const assign = <Record extends object>(record: Record, ...parts: Part<NoInfer<Record>>[]): Record =>
  Object.assign(record, ...parts)
