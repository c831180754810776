/** Stands for no keyword of a hotel search wherever one is shown or kept. */
export const noKeyword = '关键字/酒店/地址'

export const keywordOf = (text: string | undefined): string => (text === noKeyword ? '' : (text ?? ''))
