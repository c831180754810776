// Limits that the client and the sample server both enforce.

/** The limits for amounts of money, in yuan. */
export const maxMoney = {
  /** for loans, matters and quotas */
  requested: 9_999_999_999.99,
  mealStandard: 999_999.99,
  /** for consumption records and payments */
  spent: 999_999_999,
}

/**
 * How many pictures a consumption record can have, and how many can be uploaded at once. A claim can have more, because
 * users can also add stored pictures to it.
 */
export const maxPictures = 20
/** how many contacts one request can add */
export const maxContacts = 200
/** the longest stay for which hotel rooms can be searched, in nights */
export const maxNights = 90
/** how many rooms one hotel order can have */
export const maxRooms = 9

/** A text field: its name on the screen, and its maximum length in characters. */
export interface TextLimit {
  name: string
  max: number
}
const text = (name: string, max: number): TextLimit => ({ name, max })

/** Text fields with a maximum length. `record` is for consumption records, `title` for invoice titles. */
export const limits = {
  purpose: text('申请事由', 80),
  remarks: text('备注', 200),
  opinion: text('审批意见', 200),
  /** Names in passports can be long. */
  personName: text('姓名', 200),
  certificateId: text('证件号码', 50),
  jobTitle: text('职位名称', 100),
  changeReason: text('改签事由', 200),
  overReason: text('超标原因', 200),
  customer: text('招待客户', 200),
  quotaRemark: text('备注', 40),
  invoiceCode: text('发票代码', 20),
  loan: { startCity: text('出发地', 200), destCity: text('目的地', 200) },
  record: {
    startPoint: text('出发地', 20),
    endPoint: text('目的地', 20),
    travelCity: text('酒店城市', 20),
    wentPlace: text('办事单位', 20),
    hotelName: text('酒店名称', 50),
    merchantName: text('商户名', 25),
    purpose: text('事由', 200),
    remarks: text('备注', 200),
  },
  title: {
    entName: text('公司名称', 40),
    taxNo: text('公司税号', 40),
    taxAddr: text('注册地址', 80),
    taxBankName: text('开户银行', 100),
    taxAccountNo: text('银行账号', 30),
  },
} as const
