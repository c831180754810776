/** The possible reasons why an invoice wasn't found: the server doesn't say which one applies. */
export const notFoundHints = [
  '1.输入的发票信息有误',
  '2.当前开具的发票，最快第二天才可以查询并获取到',
  '3.由于开票方离线开发票，发票数据尚未上传至国税局',
  '4.国税发票平台无此发票',
  '5.发票的开票日期距今已超过一年。',
].join('\n')
