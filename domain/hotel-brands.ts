interface HotelBrand {
  Name: string
  GroupId: string
  BrandId: string[]
}

interface HotelBrandClass {
  Type: string
  List: HotelBrand[]
}

/** The brands of each class, as "name:group id:brand id". Some brands have only a name. */
const table: Record<string, string> = {
  热门: '如家:23:32 汉庭:34:56 7天:10167:53 速8:10188:41 锦江之星:10178:34 格林豪泰:28:44 布丁:10196:111 锦江:7:7',
  经济: '瓢HOME 如家:23:32 汉庭:34:56 7天:10167:53 速8:10188:41 锦江之星:10178:34 格林豪泰:28:44 布丁:10196:111 锦江:7:7 莫泰:23:35 尚客优:10185:84 易佰连锁 锐思特:152:342 驿捷:10244:39547 欣燕都:19:33 格林联盟:28:39408 怡莱（华住）:34:412',
  舒适: '维也纳:39:97 宜必思:34:312 智选假日:1:330 锦江之星品尚:10178:39421 全季:34:29323 时光漫步:10206:39494',
  高端: '锦江:7:7 戴斯:30:47 华美达:36:40 假日:1:29154 首旅建国 金陵连锁:27:39',
  豪华: '喜来登:3:313 皇冠假日:1:316 开元:26:37 洲际:1:15 希尔顿:5:14',
}

/**
 * Returns the hotel brands, grouped by class (`Type`), such as 经济. Hotel searches can be filtered by the ids of a
 * brand. For a brand without ids, `GroupId` is "" and `BrandId` is `[]`.
 */
export const getBrandIds = (): HotelBrandClass[] =>
  Object.entries(table).map(([Type, entries]) => ({
    Type,
    List: entries.split(' ').map((entry) => {
      const [Name = '', GroupId = '', brand] = entry.split(':')
      return { Name, GroupId, BrandId: brand ? [brand] : [] }
    }),
  }))
