import { TravellerType } from '#domain/codes/flights'
import { IdentityType } from '#domain/codes/people'
import { TitleKind } from '#domain/codes/titles'
import { firstLetter } from '../contacts'
import type { World } from '../world'

/** The people for whom u-1001 has booked before. */
const colleagues = [1, 2, 6, 7, 11, 16, 17, 19].map((n) => `u-${1000 + n}`)

const surnames = '安白蔡陈程崔戴邓丁杜范方冯傅高郭韩何胡黄贾江姜孔李林刘卢罗马毛倪潘彭钱秦任沈宋孙唐王徐杨张'
const givenNames = ['雨桐', '子涵', '文静', '思远', '佳宁', '欣悦', '雅琴']

/**
 * Adds the sample passengers, contacts and invoice titles of u-1001. Also adds the employees for whom each user has
 * booked before (frequent travellers); u-1009 has none. Call it after `seedPeople`.
 */
export function seedTravellers({ tables, org }: World): void {
  for (const { userId } of tables.staff) if (userId !== 'u-1009') tables.frequent.set(userId, [userId])
  tables.frequent.set('u-1001', colleagues)

  const ownerId = 'u-1001'
  const { idCard, mobile } = org.staff('u-1002')!
  tables.travellers.push(
    {
      ownerId,
      name: '李四',
      type: TravellerType.adult,
      identityType: IdentityType.card,
      identityNo: idCard,
      phone: mobile,
    },
    {
      ownerId,
      name: '张童童',
      type: TravellerType.child,
      identityType: IdentityType.card,
      identityNo: '999999201805010010',
      phone: '13800001001',
    },
  )

  for (const [index, surname] of [...surnames].entries())
    tables.contacts.push({
      contactId: `CT${1001 + index}`,
      userId: 'u-1001',
      contactName: surname + givenNames[index % givenNames.length],
      contactMobile: String(13_800_003_001 + index),
      firstLetter: firstLetter(surname),
    })

  const companies = [
    '示例科技有限公司',
    '样板咨询有限公司',
    '样板会展有限公司',
    '样板传媒有限公司',
    '样板物流有限公司',
  ]
  for (const [index, entName] of companies.entries())
    tables.titles.push({
      infoId: `IT${1001 + index}`,
      infoKind: index ? TitleKind.own : TitleKind.company,
      userId: 'u-1001',
      entName,
      taxName: entName,
      taxNo: `91999999MA000${1001 + index}X`,
      taxAddr: `北京市朝阳区示例路${index + 1}号`,
      taxTel: `010-0000${1001 + index}`,
      taxBankName: '示例银行北京分行营业部',
      taxAccountNo: `62000000000${10_001 + index}`,
      entLogo: '',
      qrCode: '',
      taxRemarks: '',
    })
}
