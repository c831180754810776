/** A record in which these fields are there: its server keeps it so, or a page has completed it. */
export type WithRequired<Told, Field extends keyof Told> = Told & Required<Pick<Told, Field>>
