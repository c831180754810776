// A line of a price list, as booking pages hand it to their price details.
export interface PriceLine {
  label: string
  /** such as "￥800 X 2" */
  des?: string
  /** the amount with its "￥" */
  count?: string
}
