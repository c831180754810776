/**
 * The check mark or warning at the end of a person's row, with its size and margin. The fields are attributes of the
 * widget `list-person-item`, which explains them.
 */
export interface Mark {
  selected?: string
  selectedsrcwidth?: number
  selectedsrcheight?: number
  srcmarginright?: number
}
