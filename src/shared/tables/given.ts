/** A value in a page's address: it is written as text, and read as text. */
export type Given = string | number
