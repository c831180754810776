/** The props of the widget `list-person-item` for the picture at the end of the row: a check mark or a warning. */
export interface Mark {
  selected?: string
  selectedsrcwidth?: number
  selectedsrcheight?: number
  srcmarginright?: number
}
