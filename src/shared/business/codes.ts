// The names of codes: the server's tables, kept in storage for every page, and a few fixed ones.
import type { Api } from '../api'
import { lookUp } from '../codes/code'
import { CabinType } from '../codes/flights'
import { StayPayment } from '../codes/hotels'
import { CostKind } from '../codes/lines'
import { IdentityType } from '../codes/people'
import { isSuccess, outcomeOf, type Outcome } from '../outcomes'
import type { Utils } from '../utils'

const fixed = {
  cabin: {
    [CabinType.economy]: '经济舱',
    [CabinType.first]: '头等舱',
    [CabinType.business]: '商务舱',
  },
  certificate: {
    [IdentityType.card]: '身份证',
    [IdentityType.passport]: '护照',
    [IdentityType.hongKongMacau]: '港澳居民往来大陆通行证',
    [IdentityType.taiwan]: '台胞证',
  },
  image: {
    '1': '餐厅',
    '2': '休闲',
    '3': '会议室',
    '5': '外观 ',
    '6': '大堂/接待台',
    '8': '客房',
    '10': '其他',
    '11': '公共区域',
    '12': '周边景点',
  },
} satisfies Record<string, Record<string, string>>

const nameIn = (
  table: Readonly<Partial<Record<string, string>>> | undefined,
  code: unknown,
): string | undefined => table && lookUp(table, String(code))

export const createCodes = (api: Api, utils: Utils) => ({
  /**
   * Renews the stored tables. A company may have no kinds of cost; where they can't be had, their names stay as they were,
   * and keep nothing else from being chosen. "unknown" where something is worth asking for again.
   */
  async codeAll(ask = api.request): Promise<Outcome> {
    const [all, items] = await Promise.all([ask('codeQueryAll'), ask('reimItem')])
    if (!all.data) return outcomeOf(all)
    const names = isSuccess(items)
      ? Object.fromEntries((items.data ?? []).map(({ code, name }) => [code, name]))
      : (await utils.read('code'))?.REIM_ITEM
    await utils.write('code', { ...all.data, REIM_ITEM: names })
    return outcomeOf(items) === 'unknown' ? 'unknown' : 'data'
  },
  getCodeName: nameIn,
  /** The expense item of an invoice by its goods: the first line that is lodging or a meal decides. */
  getReimItemType(goods: { name?: string }[]): CostKind | '' {
    for (const { name } of goods) {
      if (!name) continue
      if (name.includes('住宿')) return CostKind.stay
      if (/餐饮|招待|餐费/.test(name)) return CostKind.meal
    }
    return ''
  },
  getCabinType: (code: unknown) => (typeof code === 'string' && nameIn(fixed.cabin, code)) || '',
  getCertificateName: (code: unknown) => nameIn(fixed.certificate, code) ?? '',
  getImageName: (code: unknown) => nameIn(fixed.image, code),
  getPayType: () => [
    { code: StayPayment.atHotel, name: '到店付' },
    { code: StayPayment.ahead, name: '预付' },
  ],
})
