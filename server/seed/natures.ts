// The natures of claims (报销性质). Users choose one of them in the claim form.
export const natures = [
  { natureId: 'n-1', natureName: '客户拜访' },
  { natureId: 'n-2', natureName: '内部会议' },
  { natureId: 'n-3', natureName: '项目实施' },
  { natureId: 'n-4', natureName: '培训学习' },
]
