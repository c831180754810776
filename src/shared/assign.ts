type Part<Record> = Partial<Record> | false | '' | undefined

/** Writes fields into a record. Unlike `Object.assign` it knows their names and what they hold. */
export const assign = <Record extends object>(record: Record, ...parts: Part<NoInfer<Record>>[]): Record =>
  Object.assign(record, ...parts)
