// Amounts in yuan. They are reckoned in whole cents, and written without trailing zeros: ￥407.5

type Amount = number | string | undefined

export const cents = (amount: Amount) => Math.round((Number(amount) || 0) * 100)

export const sum = (...amounts: Amount[]): number =>
  amounts.reduce<number>((total, amount) => total + cents(amount), 0) / 100

export const times = (price: Amount, count: number): number => Math.round(cents(price) * count) / 100
