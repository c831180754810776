// The sample server's cities, with their codes, positions and groups.
import { lookUp } from '#domain/codes/code'
import type { HotCityCode } from '#domain/rules/cities'
import { places } from '#domain/rules/places'

// All cities, in the order in which all lists show them. Each line of the table has a letter and its cities.
// 北京110100:PEK is a city's name, its area code and, if it has an airport, its flight code.
const table = `
A 鞍山210300 安庆340800
B 北京110100:PEK 保定130600 包头150200:BAV 蚌埠340300 宝鸡610300 北海450500:BHY
C 重庆500100:CKG 成都510100:CTU 长沙430100:CSX 长春220100:CGQ 常州320400:CZX 常德430700 沧州130900 承德130800
D 大连210200:DLC 大庆230600 大同140200 东莞441900 德阳510600
E 鄂尔多斯150600
F 福州350100:FOC 佛山440600 抚顺210400
G 广州440100:CAN 贵阳520100:KWE 桂林450300:KWL 赣州360700
H 杭州330100:HGH 哈尔滨230100:HRB 海口460100:HAK 合肥340100:HFE 呼和浩特150100:HET 惠州441300 湖州330500 淮安320800 邯郸130400 衡阳430400 黄山341000
J 济南370100:TNA 嘉兴330400 金华330700 江门440700 九江360400 吉林220200 济宁370800 景德镇360200
K 昆明530100:KMG 开封410200
L 兰州620100:LHW 拉萨540100:LXA 丽江530700:LJG 洛阳410300 柳州450200 连云港320700 廊坊131000 临沂371300 泸州510500 乐山511100
M 绵阳510700 茂名440900 牡丹江231000
N 南京320100:NKG 宁波330200:NGB 南昌360100:KHN 南宁450100:NNG 南通320600 南充511300
P 莆田350300 平顶山410400
Q 青岛370200:TAO 泉州350500 秦皇岛130300 齐齐哈尔230200 衢州330800 曲靖530300
R 日照371100
S 上海310100:SHA 深圳440300:SZX 沈阳210100:SHE 三亚460200:SYX 石家庄130100:SJW 苏州320500 绍兴330600 汕头440500 十堰420300 三明350400
T 天津120100:TSN 太原140100:TYN 唐山130200 台州331000 泰州321200 天水620500
W 武汉420100:WUH 温州330300:WNZ 乌鲁木齐650100:URC 无锡320200 芜湖340200 潍坊370700 威海371000
X 西安610100:XIY 厦门350200:XMN 西宁630100:XNN 徐州320300 湘潭430300 襄阳420600 咸阳610400 邢台130500
Y 银川640100:INC 烟台370600 扬州321000 宜昌420500 盐城320900 岳阳430600 宜宾511500 延安610600
Z 郑州410100:CGO 珠海440400:ZUH 中山442000 镇江321100 株洲430200 淄博370300 湛江440800 肇庆441200 漳州350600 舟山330900 张家口130700 张家界430800 自贡510300 遵义520300
`

/** The hotel codes of large cities. The hotel code of any other city is the first four digits of its area code. */
const hotelCodes: Record<string, string> = {
  北京: '0101',
  上海: '0201',
  广州: '2001',
  深圳: '2003',
  武汉: '1801',
  天津: '0301',
  西安: '2701',
  南京: '1101',
  杭州: '1201',
  成都: '2301',
  重庆: '0401',
  哈尔滨: '2399',
}

export interface City {
  /** the name without 市: 北京 */
  name: string
  /** the first letter of the name in pinyin: "B" */
  letter: string
  /** the official code of the city's area: "110100" */
  areaCode: string
  /** the city's code for flights: "PEK"; "" for a city without an airport */
  flightCode: string
  /** the city's code for hotels: "0101" */
  hotelCode: string
}

export const cities: City[] = table
  .trim()
  .split('\n')
  .flatMap((line) => {
    const [letter = '', ...entries] = line.split(' ')
    return entries.map((entry) => {
      const [, name = '', areaCode = '', flightCode = ''] = /^(\D+)(\d{6})(?::(\w{3}))?$/.exec(entry)!
      return { name, letter, areaCode, flightCode, hotelCode: hotelCodes[name] ?? areaCode.slice(0, 4) }
    })
  })

/** Returns a city by its hotel code or area code, undefined for an unknown one. */
export const cityOf = (code: string): City | undefined =>
  cities.find((city) => city.hotelCode === code || city.areaCode === code)

export interface Position {
  latitude: number
  longitude: number
}

const centres = new Map(places.map(({ city, lat, lon }) => [city, { latitude: lat, longitude: lon }]))
/** Returns the position of a city's centre. */
export const centreOf = ({ name }: City): Position => centres.get(`${name}市`)!

/** Returns the distance in metres between two positions. The result is accurate only for short distances. */
export function distance(a: Position, b: Position): number {
  const degree = 111_195
  const north = (a.latitude - b.latitude) * degree
  const east = (a.longitude - b.longitude) * degree * Math.cos((a.latitude * Math.PI) / 180)
  return Math.hypot(north, east)
}

export const cityGroups = ['一线城市', '新一线城市', '其他城市'] as const
type CityGroup = (typeof cityGroups)[number]

/** the groups of the large cities, by the city's hotel code: "0101" is 北京 */
const groups: Record<HotCityCode, CityGroup> = {
  '0101': '一线城市',
  '0201': '一线城市',
  '2001': '一线城市',
  '2003': '一线城市',
  '1801': '新一线城市',
  '0301': '新一线城市',
  '2701': '新一线城市',
  '1101': '新一线城市',
  '1201': '新一线城市',
  '2301': '新一线城市',
  '0401': '新一线城市',
}

/**
 * Returns the group of a city: 一线城市, 新一线城市, or 其他城市 for small and unknown cities. Each group has its own
 * maximum price of a hotel night.
 */
export const groupOf = (city?: City): CityGroup => (city && lookUp(groups, city.hotelCode)) ?? '其他城市'
