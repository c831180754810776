/** The picture at the end of a person's row. */
export interface Mark {
  selected?: string
  selectedsrcwidth?: number
  selectedsrcheight?: number
  srcmarginright?: number
}
