// The cities with an airport, in the order in which all lists show them. The first eight are the popular cities.
//
// `CTU 成都 四川 双流机场 TFU:天府机场` is a city's code, its name, its province and its airports. The first airport
// has the city's code. The province is "-" for cities such as 北京, which are provinces themselves.
import type { Airport } from '#domain/records/flight'
import { cities } from './cities'

const table = `
PEK 北京 - 首都机场 PKX:大兴机场
SHA 上海 - 虹桥机场 PVG:浦东机场
CAN 广州 广东 白云机场
SZX 深圳 广东 宝安机场
CTU 成都 四川 双流机场 TFU:天府机场
CKG 重庆 - 江北机场
HGH 杭州 浙江 萧山机场
XIY 西安 陕西 咸阳机场
BAV 包头 内蒙古 二里半机场
BHY 北海 广西 福成机场
CSX 长沙 湖南 黄花机场
CGQ 长春 吉林 龙嘉机场
CZX 常州 江苏 奔牛机场
DLC 大连 辽宁 周水子机场
FOC 福州 福建 长乐机场
KWE 贵阳 贵州 龙洞堡机场
KWL 桂林 广西 两江机场
HRB 哈尔滨 黑龙江 太平机场
HAK 海口 海南 美兰机场
HFE 合肥 安徽 新桥机场
HET 呼和浩特 内蒙古 白塔机场
TNA 济南 山东 遥墙机场
KMG 昆明 云南 长水机场
LHW 兰州 甘肃 中川机场
LXA 拉萨 西藏 贡嘎机场
LJG 丽江 云南 三义机场
NKG 南京 江苏 禄口机场
NGB 宁波 浙江 栎社机场
KHN 南昌 江西 昌北机场
NNG 南宁 广西 吴圩机场
TAO 青岛 山东 胶东机场
SHE 沈阳 辽宁 桃仙机场
SYX 三亚 海南 凤凰机场
SJW 石家庄 河北 正定机场
TSN 天津 - 滨海机场
TYN 太原 山西 武宿机场
WUH 武汉 湖北 天河机场
WNZ 温州 浙江 龙湾机场
URC 乌鲁木齐 新疆 地窝堡机场
XMN 厦门 福建 高崎机场
XNN 西宁 青海 曹家堡机场
INC 银川 宁夏 河东机场
CGO 郑州 河南 新郑机场
ZUH 珠海 广东 金湾机场
`

export interface FlightCity {
  code: string
  name: string
  /** the city's index in `flightCities` */
  position: number
  /** whether the city pickers show the city among the popular ones */
  hot: boolean
  airports: Airport[]
}

export const flightCities: FlightCity[] = table
  .trim()
  .split('\n')
  .map((line, position) => {
    const [code = '', name = '', province = '', ...names] = line.split(' ')
    const hot = position < 8
    const letter = cities.find((city) => city.flightCode === code)!.letter
    const airports = names.map((entry): Airport => {
      const [shortName = '', airportCode = code] = entry.split(':').reverse()
      return {
        airportId: `ap-${airportCode}`,
        cityCode: code,
        cityName: name,
        provinceName: province === '-' ? name : province,
        airportCode,
        airportName: name + shortName.replace('机场', '国际机场'),
        airportShortName: shortName,
        cityNamePinyin: letter,
        hotCityState: hot ? 'H' : '',
      }
    })
    return { code, name, position, hot, airports }
  })

/** Returns a city by its code (SHA) or the code of one of its airports (PVG), undefined for an unknown code. */
export const flightCity = (code: string): FlightCity | undefined =>
  flightCities.find((city) => city.airports.some((airport) => airport.airportCode === code))

/** Returns an airport by its code, such as "PVG". Undefined for an unknown code. */
export const airport = (code: string): Airport | undefined =>
  flightCity(code)?.airports.find(({ airportCode }) => airportCode === code)
