// Invoice titles: the companies to which the user's invoices are made out.
import type { TitleKind } from '../codes/titles'

export interface InvoiceTitle {
  infoId: string
  infoKind: TitleKind
  userId: string
  entName: string
  taxName?: string
  taxNo?: string
  taxAddr?: string
  taxTel?: string
  taxBankName?: string
  taxAccountNo?: string
  entLogo: string
  qrCode: string
  taxRemarks?: string
}

/** The invoice title of the user's own company. */
export interface CompanyCard {
  taxName: string
  taxNo: string
  taxBankName: string
  taxAccountNo: string
  taxAddr: string
  taxTel: string
  /** path and query string of the company's logo on the API server */
  iconPath: string
}
