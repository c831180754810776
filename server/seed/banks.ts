// Branches of two invented banks, with their clearing numbers.
export const bankBranches = ['示例银行', '样板银行']
  .flatMap((bank) =>
    ['北京', '上海', '广州', '深圳', '杭州', '成都'].map((city) => `${bank}${city}分行营业部`),
  )
  .map((openBankName, index) => ({ cnapsNo: String(900_000_000_001 + index), openBankName }))
