// The names of codes. Most are in the company's code tables, which the phone stores for all pages. A few are fixed.
import { lookUp } from '#domain/codes/code'
import { CabinType } from '#domain/codes/flights'
import { StayPayment } from '#domain/codes/hotels'
import { CostKind } from '#domain/codes/lines'
import { IdentityType } from '#domain/codes/people'
import type { Api } from '../api'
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

/** Creates the functions of `business` for codes. */
export const createCodes = (api: Api, utils: Utils) => ({
  /**
   * Loads the company's code tables and stores them under the key `code`. After each call, post on the channel
   * `userStored`, so that open pages read the new tables.
   *
   * Resolves to the outcome. If the outcome is "unknown", retry with `codeAll(api.requestSilently)`, which shows no
   * error message.
   */
  async codeAll(request = api.request): Promise<Outcome> {
    const [all, items] = await Promise.all([request('codeQueryAll'), request('reimItem')])
    if (!all.data) return outcomeOf(all)
    // If the request for the cost kinds fails, keep the stored cost kinds.
    const names = isSuccess(items)
      ? Object.fromEntries((items.data ?? []).map(({ code, name }) => [code, name]))
      : (await utils.read('code'))?.REIM_ITEM
    await utils.write('code', { ...all.data, REIM_ITEM: names })
    return outcomeOf(items) === 'unknown' ? 'unknown' : 'data'
  },
  /** Returns the name of `code` in a code table. Undefined if `table` is undefined or doesn't have the code. */
  getCodeName: nameIn,
  /**
   * Returns the cost kind for an invoice, by the names of its `goods`: `CostKind.stay` for 住宿, `CostKind.meal` for
   * 餐饮. The first name that contains such a word decides. Returns "" if no name contains one.
   */
  getReimItemType(goods: { name?: string }[]): CostKind | '' {
    for (const { name } of goods) {
      if (!name) continue
      if (name.includes('住宿')) return CostKind.stay
      if (/餐饮|招待|餐费/.test(name)) return CostKind.meal
    }
    return ''
  },
  /** Returns the name of a cabin class, such as 经济舱; "" for an unknown code. */
  getCabinType: (code: unknown) => (typeof code === 'string' && nameIn(fixed.cabin, code)) || '',
  /** Returns the name of a type of identity document, such as 护照; "" for an unknown code. */
  getCertificateName: (code: unknown) => nameIn(fixed.certificate, code) ?? '',
  /**
   * Returns the heading for a group of hotel pictures, such as 客房. `code` is the `type` of the pictures. Undefined
   * for an unknown type.
   */
  getImageName: (code: unknown) => nameIn(fixed.image, code),
  /** Returns the codes and names of the two ways to pay for a room: 到店付 and 预付. */
  getPayType: () => [
    { code: StayPayment.atHotel, name: '到店付' },
    { code: StayPayment.prepaid, name: '预付' },
  ],
})
