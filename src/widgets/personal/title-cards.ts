import type { CompanyCard, InvoiceTitle } from '#domain/records/title'

/** The fields of an invoice title below the company's name, from top to bottom. `line` is the picture below a field. */
export const taxRows = [
  { field: 'taxNo', label: '纳税人识别号', line: 'assets:no_line.png' },
  { field: 'taxBankName', label: '开户行名称', line: 'assets:bank_line.png' },
  { field: 'taxAccountNo', label: '开户银行账号', line: 'assets:b_no_line.png' },
  { field: 'taxAddr', label: '税务登记地址', line: 'assets:addr_line.png' },
  { field: 'taxTel', label: '税务登记电话', line: 'assets:phone_line.png' },
] as const satisfies { field: keyof CompanyCard & keyof InvoiceTitle; label: string; line: string }[]

/** An invoice title as a card of the widget `title-slider`. */
export interface TitleCard {
  entName: string
  /** the other fields, in the order of `taxRows`; `name` is the field's value, "" if it is missing */
  items: { label: string; name: string; line: string }[]
  data: InvoiceTitle
}

export const titleCard = (data: InvoiceTitle): TitleCard => ({
  entName: data.entName,
  items: taxRows.map(({ field, label, line }) => ({ label, name: data[field] ?? '', line })),
  data,
})
