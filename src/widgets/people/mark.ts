/** The picture at the end of a person's row, with its size and margin, as attributes of `list-person-item`. */
export interface Mark {
  selected?: string
  selectedsrcwidth?: number
  selectedsrcheight?: number
  srcmarginright?: number
}
